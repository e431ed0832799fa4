using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Gives the app its own assets by path, for a node that uses them: templates, pictures, texts. What came out of a bundle is shared,
/// and the bundle stays open until the last of these nodes is gone.
/// </summary>
public static partial class AssetLoader
{
    public const string BundleRoot = "Assets/Basic/Bundle";

    static readonly Dictionary<Type, AssetType> assetTypeMap = new()
    {
        [typeof(Sprite)] = AssetType.png,
        [typeof(Texture)] = AssetType.png,
        [typeof(Node)] = AssetType.blueprint,
        [typeof(SpriteAtlas)] = AssetType.spriteatlas,
        [typeof(string)] = AssetType.txt,
        [typeof(Material)] = AssetType.mat,
    };

    static readonly AppStatic<Dictionary<(string Path, Type Type), LoadedAssetInfo>> loadedAssets = new(static () => []);

    public static string GetAbsolutePath(string assetPath, AssetType extensionType) => $"{BundleRoot}/{assetPath}.{extensionType}";

    static string FullPath<T>(string assetPath, AssetType rType) => GetAbsolutePath(assetPath, assetTypeMap.GetValueOrDefault(typeof(T), rType));

    /// <summary>The asset at a path below the assets, without ending.</summary>
    public static T? Load<T>(string assetPath, Node? observer, AssetType rType = AssetType.blueprint) where T : class =>
        LoadWithFullPath<T>(FullPath<T>(assetPath, rType), observer);

    public static T? Load<T>(string assetPath, Component? observer, AssetType rType = AssetType.blueprint) where T : class =>
        Load<T>(assetPath, observer.Alive()?.Node, rType);

    public static T? LoadWithFullPath<T>(string fullAssetPath, Node? observer) where T : class
    {
        if (AssetWatchExtends.GetAssetObserver<AssetBundleCache>(observer) is not { } holder)
        {
            Log.Error($"{fullAssetPath}: nobody is there to use it");
            return null;
        }
        return Found(LoadFromBundle<T>(fullAssetPath, holder) ?? LoadFromFolder<T>(fullAssetPath), fullAssetPath);
    }

    /// <summary>
    /// The same without holding up the frame. A known asset arrives inside the call; later, nobody is called whose node is gone by then.
    /// </summary>
    public static Task LoadAsync<T>(string assetPath, Action<T?>? callback, Node? observer, AssetType rType = AssetType.blueprint) where T : class =>
        LoadAsyncWithFullPath(FullPath<T>(assetPath, rType), callback, observer);

    public static async Task LoadAsyncWithFullPath<T>(string fullAssetPath, Action<T?>? callback, Node? observer) where T : class
    {
        if (AssetWatchExtends.GetAssetObserver<AssetBundleCache>(observer) is not { } holder)
        {
            Log.Error($"{fullAssetPath}: nobody is there to use it");
            return;
        }
        var asset = FetchFromPool<T>(fullAssetPath, holder);
        if (asset == null)
        {
            var opening = AssetBundleLoader.Inst.LoadAssetBundleAsync(fullAssetPath);
            await Task.Yield();
            var bundle = await opening;
            asset = TakeFromBundle<T>(bundle, fullAssetPath, holder);
            if (holder.DestroyFlag)
                return;
            asset = Found(asset ?? LoadFromFolder<T>(fullAssetPath), fullAssetPath);
        }
        if (callback != null)
            Guard.Run(fullAssetPath, callback, asset);
    }

    /// <summary>Several assets, one after the other. What is missing is null in the result.</summary>
    public static async Task LoadAsync<T>(IEnumerable<string> assetPaths, Action<T?[]>? callback, Node? observer, AssetType rType = AssetType.blueprint) where T : class
    {
        var assets = new List<T?>();
        foreach (var path in assetPaths)
            await LoadAsync<T>(path, assets.Add, observer, rType);
        callback?.Invoke([.. assets]);
    }

    static T? Found<T>(T? asset, string full) where T : class
    {
        if (asset == null)
            Log.Error($"资源加载失败：{full}");
        return asset;
    }

    /// <summary>In the repository the assets lie in folders.</summary>
    static T? LoadFromFolder<T>(string full) where T : class
    {
        var path = Path.ChangeExtension(full[(BundleRoot.Length + 1)..], null);
        if (typeof(T) == typeof(Sprite))
            return PictureNames.Find(path) as T;
        if (typeof(T) == typeof(Texture))
            return PictureNames.Find(path)?.Texture as T;
        if (typeof(T) == typeof(string))
            return ReadText(Templates.Root, path) as T;
        if (typeof(T) == typeof(SpriteAtlas))
            return Directory.Exists(Path.Combine(Templates.Root, path)) || PictureNames.HasFolder(path) ? new SpriteAtlas(name => PictureNames.Find($"{path}/{name}")) as T : null;
        return typeof(T) == typeof(Node) ? Templates.Load(path) as T : Templates.Load(path)?.GetComponent<T>();
    }

    // What came out of bundles

    internal static T? LoadFromBundle<T>(string full, AssetBundleCache holder) where T : class =>
        FetchFromPool<T>(full, holder) ?? TakeFromBundle<T>(AssetBundleLoader.Inst.LoadAssetBundleWithFullPath(full), full, holder);

    static T? FetchFromPool<T>(string full, AssetBundleCache holder) where T : class
    {
        if (!loadedAssets.Value.TryGetValue((full, typeof(T)), out var asset))
            return null;
        asset.Holders.Add(holder);
        holder.Keys.Add((full, typeof(T)));
        return (T)asset.LoadedObject;
    }

    /// <summary>Each known asset has one use of its bundle; an opening that gave none, or came second, is given back.</summary>
    static T? TakeFromBundle<T>(AssetBundle? bundle, string full, AssetBundleCache holder) where T : class
    {
        var key = (full, typeof(T));
        var asset = loadedAssets.Value.GetValueOrDefault(key)?.LoadedObject ?? (bundle == null ? null : Read<T>(bundle, full));
        if (asset == null || holder.DestroyFlag || !loadedAssets.Value.TryAdd(key, new LoadedAssetInfo(asset)))
            AssetBundleLoader.Inst.UnloadAssetBundleByAssetPath(full);
        return holder.DestroyFlag ? null : FetchFromPool<T>(full, holder);
    }

    /// <summary>Templates are built by the engine, which asks for their source.</summary>
    static T? Read<T>(AssetBundle bundle, string full) where T : class =>
        full.EndsWith(nameof(AssetType.blueprint)) && typeof(T) != typeof(string) ? LoadFromFolder<T>(full) : bundle.Load<T>(Path.GetFileNameWithoutExtension(full));

    /// <summary>A node that used assets is gone.</summary>
    static void UnloadAsset(AssetBundleCache holder)
    {
        foreach (var key in holder.Keys)
        {
            var asset = loadedAssets.Value[key];
            asset.Holders.Remove(holder);
            if (asset.Holders.Count > 0)
                continue;
            loadedAssets.Value.Remove(key);
            AssetBundleLoader.Inst.UnloadAssetBundleByAssetPath(key.Path);
        }
        holder.Keys.Clear();
    }

    sealed class LoadedAssetInfo(object loadedObject)
    {
        public readonly object LoadedObject = loadedObject;
        public readonly HashSet<AssetBundleCache> Holders = [];
    }

    /// <summary>The assets that a node uses.</summary>
    internal sealed class AssetBundleCache : IAssetWatch
    {
        internal readonly HashSet<(string Path, Type Type)> Keys = [];

        protected override void Release() => UnloadAsset(this);
    }
}

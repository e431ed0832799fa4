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

    /// <summary>The asset at a path below the assets, without ending.</summary>
    public static T? Load<T>(string assetPath, Node? observer, AssetType rType = AssetType.blueprint) where T : class
    {
        if (AssetWatchExtends.GetAssetObserver<AssetBundleCache>(observer) is not { } holder)
        {
            Log.Error($"{assetPath}: nobody is there to use it");
            return null;
        }
        var full = GetAbsolutePath(assetPath, assetTypeMap.GetValueOrDefault(typeof(T), rType));
        var found = FromBundle<T>(full, holder) ?? FromFolder<T>(assetPath);
        if (found == null)
            Log.Error($"资源加载失败：{full}");
        return found;
    }

    public static T? Load<T>(string assetPath, Component? observer, AssetType rType = AssetType.blueprint) where T : class =>
        Load<T>(assetPath, observer.Alive()?.Node, rType);

    /// <summary>The same in a later frame. Nobody is called when the node is gone by then.</summary>
    public static void LoadAsync<T>(string assetPath, Action<T?> callback, Node observer, AssetType rType = AssetType.blueprint) where T : class =>
        FrameContext.Post(() =>
        {
            if (observer.Alive() != null)
                callback(Load<T>(assetPath, observer, rType));
        });

    static T? FromFolder<T>(string path) where T : class
    {
        if (typeof(T) == typeof(Sprite))
            return Pictures.Find(path) as T;
        if (typeof(T) == typeof(Texture))
            return Pictures.Find(path)?.Texture as T;
        if (typeof(T) == typeof(string))
            return ReadResource(path) as T;
        return typeof(T) == typeof(Node) ? Templates.Load(path) as T : Templates.Load(path)?.GetComponent<T>();
    }

    static T? FromBundle<T>(string full, AssetBundleCache holder) where T : class
    {
        var bundles = AssetBundleLoader.Inst;
        if (bundles.QueryBundleWithAssetPath(full) is not { } name)
            return null;

        var key = (full, typeof(T));
        if (!loadedAssets.Value.TryGetValue(key, out var asset))
        {
            var found = bundles.LoadAssetBundleWithDependency(name)?.Load<T>(Path.GetFileNameWithoutExtension(full));
            if (found == null)
            {
                bundles.UnloadAssetBundleByAssetPath(full);
                return null;
            }
            loadedAssets.Value[key] = asset = new LoadedAssetInfo(found);
        }
        asset.Holders.Add(holder);
        holder.Keys.Add(key);
        return (T)asset.LoadedObject;
    }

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
    sealed class AssetBundleCache : IAssetWatch
    {
        public readonly HashSet<(string Path, Type Type)> Keys = [];

        protected override void Release() => UnloadAsset(this);
    }
}

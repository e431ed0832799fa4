using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The bundles that lie beside the program. Each is open as long as somebody uses an asset of it, or of a bundle that needs it.
/// Without bundles the assets are read from their folders.
/// </summary>
public sealed class AssetBundleLoader : SingletonTemplate<AssetBundleLoader>
{
    public const string Folder = "AssetBundle";
    public const string Manifest = "StreamingAssets";
    public const string ManifestAsset = "AssetBundleManifest";
    public const string PathList = "BundleFile";

    Dictionary<string, string[]> _assetBundleManifest = [];
    bool isAsked;
    readonly Dictionary<string, string> _assetPathInfoMap = [];
    readonly Dictionary<string, string[]> _dependencies = [];
    readonly Dictionary<string, AssetBundleInfo> loadedAssetBundles = [];

    protected override void Init() => ReadLists();

    /// <summary>Again when a patch has brought new ones.</summary>
    public void ReadLists()
    {
        if (!File.Exists(GetAssetURL(Manifest)))
            return;
        UnloadAssetBundle(Manifest);
        UnloadAssetBundle(PathList.ToLowerInvariant() + GameConfigs.ExtName);
        _dependencies.Clear();
        _assetBundleManifest = ReadList(Manifest, ManifestAsset);
        foreach (var (bundle, paths) in ReadList(PathList.ToLowerInvariant() + GameConfigs.ExtName, PathList))
        {
            foreach (var path in paths)
                _assetPathInfoMap[$"{AssetLoader.BundleRoot.ToLowerInvariant()}/{path}"] = bundle;
        }
        if (!isAsked)
            PackedAssets.Add(path => Find<string>(path, AssetType.blueprint), path => Find<Sprite>(path, AssetType.png));
        isAsked = true;
    }

    Dictionary<string, string[]> ReadList(string bundle, string name) => Utils.JDeserializeObject<Dictionary<string, string[]>>(LoadAsset<string>(bundle, name)) ?? [];

    /// <summary>For templates and what they show: both stay for the whole run.</summary>
    T? Find<T>(string path, AssetType type) where T : class
    {
        var full = AssetLoader.GetAbsolutePath(path, type);
        return QueryBundleWithAssetPath(full) != null && AssetWatchExtends.GetAssetObserver<AssetLoader.AssetBundleCache>(MonoContext.Inst) is { } holder
            ? AssetLoader.LoadFromBundle<T>(full, holder)
            : null;
    }

    /// <summary>The bundle that holds the asset of a full path.</summary>
    public string? QueryBundleWithAssetPath(string? assetPath) => assetPath == null ? null : _assetPathInfoMap.GetValueOrDefault(assetPath.ToLowerInvariant());

    // Opening: each call counts as one use of the bundle, whether it could be opened or not

    public AssetBundle? LoadAssetBundleWithFullPath(string assetPath) => LoadAssetBundleWithDependency(QueryBundleWithAssetPath(assetPath));

    /// <summary>Opens a bundle with all that it needs.</summary>
    public AssetBundle? LoadAssetBundleWithDependency(string? abName)
    {
        foreach (var needed in GetDependencies(abName))
            LoadAssetBundle(needed);
        return LoadAssetBundle(abName);
    }

    public AssetBundle? LoadAssetBundle(string? abName)
    {
        if (string.IsNullOrEmpty(abName))
            return null;
        var use = Use(abName);
        return use.AssetBundle ??= Open(abName, GetAssetURL(abName));
    }

    /// <summary>The same beside the frames. Those who want a bundle at the same time wait for one reading.</summary>
    public async Task<AssetBundle?> LoadAssetBundleAsync(string? assetPath)
    {
        if (QueryBundleWithAssetPath(assetPath) is not { } abName)
            return null;
        var needed = GetDependencies(abName).Select(CoLoadBundle).ToArray();
        var bundle = await CoLoadBundle(abName);
        await Task.WhenAll(needed);
        return bundle;
    }

    async Task<AssetBundle?> CoLoadBundle(string abName)
    {
        var use = Use(abName);
        if (use.AssetBundle != null)
            return use.AssetBundle;
        var path = GetAssetURL(abName);
        use.Reading ??= Workers.Run(() => Open(abName, path));
        var read = await use.Reading;
        use.Reading = null;
        return use.AssetBundle ??= read;
    }

    AssetBundleInfo Use(string abName)
    {
        if (!loadedAssetBundles.TryGetValue(abName, out var use))
            loadedAssetBundles[abName] = use = new AssetBundleInfo();
        use.ReferencedCount++;
        return use;
    }

    /// <summary>A patched copy goes before the packaged one.</summary>
    static string GetAssetURL(string abName) =>
        AssetLoader.GetPatchSaveUrlByFileName(abName) is { } patched && File.Exists(patched) ? patched : PackagedPath(abName);

    static string PackagedPath(string abName) => Path.Combine(Templates.Root, Folder, abName);

    static AssetBundle? Open(string abName, string path)
    {
        try
        {
            if (path == PackagedPath(abName) || FileIntegrityChecker.VerifyFileIntegrity(path, Path.GetFileNameWithoutExtension(path)))
                return AssetBundle.Open(path);

            // Without the file the patch counts as missing and is fetched again.
            Log.Error($"The patch of {abName} is damaged");
            File.Delete(path);
            return File.Exists(PackagedPath(abName)) ? AssetBundle.Open(PackagedPath(abName)) : null;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException or InvalidDataException or JsonException or ArgumentException)
        {
            Debuger.LogException($"LoadAssetBundle [{abName}] Exception:{x}");
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Load asset {path} exception:{x.Message}", LogTag.AssetBundle);
            return null;
        }
    }

    public T? LoadAsset<T>(string abName, string assetName) where T : class
    {
        if (LoadAssetBundleWithDependency(abName) is { } bundle)
            return bundle.Load<T>(assetName);
        Log.Error($"资源加载失败:{assetName}<{typeof(T).Name}>");
        return null;
    }

    // What needs what

    /// <summary>All bundles that one needs, each after those that it needs itself.</summary>
    public string[] GetDependencies(string? abName)
    {
        if (string.IsNullOrEmpty(abName))
            return [];
        if (!_dependencies.TryGetValue(abName, out var needed))
        {
            var order = new List<string>();
            CollectAllDependencies(abName, order, [], []);
            _dependencies[abName] = needed = [.. order];
        }
        return needed;
    }

    void CollectAllDependencies(string current, List<string> order, HashSet<string> all, HashSet<string> visited)
    {
        if (!visited.Add(current))
        {
            Log.Error("检测到循环依赖: " + current);
            return;
        }
        foreach (var needed in GetDirectDependencies(current))
        {
            if (needed.Length == 0 || !all.Add(needed))
                continue;
            CollectAllDependencies(needed, order, all, visited);
            order.Add(needed);
        }
        visited.Remove(current);
    }

    public string[] GetDirectDependencies(string? abName) => string.IsNullOrEmpty(abName) ? [] : _assetBundleManifest.GetValueOrDefault(abName) ?? [];

    // Closing

    /// <summary>Says whether the bundle was closed: it is when nobody uses it any more.</summary>
    public bool UnloadAssetBundle(string? abName, int decCount = 1)
    {
        if (string.IsNullOrEmpty(abName) || !loadedAssetBundles.TryGetValue(abName, out var use))
            return false;
        use.ReferencedCount -= decCount;
        if (use.ReferencedCount > 0 || use.Reading != null)
            return false;
        use.AssetBundle?.Dispose();
        loadedAssetBundles.Remove(abName);
        return true;
    }

    /// <summary>Gives one use of the asset's bundle back, and of all that it needs.</summary>
    public void UnloadAssetBundleByAssetPath(string assetPath)
    {
        if (QueryBundleWithAssetPath(assetPath) is not { } bundle)
            return;
        foreach (var needed in GetDependencies(bundle))
            UnloadAssetBundle(needed);
        UnloadAssetBundle(bundle);
    }

    public int ReferencedCount(string abName) => loadedAssetBundles.GetValueOrDefault(abName)?.ReferencedCount ?? 0;

    /// <summary>For the developer console; there is nothing to print.</summary>
    public void PrintAssets()
    {
    }

    sealed class AssetBundleInfo
    {
        public int ReferencedCount;
        public AssetBundle? AssetBundle;
        public Task<AssetBundle?>? Reading;
    }
}

using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The bundles that lie beside the program. Each is open as long as somebody uses an asset of it, or of a bundle that needs it.
/// Without bundles the assets are read from their folders.
/// </summary>
public sealed class AssetBundleLoader : SingletonTemplate<AssetBundleLoader>
{
    const string Folder = "AssetBundle";
    const string Manifest = "StreamingAssets";
    const string PathList = "BundleFile";

    Dictionary<string, string[]> _assetBundleManifest = [];
    readonly Dictionary<string, string> _assetPathInfoMap = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, string[]> _dependencies = [];
    readonly Dictionary<string, AssetBundleInfo> loadedAssetBundles = [];

    protected override void Init()
    {
        if (!File.Exists(GetAssetURL(Manifest)))
            return;
        _assetBundleManifest = Read(Manifest, "AssetBundleManifest") ?? [];
        foreach (var (bundle, paths) in Read(PathList.ToLowerInvariant() + GameConfigs.ExtName, PathList) ?? [])
        {
            foreach (var path in paths)
                _assetPathInfoMap[$"{AssetLoader.BundleRoot}/{path}"] = bundle;
        }
    }

    Dictionary<string, string[]>? Read(string bundle, string name) =>
        LoadAssetBundle(bundle)?.Load<string>(name) is { } text ? JsonSerializer.Deserialize<Dictionary<string, string[]>>(text) : null;

    /// <summary>The bundle that holds the asset of a full path.</summary>
    public string? QueryBundleWithAssetPath(string assetPath) => _assetPathInfoMap.GetValueOrDefault(assetPath);

    /// <summary>Opens a bundle with all that it needs, and counts the use.</summary>
    public AssetBundle? LoadAssetBundleWithDependency(string? abName)
    {
        if (string.IsNullOrEmpty(abName))
            return null;
        foreach (var needed in GetDependencies(abName))
            LoadAssetBundle(needed);
        return LoadAssetBundle(abName);
    }

    public AssetBundle? LoadAssetBundle(string? abName)
    {
        if (string.IsNullOrEmpty(abName))
            return null;
        if (loadedAssetBundles.TryGetValue(abName, out var open))
        {
            open.ReferencedCount++;
            return open.AssetBundle;
        }
        try
        {
            var bundle = AssetBundle.Open(GetAssetURL(abName));
            loadedAssetBundles[abName] = new AssetBundleInfo(bundle) { ReferencedCount = 1 };
            return bundle;
        }
        catch (Exception x) when (x is IOException or InvalidDataException or JsonException or ArgumentException)
        {
            Debuger.LogException($"LoadAssetBundle [{abName}] Exception:{x}");
            return null;
        }
    }

    /// <summary>A patched copy goes before the packaged one.</summary>
    static string GetAssetURL(string abName) =>
        AssetLoader.GetPatchSaveUrlByFileName(abName) is { } patched && File.Exists(patched) ? patched : Path.Combine(Templates.Root, Folder, abName);

    /// <summary>All bundles that one needs, each after those that it needs itself.</summary>
    public string[] GetDependencies(string? abName)
    {
        if (string.IsNullOrEmpty(abName))
            return [];
        if (!_dependencies.TryGetValue(abName, out var needed))
        {
            var order = new List<string>();
            Collect(abName, order, []);
            _dependencies[abName] = needed = [.. order];
        }
        return needed;
    }

    void Collect(string current, List<string> order, HashSet<string> chain)
    {
        if (!chain.Add(current))
        {
            Log.Error("检测到循环依赖: " + current);
            return;
        }
        foreach (var needed in _assetBundleManifest.GetValueOrDefault(current) ?? [])
        {
            if (needed.Length == 0 || order.Contains(needed))
                continue;
            Collect(needed, order, chain);
            if (!order.Contains(needed) && !chain.Contains(needed))
                order.Add(needed);
        }
        chain.Remove(current);
    }

    /// <summary>Says whether the bundle was closed: it is when nobody uses it any more.</summary>
    public bool UnloadAssetBundle(string? abName, int decCount = 1)
    {
        if (string.IsNullOrEmpty(abName) || !loadedAssetBundles.TryGetValue(abName, out var open))
            return false;
        open.ReferencedCount -= decCount;
        if (open.ReferencedCount > 0)
            return false;
        open.AssetBundle.Dispose();
        loadedAssetBundles.Remove(abName);
        return true;
    }

    /// <summary>Gives back what <see cref="LoadAssetBundleWithDependency"/> took, so many times.</summary>
    public void UnloadAssetBundleByAssetPath(string assetPath, int decCount = 1)
    {
        if (QueryBundleWithAssetPath(assetPath) is not { } bundle)
            return;
        foreach (var needed in GetDependencies(bundle))
            UnloadAssetBundle(needed, decCount);
        UnloadAssetBundle(bundle, decCount);
    }

    public int ReferencedCount(string abName) => loadedAssetBundles.GetValueOrDefault(abName)?.ReferencedCount ?? 0;

    sealed class AssetBundleInfo(AssetBundle bundle)
    {
        public readonly AssetBundle AssetBundle = bundle;
        public int ReferencedCount;
    }
}

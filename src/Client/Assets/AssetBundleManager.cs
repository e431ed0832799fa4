using System.Globalization;
using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Skins and whatever else lies on the file host, each under its id. A bundle comes from memory, else from disk, else from the host; who asks
/// goes on meanwhile with the look that he has. It stays in memory while a node shows it.
/// </summary>
public sealed class AssetBundleManager : Singleton<AssetBundleManager>
{
    /// <summary>Templates and pictures of a bundle have paths that begin with this and its id.</summary>
    public const string Folder = "Skins";

    /// <summary>So long nobody asks again for something that the host didn't have.</summary>
    const double RetryTime = 60;

    /// <summary>These come with the game.</summary>
    static readonly HashSet<string> IgnoreIds = ["0", "10000", "11000", "12000", "13000", "60001", "61001"];

    readonly Dictionary<string, AssetBundle> assetBundles = [];
    readonly Dictionary<string, BaseBundle> unpackAssets = [];
    readonly Dictionary<string, Task<AssetBundle>> opening = [];
    readonly Dictionary<string, (double Until, string Error)> missing = [];

    public override void Init()
    {
        PackedAssets.Add(path => Find<string>(path), path => Find<Sprite>(path));
        EventManager.AddEvent(EventEnum.AssetListUpdate, this, missing.Clear);
        // Without a line the host seems to have nothing.
        EventManager.AddEvent<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, this, _ => missing.Clear());
    }

    /// <summary>For figures, whose parts name each other by path.</summary>
    T? Find<T>(string path) where T : class =>
        path.StartsWith(Folder + "/", StringComparison.Ordinal) && path.Split('/', 3) is [_, var id, var name] ? assetBundles.GetValueOrDefault(id)?.Load<T>(name) : null;

    // Loading

    /// <summary>Loads for a node, which keeps the bundle until it asks for another one or is gone. What arrives too late for it is not delivered.</summary>
    public void LoadAssetBundle<T>(string id, Node? bindObject, Action<T>? success, Action<string>? error = null) where T : BaseBundle, new() =>
        LoadFor(bindObject, static () => true, id, success, error);

    public void LoadAssetBundle<T>(int id, Node? bindObject, Action<T>? success, Action<string>? error = null) where T : BaseBundle, new() =>
        LoadAssetBundle(id.ToString(CultureInfo.InvariantCulture), bindObject, success, error);

    /// <summary>The same for a picture, which isn't delivered either when its place has got another one meanwhile.</summary>
    public void LoadAssetBundle<T>(string id, Graphic place, Action<T> success, Action<string>? error = null) where T : BaseBundle, new() =>
        LoadFor(place.Node, place.Await(), id, success, error);

    public void LoadAssetBundle<T>(int id, Graphic place, Action<T> success, Action<string>? error = null) where T : BaseBundle, new() =>
        LoadAssetBundle(id.ToString(CultureInfo.InvariantCulture), place, success, error);

    void LoadFor<T>(Node? node, Func<bool> isWanted, string id, Action<T>? success, Action<string>? error) where T : BaseBundle, new()
    {
        if (AssetWatchExtends.GetAssetObserver<SkinCacheWidget>(node) is not { } holder)
            return;
        holder.skinId = id;
        LoadAssetBundle<T>(id, bundle =>
        {
            if (!IsAwaited())
                return;
            holder.Hold(bundle);
            success?.Invoke(bundle);
        }, text =>
        {
            if (IsAwaited())
                error?.Invoke(text);
        });

        bool IsAwaited() => !holder.DestroyFlag && holder.skinId == id && isWanted();
    }

    /// <summary>What is in memory arrives inside the call.</summary>
    public async void LoadAssetBundle<T>(string id, Action<T>? success, Action<string>? error = null) where T : BaseBundle, new()
    {
        T bundle;
        try
        {
            if (!unpackAssets.ContainsKey(id))
                await Open(id);
            if (IsApplicationQuit)
                return;
            bundle = Unpack<T>(id);
        }
        catch (Exception x)
        {
            Log.Warning($"the bundle {id}: {x.Message}");
            if (!IsApplicationQuit && error != null)
                Guard.Run(id, error, x.Message);
            return;
        }
        if (success != null)
            Guard.Run(id, success, bundle);
    }

    T Unpack<T>(string id) where T : BaseBundle, new()
    {
        if (!unpackAssets.TryGetValue(id, out var known))
        {
            var made = new T { id = id };
            try
            {
                made.Unpack(assetBundles[id]);
            }
            catch
            {
                // Something is missing in it, so that it is fetched anew the next time.
                Unload(id);
                File.Delete(ThemeManager.Inst.GetSkinFilePath(id));
                throw;
            }
            unpackAssets[id] = known = made;
        }
        return known as T ?? throw new InvalidDataException($"asset {id} 类型可能与{typeof(T).Name}不匹配");
    }

    // Files

    /// <summary>All who ask for one id at a time wait for the same file.</summary>
    async Task Open(string id)
    {
        if (assetBundles.ContainsKey(id))
            return;
        if (missing.TryGetValue(id, out var known) && Clock.RealTime < known.Until)
            throw new IOException(known.Error);
        if (!opening.TryGetValue(id, out var coming))
            opening[id] = coming = Fetch(id);
        try
        {
            assetBundles.TryAdd(id, await coming);
        }
        catch (Exception x)
        {
            missing[id] = (Clock.RealTime + RetryTime, x.Message);
            throw;
        }
        finally
        {
            opening.Remove(id);
        }
    }

    static async Task<AssetBundle> Fetch(string id)
    {
        if (id == "0" || !SafeName.IsPlain(id))
            throw new InvalidDataException($"id is {id}");
        var path = ThemeManager.Inst.GetSkinFilePath(id);
        return await Workers.Run(() => Read(path)) ?? AssetBundle.Open(await Download(id, path));
    }

    /// <summary>A damaged file is none: it is fetched again. So is one that another program keeps to itself, which stays for the next time.</summary>
    static AssetBundle? Read(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return AssetBundle.Open(path);
        }
        catch (Exception x) when (x is IOException or InvalidDataException or JsonException or ArgumentException)
        {
            Log.Warning($"Unpack asset {path}, exception:{x.Message}");
            if (!FinishedFile.IsHeld(x))
                File.Delete(path);
            return null;
        }
    }

    static Task<byte[]> Download(string id, string path)
    {
        var arrival = new TaskCompletionSource<byte[]>();
        var themes = ThemeManager.Inst;
        FileDownloader.Inst.StartDownload(themes.GetSkinHttpUrl(id), path, arrival.SetResult, text => arrival.SetException(new IOException(text)), themes.GetSkinMd5(id));
        return arrival.Task;
    }

    // Ahead of need

    public void PreLoadAssetBundle(int? id) => PreLoadAssetBundle((id ?? 0).ToString(CultureInfo.InvariantCulture));

    public void PreLoadAssetBundle(string id)
    {
        id = id.ToLowerInvariant();
        if (IgnoreIds.Contains(id) || !SafeName.IsPlain(id) || assetBundles.ContainsKey(id))
            return;
        var themes = ThemeManager.Inst;
        var path = themes.GetSkinFilePath(id);
        if (!File.Exists(path))
            FileDownloader.Inst.Predownload(themes.GetSkinHttpUrl(id), path, md5: themes.GetSkinMd5(id));
    }

    /// <summary>What is on disk is in memory when it is shown.</summary>
    public async void ReadAhead(int id)
    {
        if (!IsAtHand(id))
            return;
        try
        {
            await Open(id.ToString(CultureInfo.InvariantCulture));
        }
        catch (Exception x)
        {
            Log.Warning($"the bundle {id}: {x.Message}");
        }
    }

    public void StartPreloadDiceSound(string name)
    {
        var themes = ThemeManager.Inst;
        if (SafeName.IsPlain(name) && !File.Exists(themes.CombineDiceSoundUrl(name)))
            FileDownloader.Inst.Predownload(themes.CombineDiceSoundNetUrl(name), themes.CombineDiceSoundUrl(name));
    }

    /// <summary>Fetches the videos of a chat-room gift that are not on disk.</summary>
    public void StartPreLoadEffectMp4(string id, int FxCnt)
    {
        var themes = ThemeManager.Inst;
        var lacking = themes.CheckAndGetEffectMp4Url(id, FxCnt);
        if (lacking.Count == 0)
            Tell(id);
        foreach (var part in lacking)
            FileDownloader.Inst.Predownload(themes.GetCRMp4Url(id, part), Utils.CombineCacheAssetPath(themes.GetCRMp4LocalURL(id, part)), _ => Tell(id));

        static void Tell(string id) => EventManager.Inst.onEffectMp4Loaded.Invoke(id);
    }

    // Letting go

    /// <summary>Lets all bundles go that no node shows.</summary>
    public void UnloadUnuse()
    {
        foreach (var id in assetBundles.Keys.Where(id => unpackAssets.GetValueOrDefault(id) is not { refCount: > 0 }).ToArray())
            Unload(id);
    }

    void Unload(string id)
    {
        unpackAssets.Remove(id);
        assetBundles.Remove(id, out var bundle);
        Templates.Forget($"{Folder}/{id}/");
        bundle?.Dispose();
    }

    public bool IsLoaded(string id) => assetBundles.ContainsKey(id);

    /// <summary>In memory or on disk.</summary>
    public bool IsAtHand(string id) => IsLoaded(id) || File.Exists(ThemeManager.Inst.GetSkinFilePath(id));

    public bool IsAtHand(int id) => IsAtHand(id.ToString(CultureInfo.InvariantCulture));

    /// <summary>For the network test: downloads one bundle anew, and tells from where.</summary>
    public string LoadAssetBundleTest(Action? success, Action<string>? error)
    {
        var address = ThemeManager.Inst.GetSkinHttpUrl(GoodsCatalogue.Probe);
        FileDownloader.Inst.StartDownload(address, ThemeManager.Inst.GetSkinFilePath(GoodsCatalogue.Probe), _ => success?.Invoke(), error);
        return address;
    }
}

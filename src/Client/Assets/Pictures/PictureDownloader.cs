using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Pictures that are named by an address: from memory, from disk or from the network. What arrives too late for a node
/// that shows something else by now is kept, but not delivered.
/// </summary>
public sealed class PictureDownloader : SingletonTemplate<PictureDownloader>
{
    /// <summary>So many pictures that nobody shows stay loaded.</summary>
    const int CacheCount = 20;

    readonly Dictionary<(ResEnum Kind, string Url), ResCache> _resDic = [];
    readonly LinkedList<ResCache> _resReleasedCaches = [];
    readonly Dictionary<ResCache, LinkedListNode<ResCache>> _resReleasedHash = [];

    static LruCacheBase? FilesOf(ResEnum kind) => kind switch
    {
        ResEnum.Pic => Scene.FindComponent<PicCacheManager>(),
        ResEnum.RoomPic => Scene.FindComponent<RoomPicCacheManager>(),
        ResEnum.Banner => Scene.FindComponent<RoomBannerCacheManager>(),
        ResEnum.Heads => Scene.FindComponent<HeadCacheManager>(),
        _ => null,
    };

    static string FolderOf(ResEnum kind) => Path.Combine(Device.PersistentDataPath, kind.ToString());

    // Fetching

    /// <summary>Fetches a picture for a node. Neither call comes when the node wants another one meanwhile, or is gone.</summary>
    public void GetRes(string? url, ResEnum kind, Node node, Action<ResCache>? success, Action? fail = null, bool isCache = true)
    {
        if (AssetWatchExtends.GetAssetObserver<ResCacheWidget>(node) is not { } widget)
            return;
        widget.url = url ?? "";
        widget.IsCache = isCache;
        GetRes(url, kind, Deliver, () =>
        {
            if (!widget.DestroyFlag && widget.url == (url ?? ""))
                fail?.Invoke();
        });

        void Deliver(ResCache entry)
        {
            if (widget.DestroyFlag || widget.url != entry.resUrl)
            {
                entry.ReleaseCache(true);
                return;
            }
            var before = entry.refCount;
            success?.Invoke(entry);
            widget.UpdateCache(entry, entry.refCount - before);
        }
    }

    public void GetRes(string? url, ResEnum kind, Action<ResCache>? success, Action? fail = null)
    {
        if (string.IsNullOrEmpty(url) || url == "unkown")
        {
            fail?.Invoke();
            return;
        }
        if (GetResCache(url, kind) is { } known)
        {
            success?.Invoke(known);
            return;
        }

        var local = FindFile(url, kind);
        var savePath = local ?? Path.Combine(FolderOf(kind), SafeName.OfUrl(url));
        RoomLoadManager.Inst.StartRequest(local == null ? url : "file://" + local, savePath, Arrived, _ => fail?.Invoke());

        void Arrived(Texture texture)
        {
            // Requests of two kinds for one address get the same picture; the first entry owns it for both.
            var entry = GetResCache(url, kind) ?? _resDic.Values.FirstOrDefault(other => other.resUrl == url && !other.IsNull) ?? new ResCache(url, savePath, texture);
            _resDic[(kind, url)] = entry;
            if (local == null)
                FilesOf(kind)?.SetValues(Path.GetFileName(savePath));
            success?.Invoke(entry);
        }
    }

    /// <summary>A freshly picked file of the app itself, or a picture that was downloaded before.</summary>
    string? FindFile(string url, ResEnum kind)
    {
        if (Path.IsPathRooted(url))
            return Path.GetFullPath(url).StartsWith(Path.GetFullPath(Device.PersistentDataPath) + Path.DirectorySeparatorChar) && File.Exists(url) ? url : null;

        var name = SafeName.OfUrl(url);
        foreach (var place in new[] { ResEnum.Preload, kind })
        {
            var path = Path.Combine(FolderOf(place), name);
            if (!File.Exists(path))
                continue;
            FilesOf(place)?.GetValues(name);
            return path;
        }
        return null;
    }

    public void PreDownload(ResEnum kind, string[]? urls)
    {
        foreach (var url in urls ?? [])
            GetRes(url, kind, null);
    }

    public ResCache? GetResCache(string url, ResEnum kind) => _resDic.GetValueOrDefault((kind, url)) is { IsNull: false } entry ? entry : null;

    public void AddResCache(string url, ResEnum kind, ResCache entry)
    {
        if (!entry.IsNull)
            _resDic[(kind, url)] = entry;
    }

    // Heads

    /// <summary>Shows a head: one that came with the game, or the default one until the player's own has arrived.</summary>
    public void GetHead(string? url, CircleImage circleImage, Action? success = null, Action? fail = null)
    {
        if (GameData.Inst.GetHeadInfo(url) is { } packaged)
        {
            circleImage.texture = AssetLoader.LoadHead(packaged.localUrl);
            AssetWatchExtends.ClearNetUrl(circleImage.Node);
            success?.Invoke();
            return;
        }
        circleImage.texture = AssetLoader.GetDefaultHead();
        if (string.IsNullOrEmpty(url) || url == "unknow")
        {
            AssetWatchExtends.ClearNetUrl(circleImage.Node);
            fail?.Invoke();
            return;
        }
        GetRes(url, ResEnum.Heads, circleImage.Node, entry =>
        {
            circleImage.texture = entry.texture;
            success?.Invoke();
        }, fail);
    }

    // Saving

    /// <summary>Keeps a picture of the player's own in a kind's folder, and gives its path.</summary>
    public string SaveImageBytes(byte[]? bytes, string url, ResEnum kind)
    {
        var name = Path.GetFileName(url) is { } last && SafeName.IsPlain(last) ? last : SafeName.OfUrl(url);
        var path = Path.Combine(FolderOf(kind), name);
        if (bytes == null)
            return path;
        Utils.SaveFile(path, bytes);
        FilesOf(kind)?.SetValues(name);
        return path;
    }

    public string SaveImage(Texture texture, string url, ResEnum kind)
    {
        using var jpeg = texture.Image.Encode(SkiaSharp.SKEncodedImageFormat.Jpeg, 90);
        return SaveImageBytes(jpeg.ToArray(), url, kind);
    }

    // Pictures that nobody shows

    internal void InsertReleasedCache(ResCache entry)
    {
        if (_resReleasedHash.ContainsKey(entry))
            return;
        _resReleasedHash[entry] = _resReleasedCaches.AddLast(entry);
        if (_resReleasedCaches.Count > CacheCount)
            _resReleasedCaches.First!.Value.Unload();
    }

    internal void RemoveReleasedCache(ResCache entry)
    {
        if (_resReleasedHash.Remove(entry, out var place))
            _resReleasedCaches.Remove(place);
    }

    internal void UnloadResCache(ResCache entry)
    {
        RemoveReleasedCache(entry);
        foreach (var key in _resDic.Where(known => known.Value == entry).Select(known => known.Key).ToArray())
            _resDic.Remove(key);
    }

    /// <summary>Gives all pictures back that nobody shows.</summary>
    public void UnloadUnuse()
    {
        while (_resReleasedCaches.First is { } first)
            first.Value.Unload();
    }
}

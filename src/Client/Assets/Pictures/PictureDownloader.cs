using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Pictures that are named by an address: from memory, from disk or from the network. What arrives too late for a place
/// that shows something else by now is kept, but not delivered.
/// </summary>
public sealed class PictureDownloader : SingletonTemplate<PictureDownloader>
{
    /// <summary>So many pictures that nobody shows stay loaded.</summary>
    const int CacheCount = 20;

    readonly Dictionary<string, ResCache> _resDic = [];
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

    /// <summary>Fetches a picture for its place. Neither call comes when the place has got or wants another one meanwhile, or is gone.</summary>
    public void GetRes(string? url, ResEnum kind, Graphic place, Action<ResCache> success, Action? fail = null)
    {
        if (AssetWatchExtends.GetAssetObserver<ResCacheWidget>(place) is not { } widget)
            return;
        var isWanted = place.Await();
        GetRes(url, kind, Deliver, () =>
        {
            if (isWanted())
                fail?.Invoke();
        });

        void Deliver(ResCache entry)
        {
            if (!isWanted())
            {
                entry.ReleaseCache(true);
                return;
            }
            var before = entry.refCount;
            try
            {
                success(entry);
            }
            finally
            {
                widget.UpdateCache(entry, entry.refCount - before);
            }
        }
    }

    /// <summary>Fetches a picture for nobody in particular.</summary>
    public void GetRes(string? url, ResEnum kind, Action<ResCache>? success, Action? fail = null)
    {
        if (string.IsNullOrEmpty(url) || url == "unkown")
            fail?.Invoke();
        else if (GetResCache(url, kind) is { } known)
            success?.Invoke(known);
        else if (OwnFile(url) is { } own)
            Request(GameDefine.FileDefine + own, own, fail);
        else if (FindFile(url, kind) is { } local)
            Request(GameDefine.FileDefine + local, local, () => Download(local));
        else
            Download(null);

        // A file that holds no picture any more gives way to a new one.
        void Download(string? damaged)
        {
            if (damaged != null)
                Guard.Run(damaged, File.Delete, damaged);
            Request(url, Path.Combine(FolderOf(kind), SafeName.OfUrl(url)), fail);
        }

        void Request(string from, string file, Action? onError) => RoomLoadManager.Inst.StartRequest(from, file, texture =>
        {
            if (from == url)
                FilesOf(kind)?.SetValues(Path.GetFileName(file));
            success?.Invoke(GetResCache(url, kind) ?? (_resDic[url] = new ResCache(url, file, texture)));
        }, _ => onError?.Invoke());
    }

    /// <summary>A picture that the app itself has just made, like a cut-out head, goes by its path.</summary>
    static string? OwnFile(string url)
    {
        if (!Path.IsPathRooted(url))
            return null;
        var path = Path.GetFullPath(url);
        return path.StartsWith(Path.GetFullPath(Device.PersistentDataPath) + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(path) ? path : null;
    }

    /// <summary>A picture that was downloaded before, ahead of need or for whatever kind.</summary>
    static string? FindFile(string url, ResEnum kind)
    {
        var name = SafeName.OfUrl(url);
        foreach (var place in Enum.GetValues<ResEnum>().OrderByDescending(place => place == ResEnum.Preload).ThenByDescending(place => place == kind))
        {
            var path = Path.Combine(FolderOf(place), name);
            if (!File.Exists(path))
                continue;
            FilesOf(place)?.GetValues(name);
            return path;
        }
        return null;
    }

    /// <summary>Nobody shows them yet, so they stay loaded no longer than others that nobody shows.</summary>
    public void PreDownload(ResEnum kind, string[]? urls)
    {
        foreach (var url in urls ?? [])
            GetRes(url, kind, static picture => picture.ReleaseCache(true));
    }

    /// <summary>A loaded picture. Whatever kind it was fetched for, there is one of each address.</summary>
    public ResCache? GetResCache(string url, ResEnum kind) => _resDic.GetValueOrDefault(url) is { IsNull: false } entry ? entry : null;

    public void AddResCache(string url, ResEnum kind, ResCache entry)
    {
        if (!entry.IsNull)
            _resDic[url] = entry;
    }

    // Heads

    /// <summary>Shows a head: one that came with the game, or the default one until the player's own has arrived.</summary>
    public void GetHead(string? url, CircleImage circleImage, Action? success = null, Action? fail = null)
    {
        if (GameData.Inst.GetHeadInfo(url) is { } packaged)
        {
            circleImage.texture = AssetLoader.LoadHead(packaged.localUrl);
            success?.Invoke();
            return;
        }
        circleImage.texture = AssetLoader.GetDefaultHead();
        if (string.IsNullOrEmpty(url) || url == "unknow")
        {
            fail?.Invoke();
            return;
        }
        circleImage.AwaitOwn();
        GetRes(url, ResEnum.Heads, circleImage, entry =>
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
        if (_resDic.GetValueOrDefault(entry.resUrl) == entry)
            _resDic.Remove(entry.resUrl);
    }

    /// <summary>Gives all pictures back that nobody shows.</summary>
    public void UnloadUnuse()
    {
        while (_resReleasedCaches.First is { } first)
            first.Value.Unload();
    }
}

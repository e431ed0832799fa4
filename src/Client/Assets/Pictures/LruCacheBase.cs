using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A folder of downloaded pictures that keeps those which were used last. Files beyond its capacity are deleted beside the game.
/// </summary>
public abstract class LruCacheBase(string folder, int capacity) : Component
{
    readonly LinkedList<string> recent = [];
    readonly Dictionary<string, LinkedListNode<string>> files = [];
    Task deleting = Task.CompletedTask;

    string FolderPath => Path.Combine(Device.PersistentDataPath, folder);

    protected override void OnCreated()
    {
        if (!Directory.Exists(FolderPath))
            return;
        foreach (var file in new DirectoryInfo(FolderPath).GetFiles().OrderBy(file => file.LastAccessTimeUtc))
            SetValues(file.Name);
    }

    /// <summary>The file has been used.</summary>
    public void GetValues(string name)
    {
        if (!files.TryGetValue(name, out var file))
            return;
        recent.Remove(file);
        recent.AddFirst(file);
    }

    /// <summary>The file has been written.</summary>
    public void SetValues(string name)
    {
        if (files.ContainsKey(name))
        {
            GetValues(name);
            return;
        }
        files[name] = recent.AddFirst(name);
        if (recent.Count > capacity)
            Delete(recent.Last!.Value);
    }

    void Delete(string name)
    {
        recent.RemoveLast();
        files.Remove(name);
        var path = Path.Combine(FolderPath, name);
        deleting = deleting.ContinueWith(_ => Guard.Run($"deleting {name}", () => File.Delete(path)), TaskScheduler.Default);
    }
}

public sealed class PicCacheManager() : LruCacheBase(nameof(ResEnum.Pic), 500);

public sealed class RoomPicCacheManager() : LruCacheBase(nameof(ResEnum.RoomPic), 300);

public sealed class RoomBannerCacheManager() : LruCacheBase(nameof(ResEnum.Banner), 50);

public sealed class HeadCacheManager() : LruCacheBase(nameof(ResEnum.Heads), 1000);

public sealed class GifHeadCacheManager() : LruCacheBase("GIFHeads", 400);

using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A folder of downloaded pictures that keeps those which were used last. Files beyond its capacity are deleted beside the game.
/// </summary>
public abstract class LruCacheBase(string folder, int capacity) : Component
{
    readonly LinkedList<string> recent = [];
    readonly Dictionary<string, LinkedListNode<string>> files = [];
    Task work = Task.CompletedTask;

    string FolderPath => Path.Combine(Device.PersistentDataPath, folder);

    protected override async void OnCreated()
    {
        var path = FolderPath;
        var found = await Workers.Run(() => List(path));
        foreach (var name in found.Where(name => !files.ContainsKey(name)))
            files[name] = recent.AddLast(name);
        DeleteSurplus();
    }

    /// <summary>The names of the files, the last used one first.</summary>
    static string[] List(string path)
    {
        try
        {
            var folder = new DirectoryInfo(path);
            return folder.Exists ? [.. folder.GetFiles().OrderByDescending(file => file.LastWriteTimeUtc).Select(file => file.Name)] : [];
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            Log.Exception(x, path);
            return [];
        }
    }

    /// <summary>The file has been used. Its time tells the next run.</summary>
    public void GetValues(string name)
    {
        if (!files.TryGetValue(name, out var file))
            return;
        recent.Remove(file);
        recent.AddFirst(file);
        Do(name, static path =>
        {
            if (File.Exists(path))
                File.SetLastWriteTimeUtc(path, Device.Clock.GetUtcNow().UtcDateTime);
        });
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
        DeleteSurplus();
    }

    void DeleteSurplus()
    {
        while (recent.Count > capacity)
        {
            var name = recent.Last!.Value;
            recent.RemoveLast();
            files.Remove(name);
            Do(name, File.Delete);
        }
    }

    void Do(string name, Action<string> action)
    {
        var path = Path.Combine(FolderPath, name);
        work = work.ContinueWith(_ => Guard.Run(path, action, path), TaskScheduler.Default);
    }
}

public sealed class PicCacheManager() : LruCacheBase(nameof(ResEnum.Pic), 500);

public sealed class RoomPicCacheManager() : LruCacheBase(nameof(ResEnum.RoomPic), 300);

public sealed class RoomBannerCacheManager() : LruCacheBase(nameof(ResEnum.Banner), 50);

public sealed class HeadCacheManager() : LruCacheBase(nameof(ResEnum.Heads), 1000);

public sealed class GifHeadCacheManager() : LruCacheBase("GIFHeads", 400);

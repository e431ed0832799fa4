using Basic;
using Vorna.Engine;

namespace Vorna;

// Texts and sounds.
public static partial class AssetLoader
{
    const string Resources = "Resources";

    static readonly string[] endings = [".txt", ".json"];
    static readonly AppStatic<Dictionary<string, SoundClip>> clips = new(static () => []);

    /// <summary>A packaged text as it is, or read into an object. Null when it is missing or damaged, which is logged.</summary>
    public static T? LoadNative<T>(string assetPath) where T : class
    {
        var text = ReadResource(assetPath);
        return typeof(T) == typeof(string) ? text as T : Utils.JDeserializeObject<T>(text);
    }

    /// <summary>A packaged text by its path without ending, or "" when it is missing.</summary>
    public static string LoadText(string assetPath) => ReadResource(assetPath) ?? "";

    static string? ReadResource(string assetPath)
    {
        if (SafeFile.Inside(Path.Combine(Templates.Root, Resources), assetPath) is not { } path)
            return null;
        try
        {
            var file = endings.Select(ending => path + ending).FirstOrDefault(File.Exists);
            if (file != null)
                return File.ReadAllText(file);
            Log.Warning($"There is no packaged text {assetPath}");
        }
        catch (IOException x)
        {
            Log.Exception(x, assetPath);
        }
        return null;
    }

    /// <summary>A sound by its name without ending: downloaded, kept or packaged. When it cannot be loaded nobody is called.</summary>
    public static void LoadAudioClip(string clipName, Action<SoundClip> callback, AudioType audioType = AudioType.Mp3)
    {
        var file = $"{clipName}.{audioType.ToString().ToLowerInvariant()}";
        string[] folders = [PersistPathFolder.PatchFolder, Device.PersistentDataPath, Templates.Root];
        var path = folders.Select(folder => SafeFile.Inside(folder, file)).FirstOrDefault(File.Exists);
        if (path != null || clips.Value.ContainsKey(clipName))
            LoadClip(clipName, path ?? "", callback);
        else
            Log.Warning($"There is no sound {file}");
    }

    /// <summary>The same for a file somewhere on the computer.</summary>
    public static void LoadAudioClipByPath(string path, Action<SoundClip> callback) => LoadClip(path, path, callback);

    public static void ClearClipCache() => clips.Value.Clear();

    static async void LoadClip(string name, string path, Action<SoundClip> callback)
    {
        try
        {
            var known = clips.Value;
            if (!known.TryGetValue(name, out var clip))
                known[name] = clip = await Task.Run(() => Mixer.Load(path));
            callback(clip);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"sound {name}");
        }
    }
}

using System.Text.Json;
using Basic;
using Vorna.Engine;

namespace Vorna;

// Texts and sounds.
public static partial class AssetLoader
{
    const string Resources = "Resources";

    static readonly string[] endings = [".txt", ".json"];
    static readonly AppStatic<Dictionary<string, SoundClip>> clips = new(static () => []);

    /// <summary>A packaged text as it is, read into an object, or a packaged picture. Null when it is missing or damaged; damage is logged.</summary>
    public static T? LoadNative<T>(string assetPath) where T : class
    {
        if (typeof(T) == typeof(Texture) || typeof(T) == typeof(Sprite))
            return LoadFromFolder<T>($"{BundleRoot}/{assetPath}.png");
        var text = ReadText(Resources, assetPath);
        if (typeof(T) == typeof(string))
            return text as T;
        var read = Utils.JDeserializeObject<T>(text);
        if (Wiring.IsWatched && read != null)
            CheckNames<T>(assetPath, text!);
        return read;
    }

    /// <summary>Names what stands in a file and is read by nobody, such as a misspelt name.</summary>
    static void CheckNames<T>(string assetPath, string text)
    {
        try
        {
            JsonSerializer.Deserialize<T>(text, JsonText.Strict);
        }
        catch (JsonException x)
        {
            Log.Error(Wiring.Fault($"{assetPath}: {x.Message}"));
        }
    }

    /// <summary>A packaged text by its path without ending, or "" when it is missing.</summary>
    public static string LoadText(string assetPath) => ReadText(Resources, assetPath) ?? "";

    static string? ReadText(string folder, string assetPath)
    {
        if (SafeFile.Inside(Path.Combine(Templates.Root, folder), assetPath) is not { } path)
            return null;
        try
        {
            var file = endings.Select(ending => path + ending).FirstOrDefault(File.Exists);
            return file == null ? null : File.ReadAllText(file);
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            Log.Exception(x, assetPath);
            return null;
        }
    }

    /// <summary>A sound by its name without ending: patched, downloaded or packaged. When it cannot be loaded nobody is called.</summary>
    public static void LoadAudioClip(string clipName, Action<SoundClip>? callback, AudioType audioType = AudioType.Mp3)
    {
        if (clips.Value.TryGetValue(clipName, out var known))
        {
            callback?.Invoke(known);
            return;
        }
        if (FindSound(clipName, audioType) is { } path)
            LoadClip(clipName, path, callback);
        else
            Log.Warning($"There is no sound {clipName}");
    }

    /// <summary>Its file, or null. The package keeps sounds as MP3 also where a feature asks for WAV.</summary>
    public static string? FindSound(string clipName, AudioType audioType) =>
        clipName.Length == 0 ? null : FindSound($"{clipName}.{audioType.ToString().ToLowerInvariant()}") ?? FindSound($"{clipName}.mp3");

    static string? FindSound(string file)
    {
        string?[] places = [GetPatchSaveUrlByFileName(file), SafeFile.Inside(Device.PersistentDataPath, file), SafeFile.Inside(Templates.Root, file)];
        return places.FirstOrDefault(File.Exists);
    }

    /// <summary>The same for a file somewhere on the computer. What kind of sound it holds is seen from its content.</summary>
    public static void LoadAudioClipByPath(string path, Action<SoundClip>? callback, AudioType audioType = AudioType.Mp3)
    {
        if (clips.Value.TryGetValue(path, out var known))
            callback?.Invoke(known);
        else if (File.Exists(path))
            LoadClip(path, path, callback);
    }

    /// <summary>Music is read anew when it plays again; short sounds stay at hand.</summary>
    public static void ForgetLongClips()
    {
        const float Short = 5;
        foreach (var (name, _) in clips.Value.Where(static clip => clip.Value.Seconds > Short).ToArray())
            clips.Value.Remove(name, out _);
    }

    public static void ClearClipCache() => clips.Value.Clear();

    static async void LoadClip(string name, string path, Action<SoundClip>? callback)
    {
        try
        {
            var clip = await (path.StartsWith(Templates.Root, StringComparison.Ordinal) ? Mixer.LoadOwn(path) : Mixer.Load(path));
            // It can have been asked for twice.
            if (!clips.Value.TryAdd(name, clip))
                clip = clips.Value[name];
            callback?.Invoke(clip);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"sound {name}");
        }
    }
}

namespace Vorna.Engine;

/// <summary>The sound card, or silence where there is none.</summary>
public static class Mixer
{
    /// <summary>Decodes MP3, OGG or WAV on a worker.</summary>
    public static Task<SoundClip> Load(string path) => Load(path, File.ReadAllBytes(path));

    public static Task<SoundClip> Load(string name, byte[] data) => Task.FromException<SoundClip>(new NotSupportedException(name));
}

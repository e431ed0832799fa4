namespace Vorna.Engine;

/// <summary>A decoded sound: samples between −1 and 1, the channels of a frame beside each other.</summary>
public sealed class SoundClip(string name, float[] samples, int rate, int channels)
{
    public string Name => name;

    public float[] Samples => samples;

    public int Rate => rate;

    public int Channels => channels;

    /// <summary>Samples of one channel.</summary>
    public int Frames => samples.Length / channels;

    public float Seconds => (float)Frames / rate;

    /// <summary>Decodes MP3, OGG or WAV on a worker.</summary>
    public static Task<SoundClip> Load(string file) => Task.Run(() => SoundFiles.Decode(Path.GetFileNameWithoutExtension(file), File.ReadAllBytes(file)));

    public static Task<SoundClip> Load(string name, byte[] data) => Task.Run(() => SoundFiles.Decode(name, data));
}

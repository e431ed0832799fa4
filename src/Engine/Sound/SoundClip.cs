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

    /// <summary>The same, so many half tones higher, and shorter by that.</summary>
    public SoundClip Raised(int halfTones) => new(name, samples, (int)(rate * MathF.Pow(2, halfTones / 12f)), channels);
}

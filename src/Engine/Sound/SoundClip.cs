namespace Vorna.Engine;

/// <summary>A decoded sound: samples between −1 and 1, the channels of a frame beside each other.</summary>
public sealed class SoundClip
{
    readonly Lazy<float[]> samples;

    public SoundClip(string name, float[] samples, int rate, int channels) : this(name, new Lazy<float[]>(samples), samples.Length / channels, rate, channels)
    {
    }

    /// <summary>One that is decoded only when somebody wants to hear it. Its samples are as many as it says.</summary>
    internal SoundClip(string name, Lazy<float[]> samples, int frames, int rate, int channels) => (Name, this.samples, Frames, Rate, Channels) = (name, samples, frames, rate, channels);

    public string Name { get; }

    public float[] Samples => samples.Value;

    public int Rate { get; }

    public int Channels { get; }

    /// <summary>Samples of one channel.</summary>
    public int Frames { get; }

    public float Seconds => (float)Frames / Rate;

    /// <summary>The same, so many half tones higher, and shorter by that.</summary>
    public SoundClip Raised(int halfTones) => new(Name, samples, Frames, (int)(Rate * MathF.Pow(2, halfTones / 12f)), Channels);
}

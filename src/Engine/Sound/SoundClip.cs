namespace Vorna.Engine;

/// <summary>A sound: samples between −1 and 1, the channels of a frame beside each other.</summary>
public class SoundClip
{
    readonly Lazy<float[]> samples;

    public SoundClip(string name, float[] samples, int rate, int channels) : this(name, new Lazy<float[]>(samples), samples.Length / channels, rate, channels)
    {
    }

    /// <summary>One that is decoded only when somebody wants to hear it.</summary>
    internal SoundClip(string name, Lazy<float[]> samples, int frames, int rate, int channels) => (Name, this.samples, Frames, Rate, Channels) = (name, samples, frames, rate, channels);

    public string Name { get; }

    public int Rate { get; }

    public int Channels { get; }

    /// <summary>Samples of one channel.</summary>
    public int Frames { get; protected set; }

    internal float[] Samples => samples.Value;

    public float Seconds => (float)Frames / Rate;

    /// <summary>Takes the samples from a frame on, and says how many frames there were.</summary>
    public virtual int Read(int frame, Span<float> into)
    {
        var from = samples.Value.AsSpan(Math.Min(frame * Channels, samples.Value.Length));
        from = from[..Math.Min(from.Length, into.Length)];
        from.CopyTo(into);
        return from.Length / Channels;
    }

    /// <summary>The same, so many half tones higher, and shorter by that.</summary>
    public SoundClip Raised(int halfTones) => new(Name, samples, Frames, (int)(Rate * MathF.Pow(2, halfTones / 12f)), Channels);
}

using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A microphone into which somebody sings one note, as fast as time passes. So walks, tests and measurements speak without one.</summary>
public class Tone(float pitch = 440) : SoundInput
{
    readonly double begun = Now;
    long read;
    bool wasSinging;

    public bool IsSinging { get; set; } = true;

    /// <summary>When the note began that he sings now or sang last, in the milliseconds of <see cref="Now"/>.</summary>
    public double NoteBegan { get; private set; }

    public static double Now => Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    public override bool TryRead(Span<float> samples)
    {
        if (read + samples.Length > (Now - begun) * VoicePacket.Rate / 1000)
            return false;
        var sings = IsSinging;
        if (sings && !wasSinging)
            NoteBegan = begun + read * 1000.0 / VoicePacket.Rate;
        wasSinging = sings;
        for (var i = 0; i < samples.Length; i++, read++)
            samples[i] = sings ? 0.4f * MathF.Cos(read * pitch * MathF.Tau / VoicePacket.Rate) : 0;
        return true;
    }
}

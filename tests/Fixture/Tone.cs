using System.Diagnostics;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Somebody who sings one note into the microphone, as fast as time passes.</summary>
public sealed class Tone(float pitch = 440) : SoundInput
{
    const int Rate = 48_000;

    readonly long begun = Stopwatch.GetTimestamp();
    long read;

    public bool IsSinging { get; set; } = true;

    public override bool TryRead(Span<float> samples)
    {
        if (read + samples.Length > Stopwatch.GetElapsedTime(begun).TotalSeconds * Rate)
            return false;
        for (var i = 0; i < samples.Length; i++, read++)
            samples[i] = IsSinging ? 0.4f * MathF.Sin(read * pitch * MathF.Tau / Rate) : 0;
        return true;
    }
}

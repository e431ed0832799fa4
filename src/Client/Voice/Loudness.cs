namespace Vorna;

/// <summary>How loud sounds are to an ear, from 0 to 255.</summary>
static class Loudness
{
    const float Quietest = -50, Loudest = -10, Full = 255;

    public static float Of(ReadOnlySpan<float> samples)
    {
        var sum = 0f;
        foreach (var sample in samples)
            sum += sample * sample;
        var decibels = 10 * MathF.Log10(sum / Math.Max(1, samples.Length) + 1e-10f);
        return Math.Clamp((decibels - Quietest) / (Loudest - Quietest), 0, 1) * Full;
    }
}

using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Vorna.Engine;

/// <summary>Sound that is made while it plays, one channel: whoever makes it asks how much the card can take. Any one thread may use it.</summary>
public unsafe class LiveSound : IDisposable
{
    /// <summary>Seconds in which a speaker may take breath.</summary>
    const double Breath = 1;

    static double lastAdding = double.NegativeInfinity;

    readonly int rate, ahead;
    SDL_AudioStream* stream;
    double silentUntil;

    /// <param name="ahead">Seconds that may wait: more is safer, and later heard.</param>
    public LiveSound(int rate, float ahead)
    {
        (this.rate, this.ahead) = (rate, (int)(rate * ahead));
        stream = Mixer.OpenStream(rate, channels: 1);
    }

    /// <summary>How many samples can be added now. Without a card the time that passes counts.</summary>
    public virtual int Room
    {
        get
        {
            if (stream != null && !Mixer.IsSilent)
                return ahead - SDL_GetAudioStreamQueued(stream) / sizeof(float);
            silentUntil = Math.Max(silentUntil, Now);
            return ahead - (int)((silentUntil - Now) * rate);
        }
    }

    /// <summary>Somebody speaks, and a program that stands still for a moment would swallow a syllable.</summary>
    internal static bool IsHeard => Now < lastAdding + Breath;

    static double Now => Stopwatch.GetElapsedTime(0).TotalSeconds;

    public virtual void Add(ReadOnlySpan<float> samples)
    {
        lastAdding = Now;
        silentUntil = Math.Max(silentUntil, lastAdding) + (double)samples.Length / rate;
        if (stream == null || Mixer.IsSilent)
            return;
        fixed (float* from = samples)
            SDL_PutAudioStreamData(stream, (nint)from, samples.Length * sizeof(float));
    }

    public virtual void Dispose()
    {
        if (stream != null && !Mixer.IsSilent)
            SDL_DestroyAudioStream(stream);
        stream = null;
    }
}

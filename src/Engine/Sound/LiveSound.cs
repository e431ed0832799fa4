using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Vorna.Engine;

/// <summary>Sound that is made while it plays, one channel: whoever makes it asks how much the card can take. Any one thread may use it.</summary>
public unsafe class LiveSound : IDisposable
{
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

    static double Now => Stopwatch.GetElapsedTime(0).TotalSeconds;

    public virtual void Add(ReadOnlySpan<float> samples)
    {
        silentUntil = Math.Max(silentUntil, Now) + (double)samples.Length / rate;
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

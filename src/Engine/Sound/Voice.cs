using SDL;
using static SDL.SDL3;

namespace Vorna.Engine;

/// <summary>One clip that sounds now. It is handed to the card a little ahead, so that a loop goes on without a gap.</summary>
sealed unsafe class Voice : IDisposable
{
    const float Ahead = 0.4f, Behind = 0.1f;

    readonly SoundClip clip;
    SDL_AudioStream* stream;
    int next;

    public Voice(SoundClip clip, float position, float volume)
    {
        this.clip = clip;
        Volume = volume;
        Position = Math.Clamp(position, 0, clip.Seconds);
        next = (int)(Position * clip.Rate);
        stream = Mixer.OpenStream(clip);
    }

    /// <summary>Its own part of the source's volume.</summary>
    public float Volume { get; }

    public double Position { get; private set; }

    /// <summary>False when it has come to its end.</summary>
    public bool Advance(float seconds, bool loop, float gain)
    {
        Position += seconds;
        if (Position >= clip.Seconds && loop && clip.Frames > 0)
            Position %= clip.Seconds;

        // The card is a little behind.
        if (Position >= clip.Seconds + (stream == null ? 0 : Behind))
            return false;
        Feed(loop);
        if (stream != null)
            SDL_SetAudioStreamGain(stream, gain * Volume);
        return true;
    }

    public void Feed(bool loop)
    {
        if (stream == null)
            return;
        var missing = (int)(Ahead * clip.Rate) - SDL_GetAudioStreamQueued(stream) / (4 * clip.Channels);
        while (missing > 0)
        {
            if (next >= clip.Frames)
            {
                if (!loop || clip.Frames == 0)
                {
                    SDL_FlushAudioStream(stream);
                    return;
                }
                next = 0;
            }
            var count = Math.Min(missing, clip.Frames - next);
            fixed (float* samples = clip.Samples)
                SDL_PutAudioStreamData(stream, (nint)(samples + next * clip.Channels), count * clip.Channels * 4);
            next += count;
            missing -= count;
        }
    }

    public void Dispose()
    {
        if (stream != null && !Mixer.IsSilent)
            SDL_DestroyAudioStream(stream);
        stream = null;
    }
}

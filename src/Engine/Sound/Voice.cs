using SDL;
using static SDL.SDL3;

namespace Vorna.Engine;

/// <summary>One clip that sounds now. It is handed to the card a little ahead, so that a loop goes on without a gap.</summary>
sealed unsafe class Voice : IDisposable
{
    const float Ahead = 0.4f, Behind = 0.1f, FadeAway = 0.08f;

    readonly SoundClip clip;
    SDL_AudioStream* stream;
    int next;

    public Voice(SoundClip clip, float position, float volume)
    {
        this.clip = clip;
        Volume = volume;
        Position = Math.Clamp(position, 0, clip.Seconds);
    }

    public SoundClip Clip => clip;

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
        // Speakers can also be plugged in while it plays.
        if (stream == null)
        {
            stream = Mixer.OpenStream(clip);
            next = (int)(Position * clip.Rate);
        }
        if (stream == null)
            return;
        Span<float> piece = stackalloc float[4096];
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
            var count = clip.Read(next, piece[..(Math.Min(missing, piece.Length / clip.Channels) * clip.Channels)]);
            if (count == 0)
                return;
            fixed (float* samples = piece)
                SDL_PutAudioStreamData(stream, (nint)samples, count * clip.Channels * 4);
            next += count;
            missing -= count;
        }
    }

    /// <summary>What still sounds fades away within a moment: cut off, it would click.</summary>
    public void Dispose()
    {
        if (stream != null && !Mixer.IsSilent)
        {
            var waiting = SDL_GetAudioStreamQueued(stream) / (4 * clip.Channels);
            SDL_ClearAudioStream(stream);
            var tail = Tail(next - waiting, Math.Min(waiting, (int)(FadeAway * clip.Rate)));
            fixed (float* samples = tail)
                SDL_PutAudioStreamData(stream, (nint)samples, tail.Length * 4);
            SDL_FlushAudioStream(stream);
            Mixer.CloseLater(stream);
        }
        stream = null;
    }

    /// <param name="from">Before the beginning of the clip when a loop has just begun again.</param>
    float[] Tail(int from, int frames)
    {
        var tail = new float[frames * clip.Channels];
        var before = Math.Clamp(-from, 0, frames) * clip.Channels;
        if (before > 0)
            clip.Read(Math.Max(0, from + clip.Frames), tail.AsSpan(0, before));
        clip.Read(Math.Max(0, from), tail.AsSpan(before));
        for (var i = 0; i < tail.Length; i++)
            tail[i] *= 1 - (float)i / tail.Length;
        return tail;
    }
}

using SDL;
using static SDL.SDL3;

namespace Vorna.Engine;

/// <summary>The microphone, while somebody listens to it: one channel. When it is unplugged, the system goes on with the next one.</summary>
public sealed unsafe class Microphone : SoundInput
{
    readonly Lock gate = new();
    SDL_AudioStream* stream;

    Microphone(SDL_AudioStream* stream) => this.stream = stream;

    /// <summary>Null when there is none, or the system allows none.</summary>
    public static Microphone? Open(int rate)
    {
        if (Mixer.IsSilent)
            return null;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 1, freq = rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &format, null, 0);
        if (stream != null && SDL_ResumeAudioStreamDevice(stream))
            return new Microphone(stream);
        Log.Info($"No microphone: {SDL_GetError()}");
        if (stream != null)
            SDL_DestroyAudioStream(stream);
        return null;
    }

    /// <summary>What has waited too long is left out.</summary>
    public override bool TryRead(Span<float> samples)
    {
        const int MostWaiting = 4;
        lock (gate)
        {
            if (stream == null)
                return false;
            var size = samples.Length * sizeof(float);
            var waiting = SDL_GetAudioStreamAvailable(stream);
            if (waiting < size)
                return false;
            fixed (float* into = samples)
                for (; waiting >= size; waiting -= size)
                {
                    if (SDL_GetAudioStreamData(stream, (nint)into, size) < size)
                        return false;
                    if (waiting < size * MostWaiting)
                        break;
                }
            return true;
        }
    }

    public override void Dispose()
    {
        lock (gate)
        {
            if (stream != null && !Mixer.IsSilent)
                SDL_DestroyAudioStream(stream);
            stream = null;
        }
    }
}

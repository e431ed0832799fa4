using SDL;
using static SDL.SDL3;

namespace Vorna.Engine;

/// <summary>The sound card. Where there is none, or before the window opens it, everything plays silently and takes its time all the same.</summary>
public static unsafe class Mixer
{
    static readonly Queue<nint> ending = new();
    static SDL_AudioDeviceID device;

    static readonly AppStatic<Listeners> deviceChanged = new(() => new Listeners());
    static readonly AppStatic<bool> unseen = new(static () => false);

    /// <summary>Headphones were plugged in, or a card has gone.</summary>
    public static Listeners DeviceChanged => deviceChanged.Value;

    public static bool IsSilent => device == 0;

    /// <summary>Decodes MP3, OGG or WAV on a worker.</summary>
    public static Task<SoundClip> Load(string file) => Workers.Run(() => SoundFiles.Decode(Path.GetFileNameWithoutExtension(file), File.ReadAllBytes(file)));

    /// <summary>The same for a sound of our own, which is decoded later when there is no sound card.</summary>
    public static Task<SoundClip> LoadOwn(string file) => IsSilent ? Workers.Run(() => SoundFiles.Measure(Path.GetFileNameWithoutExtension(file), File.ReadAllBytes(file))) : Load(file);

    /// <summary>Songs of any length: they are read while they play. Whoever opens one closes it.</summary>
    public static Task<LongSound> OpenSong(string file) => Workers.Run(() =>
    {
        var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        try
        {
            return SoundFiles.Twice(() =>
            {
                stream.Position = 0;
                return new LongSound(Path.GetFileNameWithoutExtension(file), SoundReader.Open(stream));
            });
        }
        catch
        {
            stream.Dispose();
            throw;
        }
    });

    public static Task<SoundClip> Load(string name, byte[] data) => Workers.Run(() => SoundFiles.Decode(name, data));

    internal static void Open()
    {
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0 && !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            Log.Info($"No sound: {SDL_GetError()}");
            return;
        }
        device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device == 0)
            Log.Info($"No sound: {SDL_GetError()}");
    }

    /// <summary>Whoever had no card when he began hears from now on too.</summary>
    internal static void NoteDevices()
    {
        if (IsSilent)
            Open();
        DeviceChanged.Invoke();
    }

    internal static void Close()
    {
        if (device != 0)
            SDL_CloseAudioDevice(device);
        device = 0;
        lock (ending)
            while (ending.TryDequeue(out var stream))
                SDL_DestroyAudioStream((SDL_AudioStream*)stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>The window is minimised: only voices and calls are heard.</summary>
    internal static bool IsUnseen
    {
        get => unseen.Value;
        set => unseen.Value = value;
    }

    /// <summary>A stream that still has a little to say. It goes when others are opened after that.</summary>
    internal static void CloseLater(SDL_AudioStream* stream)
    {
        lock (ending)
            ending.Enqueue((nint)stream);
    }

    /// <summary>A stream into the card, or null.</summary>
    internal static SDL_AudioStream* OpenStream(SoundClip clip) => OpenStream(clip.Rate, clip.Channels);

    /// <summary>A stream into the card, or null.</summary>
    internal static SDL_AudioStream* OpenStream(int rate, int channels)
    {
        if (device == 0)
            return null;
        // Voices are opened on a thread of their own.
        lock (ending)
            while (ending.TryPeek(out var old) && SDL_GetAudioStreamAvailable((SDL_AudioStream*)old) == 0)
                SDL_DestroyAudioStream((SDL_AudioStream*)ending.Dequeue());
        SDL_AudioSpec to;
        SDL_GetAudioDeviceFormat(device, &to, null);
        var from = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = channels, freq = rate };

        // Without the format of the card the stream would take no data.
        var stream = SDL_CreateAudioStream(&from, &to);
        if (stream != null && !SDL_BindAudioStream(device, stream))
        {
            SDL_DestroyAudioStream(stream);
            return null;
        }
        return stream;
    }
}

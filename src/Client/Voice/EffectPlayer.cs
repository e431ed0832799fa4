using Vorna.Engine;

namespace Vorna;

/// <summary>The sounds and the one track of music that play while a voice channel is open.</summary>
public sealed class EffectPlayer : Singleton<EffectPlayer>
{
    readonly Dictionary<int, SoundSource> effects = [];

    /// <summary>What is still being read. Who stops it then doesn't want to hear it later.</summary>
    readonly HashSet<int> awaited = [];

    SoundSource music = null!;
    SentMusic? sent;
    int roundsLeft;
    int asked;

    /// <summary>The music has begun, or begins again.</summary>
    public event Action? MusicStarted;

    /// <summary>It has come to its end by itself.</summary>
    public event Action? MusicEnded;

    /// <summary>The file can't be played.</summary>
    public event Action? MusicFailed;

    public bool HasMusic => music.Clip != null;

    /// <summary>Milliseconds.</summary>
    public long MusicLength => (long)((music.Clip?.Seconds ?? 0) * 1000);

    /// <summary>Milliseconds from the beginning.</summary>
    public long MusicPosition
    {
        get => (long)(music.Position * 1000);
        set => music.Position = value / 1000f;
    }

    /// <summary>0 to 1.</summary>
    public float MusicVolume
    {
        get => music.Volume;
        set => music.Volume = value;
    }

    protected override void OnCreated()
    {
        music = Node.AddComponent<SoundSource>();
        music.onEnded.Add(GoOn);
    }

    public void Play(int id, string path, float volume, bool loop)
    {
        awaited.Add(id);
        AssetLoader.LoadAudioClipByPath(path, clip =>
        {
            if (IsDestroyed || !awaited.Remove(id))
                return;
            if (!effects.TryGetValue(id, out var effect))
                effects[id] = effect = Node.AddComponent<SoundSource>();
            (effect.Clip, effect.Volume, effect.Loop) = (clip, volume, loop);
            effect.Play();
        });
    }

    public void Stop(int id)
    {
        awaited.Remove(id);
        effects.GetValueOrDefault(id)?.Stop();
    }

    public void StopAll()
    {
        awaited.Clear();
        foreach (var effect in effects.Values)
            effect.Stop();
        StopMusic();
    }

    /// <param name="rounds">How often it plays; less than 1 is without end.</param>
    /// <param name="isShared">Others hear it too, so it goes on for the player while his window is minimised.</param>
    public async void StartMusic(string path, int rounds, bool isShared = false)
    {
        music.IsForUnseen = isShared;
        StopMusic();
        var mine = asked;
        var song = await Open(path);
        if (IsDestroyed || mine != asked)
        {
            song?.Dispose();
            return;
        }
        (music.Clip, roundsLeft) = (song, rounds);
        if (song == null)
        {
            MusicFailed?.Invoke();
            return;
        }
        music.Play();
        MusicStarted?.Invoke();
    }

    static async Task<LongSound?> Open(string path)
    {
        try
        {
            return await Mixer.OpenSong(path);
        }
        catch (Exception x)
        {
            Log.Warning($"{Path.GetFileName(path)} can't be played: {x.Message}");
            return null;
        }
    }

    void GoOn()
    {
        if (roundsLeft == 1)
        {
            Close();
            MusicEnded?.Invoke();
            return;
        }
        roundsLeft--;
        music.Play();
        MusicStarted?.Invoke();
    }

    public void PauseMusic() => music.Pause();

    public void ResumeMusic() => music.Unpause();

    public void StopMusic()
    {
        asked++;
        music.Stop();
        Close();
    }

    /// <summary>A song holds its file open.</summary>
    void Close()
    {
        (music.Clip as LongSound)?.Dispose();
        (music.Clip, sent) = (null, null);
    }

    /// <summary>The music from here on, for the others in the channel.</summary>
    internal SentMusic? ForOthers() => sent = music.Clip is { } clip && music.IsPlaying ? new SentMusic(clip, music.Position, music.Volume) : null;

    protected override void OnUpdate()
    {
        if (sent != null && music.IsPlaying)
            sent.Here = music.Position;
    }
}

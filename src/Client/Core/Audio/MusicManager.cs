using Basic;
using Common;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The one owner of sounds and music: the player's switches, one track with fades, and effects by name or by file.
/// Effects go through the voice channel that runs, and to the speakers only when none does.
/// The switches act on the mute of the sources, fades and the temporary mute on their volume: neither overrides the other.
/// </summary>
public sealed class MusicManager : Singleton<MusicManager>
{
    const float FadeTime = 0.5f;
    const float WatchedVolume = 0.5f;
    const float WatchedFileVolume = 0.8f;
    const string PlayGameMusicKey = "PlayGameMusic";
    const string Replay = nameof(ReplayMusic);

    SoundSource m_soundSource = null!;
    SoundSource m_musicSource = null!;
    SoundSource m_callSource = null!;
    string wantedMusic = "";

    /// <summary>How loud the track is, or will be once it is no longer muted.</summary>
    float musicVolume = 1;

    /// <summary>So it is until the hall opens first.</summary>
    bool isMutedTemp = true;

    public string CurrentBGMName { get; private set; } = "";

    /// <summary>The device reports that it is silent; the voice channels ask.</summary>
    public bool DeviceSilence { get; set; }

    public bool SoundSwitch
    {
        get;
        set
        {
            field = value;
            m_soundSource.Mute = !value;
            PlayerPrefsUtil.SetBool(PPDefine.SoundSwitch, !value);
        }
    }

    public bool MusicSwitch
    {
        get;
        set
        {
            field = value;
            m_musicSource.Mute = !value;
            PlayerPrefsUtil.SetBool(PPDefine.MusicSwitch, !value);
        }
    }

    static bool PlaysWatchedGames => PlayerPrefsUtil.GetBoolWithID(PlayGameMusicKey, true, "_");

    protected override void OnCreated()
    {
        m_soundSource = Node.AddComponent<SoundSource>();
        m_musicSource = Node.AddComponent<SoundSource>();
        m_callSource = Node.AddComponent<SoundSource>();
        m_callSource.IsForUnseen = true;
        MusicSwitch = !PlayerPrefsUtil.GetBool(PPDefine.MusicSwitch, false);
        SoundSwitch = !PlayerPrefsUtil.GetBool(PPDefine.SoundSwitch, false);
    }

    protected override void OnEnabled()
    {
        EventManager.Inst.OnAdEvent += OnAdEvent;
        EventManager.Inst.onApplicationPause += m_musicSource.Pause;
        EventManager.Inst.onApplicationResume += OnResume;
        EventManager.AddEvent(EventEnum.AdVideoStart, this, MuteMusic);
        EventManager.AddEvent(EventEnum.AdClose, this, ResumeMusic);
        Mixer.DeviceChanged.Add(OnAudioConfigurationChanged);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.OnAdEvent -= OnAdEvent;
        EventManager.Inst.onApplicationPause -= m_musicSource.Pause;
        EventManager.Inst.onApplicationResume -= OnResume;
        EventManager.RemoveEventObserver(this);
        Mixer.DeviceChanged.Remove(OnAudioConfigurationChanged);
    }

    void OnResume(int seconds) => m_musicSource.Unpause();

    void OnAdEvent(AdState state)
    {
        if (state == AdState.PlayFail)
            ResumeMusic();
    }

    // Music

    /// <summary>Starts a track. One that plays already goes on as it is.</summary>
    public void PlayMusic(string clipName, bool loop = true, float volume = 1, AudioType audioType = AudioType.Mp3)
    {
        CancelScheduled(Replay);
        Tweens.Kill(this, complete: true);
        if (string.IsNullOrEmpty(clipName))
            return;
        wantedMusic = clipName;
        if (m_musicSource.IsPlaying)
        {
            if (CurrentBGMName == clipName)
                return;
            m_musicSource.Stop();
        }
        (musicVolume, m_musicSource.Volume) = (volume, isMutedTemp ? 0 : volume);
        AssetLoader.LoadAudioClip(clipName, clip =>
        {
            // A slow clip must not replace the track that was asked for after it, nor one that was asked for twice begin again.
            if (IsDestroyed || wantedMusic != clipName || (CurrentBGMName == clipName && m_musicSource.IsPlaying))
                return;
            CurrentBGMName = clipName;
            m_musicSource.Clip = clip;
            m_musicSource.Loop = loop;
            m_musicSource.Play();
        }, audioType);
    }

    public void StopPlayMusic()
    {
        wantedMusic = "";
        m_musicSource.Stop();
    }

    /// <summary>Starts the current track again, as loud as it was. One that has been stopped stays silent.</summary>
    public void ReplayMusic()
    {
        if (!m_musicSource.IsPlaying)
            return;
        Tweens.Kill(this, complete: true);
        var name = CurrentBGMName;
        CurrentBGMName = "";
        PlayMusic(name, m_musicSource.Loop, musicVolume);
    }

    /// <summary>Another speaker or headphone is in use: sounds are read anew and the track starts again.</summary>
    void OnAudioConfigurationChanged()
    {
        AssetLoader.ClearClipCache();
        After(1, ReplayMusic, Replay);
    }

    public void MuteMusic() => m_musicSource.Mute = true;

    public void ResumeMusic() => m_musicSource.Mute = !MusicSwitch;

    public void MuteMusicTemp() => MuteTemp(true);

    public void UnmuteMusicTemp() => MuteTemp(false);

    void MuteTemp(bool isMuted)
    {
        if (isMutedTemp == isMuted)
            return;
        isMutedTemp = isMuted;
        Fade(FadeTime);
    }

    public void FadeInMusic(float duration, float target)
    {
        musicVolume = Math.Clamp(target, 0, 1);
        Fade(duration);
    }

    public void FadeOutMusic(float duration) => FadeInMusic(duration, 0);

    public void CancelMusicFade() => FadeInMusic(0, 1);

    void Fade(float seconds)
    {
        Tweens.Kill(this);
        var volume = isMutedTemp ? 0 : musicVolume;
        if (seconds > 0)
            Tweens.Value(m_musicSource.Volume, volume, seconds, value => m_musicSource.Volume = value).Named(this);
        else
            m_musicSource.Volume = volume;
    }

    // Effects

    public void PlaySound(SoundClip? clip)
    {
        if (clip != null && !IsDestroyed)
            m_soundSource.PlayOnce(clip);
    }

    public void PlaySoundClip(string clipName, AudioType audioType = AudioType.Mp3) => AssetLoader.LoadAudioClip(clipName, PlaySound, audioType);

    public void PlaySoundClipByPath(string path, AudioType audioType = AudioType.Mp3) => AssetLoader.LoadAudioClipByPath(path, PlaySound);

    /// <summary>Calls the player while his window is minimised and no effect is heard.</summary>
    public void PlayCall(string clipName)
    {
        if (SoundSwitch && GameWindow.IsHidden)
            AssetLoader.LoadAudioClip(clipName, clip => m_callSource.PlayOnce(clip));
    }

    /// <summary>The usual way to play an effect.</summary>
    public void PlaySoundCleverly(string clipName, AudioType audioType = AudioType.Mp3)
    {
        if (!SoundSwitch)
            return;
        if (VideoFactory.Inst.IsActive)
            VideoFactory.Inst.PlaySound(clipName, 1, false, audioType);
        else if (VoiceFactory.Inst.IsActive)
            VoiceFactory.Inst.PlaySound(clipName, audioType);
        else
            PlaySoundClip(clipName, audioType);
    }

    /// <summary>An effect that sounds higher with each step, up to an octave.</summary>
    public void PlayRising(string clipName, int step)
    {
        if (!SoundSwitch)
            return;
        if (step <= 0 || VideoFactory.Inst.IsActive || VoiceFactory.Inst.IsActive)
            PlaySoundCleverly(clipName);
        else
            AssetLoader.LoadAudioClip(clipName, clip => PlaySound(clip.Raised(Math.Min(step, 12))));
    }

    /// <summary>An effect of the board game. In a chat room it is softer, and the player can do without.</summary>
    public void PlayGameSound(string clipName)
    {
        var isWatched = LDGameManager.Inst.WatchType == WatchGameType.ChatRoom;
        if (!SoundSwitch || isWatched && !PlaysWatchedGames)
            return;
        if (!VideoFactory.Inst.IsActive)
            PlaySoundCleverly(clipName);
        else if (PlaysWatchedGames)
            VideoFactory.Inst.PlaySound(clipName, WatchedVolume, false, AudioType.Mp3);
    }

    /// <summary>A sound that a skin brings. Until its file is there the usual one is heard.</summary>
    public void PlayGameSoundByPath(string? path, string fallbackSound, AudioType audioType = AudioType.Mp3)
    {
        var isWatched = LDGameManager.Inst.WatchType == WatchGameType.ChatRoom;
        if (!SoundSwitch || (isWatched && !PlaysWatchedGames))
            return;
        if (isWatched && VideoFactory.Inst.IsActive)
            VideoFactory.Inst.PlaySoundByPath(path, fallbackSound, WatchedFileVolume, false);
        else if (!isWatched && VoiceFactory.Inst.IsActive)
            VoiceFactory.Inst.PlaySoundByPath(path, fallbackSound);
        else if (File.Exists(path))
            PlaySoundClipByPath(path, audioType);
        else
            PlaySoundClip(fallbackSound, audioType);
    }

    public void PlaySoundByPath(string path, string fallback, AudioType audioType = AudioType.Mp3)
    {
        if (!SoundSwitch)
            return;
        if (VideoFactory.Inst.IsActive)
            VideoFactory.Inst.PlaySoundByPath(path, fallback, 1, false);
        else if (VoiceFactory.Inst.IsActive)
            VoiceFactory.Inst.PlaySoundByPath(path, fallback);
        else
            PlaySoundClipByPath(path, audioType);
    }

    /// <summary>Repeats a sound as long as a node is shown.</summary>
    public void PlayLoopSound(string clipName, Node node, AudioType audioType = AudioType.Mp3)
    {
        if (SoundSwitch)
            node.GetOrAddComponent<LoopSoundWidget>().PlaySound(clipName, audioType);
    }

    public void StopLoopSound(string clipName, AudioType audioType = AudioType.Mp3) => EventManager.Invoke(EventEnum.StopLoopSound, clipName, audioType);
}

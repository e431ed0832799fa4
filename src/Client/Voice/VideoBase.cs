namespace Vorna;

/// <summary>The voices, the music and the sounds of a chat room. The kinds differ in how loud things are and how they tell of the music.</summary>
public abstract class VideoBase
{
    protected const float SoundFactor = 0.7f;
    const int EngineMissing = -1;

    readonly VoiceChannel channel = new();
    bool hasEngine;
    string? music;

    protected VideoBase()
    {
        channel.Speaking += TellSpeakers;
        channel.HasNoMicrophone += static () =>
        {
            Data.myAudioEnable.ForceValue = false;
            ChatRoom.RoomMicLogic.MuteSelfMic(true);
        };
    }

    /// <summary>How loud somebody is whom the player wants to hear, in percent.</summary>
    protected abstract int UsualVolume { get; }

    protected abstract TimeSpan ReportsEvery { get; }

    /// <summary>The loudness of an effect, in percent.</summary>
    protected abstract int EffectVolume(float volume);

    protected abstract int MusicVolume(int volume);

    /// <summary>Tells the app how the music runs.</summary>
    protected abstract void TellMusic(AUDIO_MIXING_STATE_TYPE state, AUDIO_MIXING_REASON_TYPE reason);

    static VideoFactoryData Data => VideoFactory.Inst.LogicData;

    static EffectPlayer Effects => EffectPlayer.Inst;

    public void Init()
    {
        Effects.MusicStarted += OnMusicStarted;
        Effects.MusicEnded += OnMusicEnded;
        Effects.MusicFailed += OnMusicFailed;
    }

    public void InitEngine() => hasEngine = true;

    public bool HasEngine => hasEngine;

    // The channel

    /// <summary>He comes in as a listener: camera and microphone are off.</summary>
    public void JoinChannel(string token, string channelName, int uid)
    {
        InitEngine();
        if (channelName.Length == 0)
            return;
        (channel.IsSpeaking, channel.IsDeaf) = (false, false);
        channel.Join(token, uid, ReportsEvery);
    }

    public void LeaveChannel()
    {
        if (music != null)
            TellMusic(AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_STOPPED, AUDIO_MIXING_REASON_TYPE.AUDIO_MIXING_REASON_STOPPED_BY_USER);
        music = null;
        Effects.StopAll();
        channel.Leave();
    }

    public void DestroyEngine()
    {
        if (hasEngine)
            LeaveChannel();
        Effects.MusicStarted -= OnMusicStarted;
        Effects.MusicEnded -= OnMusicEnded;
        Effects.MusicFailed -= OnMusicFailed;
        hasEngine = false;
        Data.muteAll.Value = false;
        Data.myCameraFront.Value = true;
    }

    // The own microphone

    /// <param name="ban">Somebody who runs the room has done it, not the player.</param>
    public void MuteLocalAudio(bool mute, bool ban)
    {
        if (ban)
            Data.myAudioForbidden.ForceValue = mute;
        else
            Data.myAudioEnable.ForceValue = !mute;
        MuteLocalAudioWhenDisconnect(mute);
    }

    /// <summary>While the line to the room is broken. What the player has chosen stays.</summary>
    public void MuteLocalAudioWhenDisconnect(bool mute) => channel.IsSpeaking = !mute && Data is { myAudioEnable.Value: true, myAudioForbidden.Value: false };

    // The others

    public bool MuteAllRemoteAudio(bool mute)
    {
        channel.IsDeaf = mute;
        Data.muteAll.Value = mute;
        return true;
    }

    /// <summary>The device or a broken line asks for silence. Whoever the player has silenced himself stays so.</summary>
    public void DeviceMuteAudio(bool mute)
    {
        if (mute || !Data.muteAll.Value)
            channel.IsDeaf = mute;
    }

    public void MuteUserTemporaily(uint uid, bool mute) => channel.SetVolumeOf((int)uid, mute ? 0 : UsualVolume);

    void TellSpeakers(IReadOnlyList<(int Player, float Volume)> speakers)
    {
        foreach (var (player, volume) in speakers)
            Data.onUserSpeak((uint)player, (uint)volume);
        Data.onUsersSpeak([.. speakers.Select(speaker => new SpeakInfo(speaker.Player.ToString(), speaker.Volume))]);
    }

    // Music, which the others hear too

    /// <summary>Only while he sits, as his voice. Else he plays it for himself.</summary>
    public void ShareMusic() => channel.Music = music != null && ChatRoom.RoomMicLogic.Inst.LogicData.GetMyUserModel() != null ? Effects.ForOthers() : null;

    public void StartAudioMixing(string path, int cycle)
    {
        music = path;
        Effects.StartMusic(path, cycle, isShared: true);
    }

    void OnMusicStarted()
    {
        if (music == null)
            return;
        ShareMusic();
        TellMusic(AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_PLAYING, AUDIO_MIXING_REASON_TYPE.AUDIO_MIXING_REASON_START_NEW_LOOP);
    }

    void OnMusicEnded()
    {
        if (music == null)
            return;
        (music, channel.Music) = (null, null);
        TellMusic(AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_STOPPED, AUDIO_MIXING_REASON_TYPE.AUDIO_MIXING_REASON_ALL_LOOPS_COMPLETED);
    }

    void OnMusicFailed()
    {
        if (music == null)
            return;
        music = null;
        TellMusic(AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_FAILED, AUDIO_MIXING_REASON_TYPE.AUDIO_MIXING_REASON_CAN_NOT_OPEN);
    }

    public int PauseAudioMixing()
    {
        if (!hasEngine)
            return EngineMissing;
        Effects.PauseMusic();
        channel.Music = null;
        TellMusic(AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_PAUSED, AUDIO_MIXING_REASON_TYPE.AUDIO_MIXING_REASON_PAUSED_BY_USER);
        return 0;
    }

    public int ResumeAudioMixing()
    {
        if (!hasEngine)
            return EngineMissing;
        Effects.ResumeMusic();
        ShareMusic();
        TellMusic(AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_PLAYING, AUDIO_MIXING_REASON_TYPE.AUDIO_MIXING_REASON_RESUMED_BY_USER);
        return 0;
    }

    public int StopAudioMixing()
    {
        if (!hasEngine)
            return EngineMissing;
        Effects.StopMusic();
        (music, channel.Music) = (null, null);
        return 0;
    }

    public long GetAudioMixingCurrentPosition() => hasEngine ? Effects.MusicPosition : EngineMissing;

    public void SetAudioMixingPosition(int pos)
    {
        Effects.MusicPosition = pos;
        ShareMusic();
    }

    public void AdjustAudioMixingVolume(int volume)
    {
        Effects.MusicVolume = MusicVolume(volume) / 100f;
        ShareMusic();
    }

    // Sounds

    public void PlaySoundByPath(string path, float volume, bool loop) =>
        Effects.Play(StringIdsManager.GetStringId(path), path, Math.Clamp(EffectVolume(volume) / 100f, 0, 1), loop);

    public static void StopSound(string path)
    {
        if (StringIdsManager.TryGetStringId(path, out var id))
            Effects.Stop(id);
    }
}

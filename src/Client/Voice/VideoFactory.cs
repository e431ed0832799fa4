using Basic;

namespace Vorna;

/// <summary>The voices and pictures of a chat room. While a room is open, the game's sounds go through it.</summary>
public sealed class VideoFactory : SingletonLogic<VideoFactory, VideoFactoryData>
{
    readonly SoundGate sounds = new();
    VideoBase? rtcEngine;

    public RTCEngineType RTCType { get; private set; }

    /// <summary>A channel is open, and plays the sounds too.</summary>
    public bool IsActive => rtcEngine is { HasEngine: true };

    protected override void Init()
    {
        base.Init();
        EventManager.AddEvent<bool>(EventEnum.DeviceSilenceDetect, this, DeviceMuteAudio);
    }

    /// <summary>What the buttons show ends with the room.</summary>
    protected override VideoFactoryData ForNextPlayer(VideoFactoryData last) => last;

    public void StartEngine(RTCEngineType type)
    {
        if (rtcEngine != null && type == RTCType)
            return;
        RTCType = type;
        rtcEngine = type switch
        {
            RTCEngineType.TRTC => new TrtcVideo(),
            RTCEngineType.AGORA => new AgoraVideo(),
            _ => rtcEngine,
        };
        rtcEngine?.Init();
        rtcEngine?.InitEngine();
    }

    /// <param name="token">The room's key, which its login brought.</param>
    /// <param name="channelName">The number of the room.</param>
    public void JoinChannel(string token, string channelName, uint uid) => rtcEngine?.JoinChannel(token, channelName, (int)uid);

    public void DestroyEngine()
    {
        rtcEngine?.DestroyEngine();
        rtcEngine = null;
    }

    /// <summary>The player has taken a seat.</summary>
    public void OnMicUp()
    {
        rtcEngine?.MuteLocalAudio(!OSUtils.CheckMicPermission(), false);
        ShareMusic();
        MuteLocalVideo(true);
    }

    public void OnMicDown()
    {
        MuteLocalAudio(true, false);
        ShareMusic();
        MuteLocalVideo(true);
    }

    /// <summary>Silences somebody for this player alone, or lets him be heard again.</summary>
    public void MuteUserTemporaily(uint userId, bool mute) => rtcEngine?.MuteUserTemporaily(userId, mute);

    /// <param name="ban">Somebody who runs the room has done it, not the player.</param>
    public void MuteLocalAudio(bool mute, bool ban)
    {
        if (!mute && !ban)
            _ = OSUtils.RequestMicPermission();
        rtcEngine?.MuteLocalAudio(mute, ban);
    }

    public void MuteLocalAudioWhenDisconnect(bool mute) => rtcEngine?.MuteLocalAudioWhenDisconnect(mute);

    /// <summary>Nobody sees a picture here, but the others see that the camera is on.</summary>
    public void MuteLocalVideo(bool mute)
    {
        if (rtcEngine != null)
            LogicData.myVideoEnable.Value = !mute;
    }

    /// <summary>Silences everybody. False when no channel is open.</summary>
    public bool MuteAllRemoteAudio(bool mute) => rtcEngine?.MuteAllRemoteAudio(mute) == true;

    /// <summary>The line to the room is broken, or the device wants silence.</summary>
    public void DeviceMuteAudio(bool mute) => rtcEngine?.DeviceMuteAudio(mute);

    public void SwitchCamera()
    {
        if (rtcEngine != null)
            LogicData.myCameraFront.Value = !LogicData.myCameraFront.Value;
    }

    // Music

    /// <summary>The others hear his song or no longer do, when his seat or his line has changed.</summary>
    public void ShareMusic() => rtcEngine?.ShareMusic();

    /// <param name="cycle">How often it plays; −1 is without end.</param>
    public void StartAudioMixing(string path, int cycle) => rtcEngine?.StartAudioMixing(path, cycle);

    public int? PauseAudioMixing() => rtcEngine?.PauseAudioMixing();

    public int? StopAudioMixing() => rtcEngine?.StopAudioMixing();

    public int? ResumeAudioMixing() => rtcEngine?.ResumeAudioMixing();

    /// <summary>Milliseconds.</summary>
    public long GetAudioMixingCurrentPosition() => Math.Max(0, rtcEngine?.GetAudioMixingCurrentPosition() ?? 0);

    /// <summary>Milliseconds of the whole piece; 0 without music.</summary>
    public long GetAudioMixingDuration() => IsActive ? EffectPlayer.Inst.MusicLength : 0;

    public void SetAudioMixingPosition(int pos) => rtcEngine?.SetAudioMixingPosition(pos);

    public void AdjustAudioMixingVolume(int volume) => rtcEngine?.AdjustAudioMixingVolume(volume);

    // Sounds

    public void PlaySound(string clipName, float volume, bool loop, AudioType audioType)
    {
        if (IsActive && sounds.Open(clipName, audioType) is { } path)
            rtcEngine!.PlaySoundByPath(path, volume, loop);
    }

    public void PlaySoundByPath(string? path, string fallbackSound, float volume, bool loop)
    {
        if (!IsActive || MusicManager.Inst.DeviceSilence)
            return;
        if (File.Exists(path))
            rtcEngine!.PlaySoundByPath(path, volume, loop);
        else
            PlaySound(fallbackSound, volume, loop, AudioType.Mp3);
    }

    public void StopSound(string clipName, AudioType audioType)
    {
        if (rtcEngine != null && AssetLoader.FindSound(clipName, audioType) is { } path)
            VideoBase.StopSound(path);
    }
}

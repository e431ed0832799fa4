using Basic;

namespace Vorna;

/// <summary>Voices for a feature that has neither a table nor a room.</summary>
public sealed class RTCFactory : Singleton<RTCFactory>, IRTCFacotry
{
    readonly HashSet<string> mutePlayers = [];
    readonly SoundGate sounds = new();
    RtcBase? voiceSdk;
    bool isMicOn = true;

    public RTCEngineType SDKType { get; private set; }

    public bool IsActive => voiceSdk is { Enable: true };

    public override void Init()
    {
        EventManager.AddEvent<bool>(EventEnum.ON_APP_PAUSE, this, OnAppPause);
        EventManager.AddEvent<bool>(EventEnum.DeviceSilenceDetect, this, OnDeviceSilenceDetect);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        EventManager.RemoveEventObserver(this);
        DestroyEngine();
    }

    public void StartEngine(RTCEngineType type)
    {
        if (voiceSdk != null && type == SDKType)
            return;
        voiceSdk?.DestroyEngine();
        SDKType = type;
        voiceSdk = type switch
        {
            RTCEngineType.TRTC => new TrtcEngine(),
            RTCEngineType.AGORA => new AgoraEngine(),
            _ => null,
        };
        voiceSdk?.InitEngine(this);
    }

    /// <param name="token">The key that the server gave for this channel.</param>
    public void JoinChannel(string token, string channelName, Action? finish) => voiceSdk?.JoinChannel(token, channelName, finish);

    public void DestroyEngine()
    {
        voiceSdk?.DestroyEngine();
        (voiceSdk, SDKType) = (null, RTCEngineType.NULL);
    }

    public void EnableMic(bool isOn)
    {
        isMicOn = isOn;
        voiceSdk?.EnableMic(isOn);
    }

    /// <summary>What the player has chosen stays.</summary>
    public void DisableMicTemporary() => voiceSdk?.EnableMic(false);

    public void MuteRemote(string uid, bool mute)
    {
        if (mute)
            mutePlayers.Add(uid);
        else
            mutePlayers.Remove(uid);
        voiceSdk?.MuteRemote(uid, mute);
    }

    public void StopRecieveStream() => voiceSdk?.MuteRemoteAll(true);

    public void ResumeRecieveStream()
    {
        voiceSdk?.MuteRemoteAll(false);
        RestoreMutePlayers();
    }

    void RestoreMutePlayers()
    {
        foreach (var uid in mutePlayers)
            voiceSdk?.MuteRemote(uid, true);
    }

    void OnAppPause(bool pause)
    {
        if (pause)
        {
            DisableMicTemporary();
            StopRecieveStream();
            return;
        }
        voiceSdk?.EnableMic(isMicOn);
        ResumeRecieveStream();
    }

    void OnDeviceSilenceDetect(bool value)
    {
        if (value)
            StopRecieveStream();
        else
            ResumeRecieveStream();
    }

    public void OnJoinChannelSuccessHandler(string channelName, string uid) => RestoreMutePlayers();

    public void VolumeIndicationHandler(string uid, float volume) => EventManager.Inst.onPlayerTalking.Invoke(uid, volume);

    // Sounds and music

    public void PlaySound(string clipName, AudioType audioType)
    {
        if (IsActive && sounds.Open(clipName, audioType) is { } path)
            voiceSdk!.PlaySoundByPath(path);
    }

    public void StopSound(string soundName, AudioType audioType)
    {
        if (IsActive && AssetLoader.FindSound(soundName, audioType) is { } path)
            ChannelSounds.StopSoundByPath(path);
    }

    public void PlaySoundByPath(string path, string fallback)
    {
        if (IsActive && (File.Exists(path) ? path : File.Exists(fallback) ? fallback : null) is { } found)
            voiceSdk!.PlaySoundByPath(found);
    }

    public void PlayMusic(string soundName, float volume)
    {
        if (AssetLoader.FindSound(soundName, AudioType.Mp3) is { } path)
            voiceSdk?.StartAudioMixing(path, cycle: -1, volume);
    }

    public void StopMusic()
    {
        if (voiceSdk != null)
            ChannelSounds.StopAudioMixing();
    }

    public void MuteAudioMixing(bool mute) => voiceSdk?.MuteAudioMixing(mute);
}

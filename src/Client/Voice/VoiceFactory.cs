using Basic;

namespace Vorna;

/// <summary>The voices of a game. While a table is open, the game's sounds go through it.</summary>
public sealed class VoiceFactory : Singleton<VoiceFactory>
{
    const float LaterMutes = 2;

    readonly SoundGate sounds = new();

    /// <summary>Whom the player wanted silent before the channel was open.</summary>
    readonly List<string> laterMuteList = [];

    VoiceBase? voiceSdk;

    public RTCEngineType SDKType { get; private set; }

    public bool IsJoined { get; private set; }

    /// <summary>A voice channel runs, and plays the sounds too.</summary>
    public bool IsActive => voiceSdk is { Enable: true };

    /// <summary>What the player has chosen for his microphone.</summary>
    public bool IsEnableAudio => voiceSdk is { IsEnableAudio: true };

    protected override void OnEnabled()
    {
        EventManager.Inst.GameFinish += QuitRoom;
        EventManager.Inst.QuitLDRoom += OnQuitLdRoom;
        EventManager.AddEvent<bool>(EventEnum.DeviceSilenceDetect, this, MuteAllOthers);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.GameFinish -= QuitRoom;
        EventManager.Inst.QuitLDRoom -= OnQuitLdRoom;
        EventManager.RemoveEventObserver(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        QuitRoom();
    }

    public void StartEngine(RTCEngineType type)
    {
        if (voiceSdk != null && type == SDKType)
            return;
        SDKType = type;
        voiceSdk?.EngineDestroy();
        voiceSdk = type switch
        {
            RTCEngineType.TRTC => new TrtcVoice(),
            RTCEngineType.AGORA => new AgoraVoice(),
            _ => null,
        };
        voiceSdk?.InitEngine();
        voiceSdk?.EngineEnable();
    }

    /// <param name="token">The key that the server gave for this table.</param>
    public void JoinChannel(string token, string channelName, Action finish)
    {
        if (voiceSdk != null)
        {
            voiceSdk.JoinChannel(token, channelName, finish);
            IsJoined = true;
        }
        After(LaterMutes, MutePlayers);
    }

    void MutePlayers()
    {
        if (!IsJoined)
            return;
        foreach (var uid in laterMuteList.ToArray())
            MuteOthers(uid, true);
    }

    public void QuitRoom()
    {
        voiceSdk?.EngineDestroy();
        voiceSdk = null;
        IsJoined = false;
        SDKType = RTCEngineType.NULL;
    }

    void OnQuitLdRoom(bool isChatRoom)
    {
        if (!isChatRoom)
            QuitRoom();
    }

    /// <param name="isRemember">It is the player's own choice, which comes back after a pause.</param>
    public void EnableMic(bool isOn, bool isRemember) => voiceSdk?.EnableLocalAudio(isOn, isRemember);

    public void MuteOthers(string uid, bool isMute)
    {
        laterMuteList.Remove(uid);
        if (voiceSdk != null && IsJoined)
            voiceSdk.MuteOthers(uid, isMute);
        else if (isMute)
            laterMuteList.Add(uid);
    }

    public void MuteAllOthers(bool isMute) => voiceSdk?.MuteAllOthers(isMute);

    // Sounds and music

    public void PlaySound(string clipName, AudioType audioType)
    {
        if (IsActive && sounds.Open(clipName, audioType) is { } path)
            voiceSdk!.PlaySoundByPath(path);
    }

    public void PlaySoundByPath(string? path, string fallbackSound)
    {
        if (!IsActive || MusicManager.Inst.DeviceSilence)
            return;
        if (File.Exists(path))
            voiceSdk!.PlaySoundByPath(path);
        else
            PlaySound(fallbackSound, AudioType.Mp3);
    }

    public void StopSound(string soundName, AudioType audioType)
    {
        if (IsActive && AssetLoader.FindSound(soundName, audioType) is { } path)
            ChannelSounds.StopSoundByPath(path);
    }

    public void PlayMusic(string soundName, float volume)
    {
        if (voiceSdk == null)
            MusicManager.Inst.PlayMusic(soundName, loop: true, volume);
        else if (AssetLoader.FindSound(soundName, AudioType.Mp3) is { } path)
            voiceSdk.StartAudioMixing(path, cycle: -1, volume);
    }

    public void StopMusic()
    {
        if (voiceSdk != null)
            ChannelSounds.StopAudioMixing();
        else
            MusicManager.Inst.StopPlayMusic();
    }

    public void MuteAudioMixing(bool mute) => voiceSdk?.MuteAudioMixing(mute);
}

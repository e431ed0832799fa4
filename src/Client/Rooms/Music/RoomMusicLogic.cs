using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Plays songs from this device into the room, where everybody hears them with the player's voice.</summary>
public sealed class RoomMusicLogic : SingletonLogic<RoomMusicLogic, MusicCache>
{
    /// <summary>Seconds between two starts.</summary>
    const float MUSIC_PLAY_INTERVAL = 0.51f;

    double lastPlayedTime = -1;
    RTCEngineType currentRTCType;

    public MusicData Data => LogicData.Value!;

    static VideoFactory Voices => VideoFactory.Inst;

    protected override void Init()
    {
        base.Init();
        EventManager.Inst.OnAudioMixStateChangeMainThread += OnAudioMixedStateChange;
        EventManager.Inst.OnTRTCMediaMixStateChangeMainThread += OnAudioMixedStateChange;
    }

    // The songs

    /// <summary>The songs on this device come with <see cref="EventManager.OnMusicFound"/>, more each time, and at last all of them with <see cref="EventManager.OnMusicScanDone"/>.</summary>
    public static void LoadLocalSongs(Action? startScan) => Utils.CheckExternalStorage(PermissionType.Read, MediaType.Audio, new AuthTipData
    {
        Type = AuthTipType.EXTERNAL,
        OnPermissionGranted = () =>
        {
            startScan?.Invoke();
            var folder = MusicFolder.Path;
            Workers.Run(() =>
            {
                var all = MusicFolder.Scan(folder, static songs => Loom.QueueOnMainThread(() => EventManager.Inst.OnMusicFound.Invoke(songs)));
                Loom.QueueOnMainThread(() => EventManager.Inst.OnMusicScanDone.Invoke(all));
            });
        },
        OnPermissionDenied = Utils.ToastToPhotoSetting,
    });

    public void InsertSong(Song song)
    {
        Data.Sheet.Insert(0, song);
        LogicData.Save();
    }

    /// <summary>The music stops when the current one is among them.</summary>
    public void DeleteSongs(Predicate<Song> match)
    {
        if (Data.Sheet.Remove(match))
            Stop();
        LogicData.Save();
    }

    // Playing

    /// <summary>False when it can't be played now.</summary>
    public bool PlayMusic(Song? song)
    {
        currentRTCType = Voices.RTCType;
        if (song == null || !Voices.IsActive || lastPlayedTime >= 0 && Clock.RealTime - lastPlayedTime <= MUSIC_PLAY_INTERVAL)
            return false;
        Data.Sheet.UpdateCurrent(song);
        Voices.StartAudioMixing(song.path, 1);
        lastPlayedTime = Clock.RealTime;
        return true;
    }

    /// <summary>A song that waits goes on; one that plays is left alone.</summary>
    public bool PlayChosen(Song? song)
    {
        var isSame = song?.Is(Data.Current) == true;
        if (isSame && Data.PlayState == PlayState.Playing)
            return false;
        return isSame && Data.PlayState == PlayState.Pause && currentRTCType == Voices.RTCType ? Resume() : PlayMusic(song);
    }

    public bool PlayPrevious() => PlayMusic(Data.Previous);

    public bool PlayNext() => PlayMusic(Data.Next);

    public bool Pause() => Voices.IsActive && Data.Current != null && Voices.PauseAudioMixing() == 0;

    public bool Resume() => Voices.IsActive && Data.Current != null && Voices.ResumeAudioMixing() == 0;

    public bool Stop()
    {
        // Whoever has played nothing waits for no list.
        if (lastPlayedTime < 0 || Data.PlayState is not (PlayState.Playing or PlayState.Pause))
            return false;
        var isDone = Voices.IsActive && Voices.StopAudioMixing() == 0;
        MusicStateChange(PlayState.Stop);
        return isDone;
    }

    /// <summary>No song is the current one any more.</summary>
    public bool StopSeriously()
    {
        var isDone = Stop();
        Data.Sheet.Index = -1;
        return isDone;
    }

    public MusicPlayType ChangePlayType() => Data.PlayType = (MusicPlayType)(((int)Data.PlayType + 1) % (int)MusicPlayType.Count);

    // How far it has come, and how loud it is

    public Progress GetMusicProgress() => new() { current = Voices.IsActive ? Voices.GetAudioMixingCurrentPosition() : 0, max = Data.Duration };

    /// <param name="value">From 0 to 1.</param>
    public Progress SetMusicProgress(float value)
    {
        var progress = new Progress { current = Data.Duration * value, max = Data.Duration };
        if (Voices.IsActive)
            Voices.SetAudioMixingPosition((int)progress.current);
        return progress;
    }

    /// <param name="volume">From 0 to 100.</param>
    public void AdjustAudioVolume(int volume)
    {
        Data.Volume = Math.Clamp(volume, 0, 100);
        LogicData.Save();
        ApplyVolume();
    }

    void ApplyVolume()
    {
        if (Voices.IsActive)
            Voices.AdjustAudioMixingVolume(Data.Volume);
    }

    // What the voices tell

    void MusicStateChange(PlayState playState)
    {
        Data.PlayState = playState;
        Loom.QueueOnMainThread(() => EventManager.Inst.OnMusicPlayStateChange.Invoke(playState, Data.Current!));
    }

    void OnAudioMixedStateChange(AUDIO_MIXING_STATE_TYPE state, AUDIO_MIXING_REASON_TYPE reason)
    {
        switch (state)
        {
            case AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_PLAYING:
                if (Data.Current is { } song && Voices.GetAudioMixingDuration() is > 0 and var length)
                    song.duration = (int)length;
                MusicStateChange(PlayState.Playing);
                ApplyVolume();
                break;
            case AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_PAUSED:
                MusicStateChange(PlayState.Pause);
                break;
            case AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_STOPPED:
                MusicStateChange(PlayState.Stop);
                if (reason == AUDIO_MIXING_REASON_TYPE.AUDIO_MIXING_REASON_ALL_LOOPS_COMPLETED)
                    _ = Data.PlayType == MusicPlayType.Loop ? PlayChosen(Data.Current) : PlayNext();
                break;
            case AUDIO_MIXING_STATE_TYPE.AUDIO_MIXING_STATE_FAILED:
                MusicStateChange(PlayState.Stop);
                UIHelper.Toast("music_play_error");
                break;
        }
    }
}

using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Plays the songs of the player's list into the room.</summary>
public sealed class UIMusicPlayer : MovePopup
{
    const int LongestName = 50;

    /// <summary>So long after the last pull the music goes to the new place, and so often the place is read.</summary>
    const float DELAY_WORK_TIME = 0.2f, DELAY_GET_POSITION = 0.5f;

    [Bind] readonly Button btnPlay = null!;
    [Bind] readonly Button btnPause = null!;
    [Bind] readonly Button btnPlayPrevious = null!;
    [Bind] readonly Button btnPlayNext = null!;
    [Bind] readonly Button btnPlayType = null!;
    [Bind] readonly Button btnSound = null!;
    [Bind("Panel/Close")] readonly Button btnExit = null!;
    [Bind] readonly Button btnList = null!;
    [Bind] readonly Button btnSoundExit = null!;
    [Bind] readonly EmojiText.EmojiText txtCurrentName = null!;
    [Bind] readonly EmojiText.EmojiText txtSinger = null!;
    [Bind] readonly EmojiText.EmojiText txtNextName = null!;
    [Bind] readonly Node next = null!;
    [Bind] readonly Text txtTimeCurrent = null!;
    [Bind] readonly Text txtTimeMax = null!;
    [Bind] readonly Text txtVolume = null!;
    [Bind] readonly Slider musicSlider = null!;
    [Bind] readonly Slider volumeSlider = null!;
    [Bind] readonly Node inOrder = null!;
    [Bind] readonly Node again = null!;
    [Bind] readonly Node nodeSound = null!;
    [Bind] readonly Node disc = null!;

    float delayTimer = -1, progressTimer = -1, targetPosition;

    static RoomMusicLogic Logic => RoomMusicLogic.Inst;

    static MusicData music => Logic.Data;

    protected override void InitComponent()
    {
        Bind(btnList, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMusicList));
        Bind(btnPlayType, OnClickPlayType);
        Bind(btnPlayPrevious, () => Play(music.Previous, Logic.PlayPrevious));
        Bind(btnPlayNext, () => Play(music.Next, Logic.PlayNext));
        Bind(btnPlay, () => Play(music.Current, () => Logic.PlayChosen(music.Current)));
        Bind(btnPause, () => Logic.Pause());
        Bind(btnExit, () => Logic.StopSeriously());
        Bind(btnSound, () => WindowMotion.Show(nodeSound, !WindowMotion.IsShown(nodeSound), nodeSound));
        Bind(btnSoundExit, () => WindowMotion.Show(nodeSound, false));
        musicSlider.onChanged.Add(OnMusicSlider);
        volumeSlider.onChanged.Add(value =>
        {
            txtVolume.Content = $"{(int)value}";
            Logic.AdjustAudioVolume((int)value);
        });
    }

    /// <summary>Without a song he chooses one first.</summary>
    static void Play(Song? song, Func<bool> play)
    {
        if (song == null)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMusicList);
        else
            play();
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnMusicPlayStateChange, OnState);
        Hear(EventManager.Inst.OnMusicListRefresh, ShowAll);
    }

    protected override void RemoveEvents() => RoomViewHelper.GetRoomDataView()?.RefreshMusicView();

    protected override void UpdateInfo()
    {
        nodeSound.SetActive(false);
        ShowPlayType();
        volumeSlider.SetWithoutEvent(music.Volume);
        txtVolume.Content = $"{music.Volume}";
        ShowAll();
    }

    void OnState(PlayState state, Song? song) => ShowAll();

    void ShowAll()
    {
        (targetPosition, delayTimer, progressTimer) = (0, -1, DELAY_GET_POSITION);
        txtCurrentName.OptimizeName(music.Current?.song ?? "", LongestName, maxWidth: 640);
        txtSinger.OptimizeName(music.Current?.singer ?? "", LongestName, maxWidth: 640);
        next.SetActive(music.Next != null);
        txtNextName.OptimizeName(music.Next?.song ?? "", LongestName, maxWidth: 500);
        btnPlay.Node.SetActive(music.PlayState != PlayState.Playing);
        btnPause.Node.SetActive(music.PlayState == PlayState.Playing);
        UpdateProgress(Logic.GetMusicProgress());
    }

    void UpdateProgress(Progress progress)
    {
        musicSlider.Interactable = music.PlayState is PlayState.Playing or PlayState.Pause;
        musicSlider.SetWithoutEvent(Math.Clamp(progress.value, 0, 1));
        txtTimeCurrent.Content = Time(progress.current);
        txtTimeMax.Content = progress.max > 1 ? Time(progress.max) : "";
        disc.Angle = -progress.current / 1000 * 40 % 360;
    }

    static string Time(float milliseconds)
    {
        var time = TimeSpan.FromMilliseconds(milliseconds);
        return time.ToString(time.TotalHours < 1 ? @"m\:ss" : @"h\:mm\:ss", CultureInfo.InvariantCulture);
    }

    void OnClickPlayType()
    {
        UIHelper.Toast($"music_mode_{(int)Logic.ChangePlayType()}");
        ShowPlayType();
    }

    void ShowPlayType()
    {
        inOrder.SetActive(music.PlayType == MusicPlayType.Sequene);
        again.SetActive(music.PlayType == MusicPlayType.Loop);
    }

    // Its place in the song

    void OnMusicSlider(float value) => (targetPosition, delayTimer, progressTimer) = (value, DELAY_WORK_TIME, DELAY_GET_POSITION);

    protected override void OnUpdate()
    {
        if (delayTimer >= 0 && (delayTimer -= Clock.FrameTime) < 0)
        {
            UpdateProgress(Logic.SetMusicProgress(targetPosition));
            (targetPosition, progressTimer) = (0, DELAY_GET_POSITION);
        }
        if (music.PlayState != PlayState.Playing || delayTimer >= 0 || (progressTimer -= Clock.FrameTime) > 0)
            return;
        progressTimer = DELAY_GET_POSITION;
        UpdateProgress(Logic.GetMusicProgress());
    }
}

using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The row of a song: what it is called and who sings it.</summary>
public abstract class SongWidget : Component
{
    const int LongestName = 50;

    [Bind] readonly EmojiText.EmojiText txtSong = null!;
    [Bind] readonly EmojiText.EmojiText txtSinger = null!;

    Vector2? place;

    protected Song song { get; private set; } = new();

    protected static RoomMusicLogic Music => RoomMusicLogic.Inst;

    public virtual void UpdateSong(Song shown)
    {
        song = shown;
        txtSong.OptimizeName(shown.song, LongestName);
        txtSinger.OptimizeName(shown.singer, LongestName);
        place ??= txtSong.Node.AnchoredPosition;
        txtSong.Node.AnchoredPosition = shown.singer.Length > 0 ? place.Value : place.Value with { Y = 0 };
    }
}

/// <summary>A song of the own list, which can be played.</summary>
public sealed class AddedSongWidget : SongWidget
{
    [Bind] readonly Node playing = null!;
    [Bind] readonly Button btnPlay = null!;
    [Bind] readonly Button btnPause = null!;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(() => Music.PlayChosen(song));
        btnPlay.onClick.Add(() => Music.PlayChosen(song));
        btnPause.onClick.Add(() => Music.Pause());
    }

    protected override void OnEnabled() => Hear(EventManager.Inst.OnMusicPlayStateChange, UpdatePlayState);

    public override void UpdateSong(Song shown)
    {
        base.UpdateSong(shown);
        UpdatePlayState(Music.Data.PlayState, Music.Data.Current);
    }

    void UpdatePlayState(PlayState playState, Song? current)
    {
        var state = song.Is(current) ? playState : PlayState.None;
        GetComponent<Image>()!.Style = state == PlayState.None ? "row" : "row self";
        playing.SetActive(state != PlayState.None);
        btnPlay.Node.SetActive(state != PlayState.Playing);
        btnPause.Node.SetActive(state == PlayState.Playing);
    }
}

/// <summary>A song on the device, which can come into the own list.</summary>
public sealed class LocalSongWidget : SongWidget
{
    [Bind] readonly Button btnAdd = null!;
    [Bind] readonly Node added = null!;

    protected override void OnCreated() => btnAdd.onClick.Add(() =>
    {
        Music.InsertSong(song);
        Show();
    });

    public override void UpdateSong(Song shown)
    {
        base.UpdateSong(shown);
        Show();
    }

    void Show()
    {
        var isIn = Music.Data.Sheet.Contains(song);
        btnAdd.Node.SetActive(!isIn);
        added.SetActive(isIn);
    }
}

/// <summary>A song that can be marked, to be removed.</summary>
public sealed class EditableSongWidget : SongWidget
{
    [Bind] readonly Toggle toggle = null!;

    Action<Song, bool>? toggled;

    protected override void OnCreated()
    {
        toggle.onChanged.Add(isOn => toggled?.Invoke(song, isOn));
        GetComponent<Button>()!.onClick.Add(() => toggle.IsOn ^= true);
    }

    public void UpdateSong(Song shown, bool check, Action<Song, bool> toggleEvent)
    {
        UpdateSong(shown);
        toggled = toggleEvent;
        toggle.SetWithoutEvent(check);
    }
}

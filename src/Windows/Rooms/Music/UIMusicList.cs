using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The songs that the player has chosen for rooms. From here he finds others on his device, and removes some.</summary>
public sealed class UIMusicList : MovePopup
{
    const float MIN_SCAN_TIME = 2, RowsBefore = 4;

    [Bind("Panel/txtNum")] readonly Text txtNum = null!;
    [Bind("Panel/inputSearch")] readonly InputField inputSearch = null!;
    [Bind] readonly Button btnClear = null!;
    [Bind] readonly Button btnEdit = null!;
    [Bind] readonly Button btnAddMusic = null!;
    [Bind("Panel/loopView")] readonly List loopView = null!;

    [Bind] readonly Node local = null!;
    [Bind("local/box/Close")] readonly Button localExit = null!;
    [Bind] readonly Node nodeScan = null!;
    [Bind("local/box/songs/found")] readonly List found = null!;
    [Bind("local/box/songs/empty")] readonly Node empty = null!;
    [Bind] readonly Button btnFile = null!;

    [Bind] readonly Node edit = null!;
    [Bind("edit/box/Close")] readonly Button editClose = null!;
    [Bind] readonly Button btnExit = null!;
    [Bind] readonly Button btnDelete = null!;
    [Bind("edit/box/own")] readonly List own = null!;

    readonly HashSet<string> deleteList = [];
    List<Song> songs = [], localSongs = [];
    double startScanTime;

    static MusicData music => RoomMusicLogic.Inst.Data;

    enum PanelType { MusicList = 0, LocalList = 1, Editable = 2 }

    protected override void InitComponent()
    {
        Bind(btnClear, () => inputSearch.Content = "");
        Bind(btnEdit, () => ActivePanel(PanelType.Editable));
        Bind(btnAddMusic, () => RoomMusicLogic.LoadLocalSongs(StartScan));
        foreach (var back in (Button[])[localExit, editClose, btnExit])
            Bind(back, () => ActivePanel(PanelType.MusicList));
        Bind(btnFile, ChooseFile);
        Bind(btnDelete, OnClickDeleteMusic);
        inputSearch.onChanged.Add(OnInputValueChange);
        loopView.Rows(() => songs, static song => song.path, static (SongWidget row, Song song) => row.UpdateSong(song));
        found.Rows(() => localSongs, static song => song.path, static (SongWidget row, Song song) => row.UpdateSong(song));
        own.Rows(static () => music.Sheet.Songs, static song => song.path, (EditableSongWidget row, Song song) => row.UpdateSong(song, deleteList.Contains(song.path), Mark));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnMusicFound, OnFound);
        Hear(EventManager.Inst.OnMusicScanDone, OnScanDone);
        GivenFiles.Dropped.Add(Take);
    }

    protected override void RemoveEvents()
    {
        GivenFiles.Dropped.Remove(Take);
        EventManager.Inst.OnMusicListRefresh.Invoke();
        RoomViewHelper.GetRoomDataView()?.RefreshMusicView();
    }

    protected override void UpdateInfo()
    {
        local.SetActive(false);
        edit.SetActive(false);
        ActivePanel(PanelType.MusicList);
    }

    void ActivePanel(PanelType panel)
    {
        WindowMotion.Show(local, panel == PanelType.LocalList, local.Find("box"));
        WindowMotion.Show(edit, panel == PanelType.Editable, edit.Find("box"));
        switch (panel)
        {
            case PanelType.MusicList:
                inputSearch.SetWithoutEvent("");
                OnInputValueChange("");
                break;
            case PanelType.LocalList:
                CancelScheduled(nameof(ShowLocal));
                empty.SetActive(false);
                ShowLocal([], isLooking: true);
                break;
            case PanelType.Editable:
                deleteList.Clear();
                own.Refresh(fromTop: true);
                ShowDelete();
                break;
        }
    }

    // The own list

    void OnInputValueChange(string value)
    {
        btnClear.Node.SetActive(value.Length > 0);
        songs = value.Length == 0 ? music.Sheet.Songs
            : music.Sheet.Songs.FindAll(song => song.song.Contains(value, StringComparison.CurrentCultureIgnoreCase) || song.singer.Contains(value, StringComparison.CurrentCultureIgnoreCase));
        var isEmpty = value.Length == 0 && songs.Count == 0;
        foreach (var part in (Node[])[inputSearch.Node, txtNum.Node, btnEdit.Node])
            part.SetActive(!isEmpty);
        txtNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(songs.Count < 2 ? "cr_music_count_1" : "cr_music_count_2"), songs.Count);
        loopView.Refresh(fromTop: true);
        if (music.Sheet.Index > RowsBefore && songs.Count > music.Sheet.Index)
            loopView.MoveTo(music.Sheet.Index - (int)RowsBefore);
    }

    // Those on the device

    void StartScan()
    {
        startScanTime = Clock.RealTime;
        ActivePanel(PanelType.LocalList);
    }

    void OnFound(List<Song> soFar)
    {
        if (local.ActiveSelf)
            ShowLocal(soFar, isLooking: true);
    }

    /// <summary>The sign that it looks stays for a moment, so that nobody thinks that nothing has happened.</summary>
    void OnScanDone(List<Song> all)
    {
        if (!local.ActiveSelf)
            return;
        ShowLocal(all, isLooking: true);
        After((float)Math.Max(0, startScanTime + MIN_SCAN_TIME - Clock.RealTime), () => ShowLocal(all, isLooking: false), nameof(ShowLocal));
    }

    void ShowLocal(List<Song> all, bool isLooking)
    {
        localSongs = all;
        WindowMotion.Show(nodeScan, isLooking);
        WindowMotion.Show(empty, all.Count == 0 && !isLooking);
        found.Refresh();
    }

    async void ChooseFile()
    {
        var answer = await GivenFiles.ChooseAsync(LocalizationManager.GetLocalizationData("room_music"), MusicFolder.Endings);
        if (!answer.HasDialog)
            UIManager.Inst.MakeSpecifyToast("drop_song", ToastDelayType.LongDelay);
        if (!IsDestroyed && answer.Path is { } file)
            Take(file);
    }

    void Take(string file)
    {
        if (MusicFolder.Read(file) is not { } song)
        {
            UIHelper.Toast("music_play_error");
            return;
        }
        RoomMusicLogic.Inst.InsertSong(song);
        ActivePanel(PanelType.MusicList);
    }

    // Removing

    void Mark(Song song, bool isOn)
    {
        if (isOn)
            deleteList.Add(song.path);
        else
            deleteList.Remove(song.path);
        ShowDelete();
    }

    void ShowDelete()
    {
        btnDelete.Interactable = deleteList.Count > 0;
        btnDelete.Node.FindBelow("Text")!.GetComponent<Text>()!.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("music_remove_count"), deleteList.Count);
    }

    void OnClickDeleteMusic()
    {
        RoomMusicLogic.Inst.DeleteSongs(song => deleteList.Contains(song.path));
        ActivePanel(music.Sheet.Songs.Count > 0 ? PanelType.Editable : PanelType.MusicList);
    }
}

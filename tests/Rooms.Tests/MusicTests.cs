using System.Buffers.Binary;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>Songs from the player's own folder, played into a room.</summary>
public sealed class MusicTests : IDisposable
{
    readonly TestClient client = new();
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose()
    {
        client.Dispose();
        Directory.Delete(folder, true);
    }

    static MusicData Music => RoomMusicLogic.Inst.Data;

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    /// <summary>A tone, so many seconds long.</summary>
    void Write(string name, int seconds)
    {
        const int rate = 8000;
        var data = new byte[44 + seconds * rate * 2];
        "RIFF"u8.CopyTo(data);
        "WAVEfmt "u8.CopyTo(data.AsSpan(8));
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(4), data.Length - 8);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(22), 1);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(24), rate);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(28), rate * 2);
        BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(32), 2);
        BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(34), 16);
        "data"u8.CopyTo(data.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(40), data.Length - 44);
        for (var i = 0; i < seconds * rate; i++)
            BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(44 + i * 2), (short)(12000 * Math.Sin(i * 2 * Math.PI * 440 / rate)));
        File.WriteAllBytes(Path.Combine(folder, name), data);
    }

    static void BreakLine()
    {
        Intel.Refresh(NetworkReachability.None);
        TestApp.Until(static () => !RoomLogic.Inst.LogicData.roomLogined.Value);
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
    }

    [Fact]
    public void A_song_from_the_folder_is_heard_by_the_others_in_the_room()
    {
        Write("Los Faroles - Luna de agosto.wav", 60);
        Write("Paper kites.wav", 60);
        File.WriteAllText(Path.Combine(folder, "notes.mp3"), "no song");
        MusicFolder.Path = folder;
        TestClient.LogIn();
        UIHelper.EnterChatRoom(100_001);
        TestApp.Until(() => RoomLogic.Inst.LogicData.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        var login = Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 }));
        using var voice = new VoiceLink(new Uri(client.Server.Settings.VoiceRelay), VoiceKey.Parse(login.Room.channelKey)!, ben.Id);
        var hears = 0;
        voice.Speaking += speakers => hears += speakers.Count(speaker => speaker.Player == PlayerData.Inst.id && speaker.Volume > 0);

        Hand.Tap(UIDataMgr.UIChatRoom, "music");
        Hand.Tap(UIDataMgr.UIMusicList, "btnAddMusic");
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIMusicList, "found"));
        Hand.See(UIDataMgr.UIMusicList, "btnAdd");
        foreach (var song in UIManager.Inst.GetUI(UIDataMgr.UIMusicList)!.Node.GetComponentsInChildren<LocalSongWidget>())
            Pointer.Tap(song.Node.FindBelow("btnAdd")!);
        TestApp.Run(0.3);
        Assert.Equal(2, Music.Sheet.Songs.Count);
        Hand.See(UIDataMgr.UIMusicList, "added");
        Hand.Tap(UIDataMgr.UIMusicList, "local/box/Close");
        Hand.Tap(UIDataMgr.UIMusicList, "btnPlay");
        TestApp.Until(() => Music.PlayState == PlayState.Playing);
        Hand.See(UIDataMgr.UIMusicList, "btnPause");
        Seating.SitDown();
        TestApp.Until(() => hears > 0);
        // Before he sat down he was not taken for somebody who speaks without a seat.
        Assert.Empty(client.Server.Play((VoiceRelay relay) => relay.RefusedIn("room 100001", TimeSpan.FromMinutes(1))));
        // They go on hearing it when his line has broken and he comes back on a new one.
        BreakLine();
        hears = 0;
        TestApp.Until(() => hears > 3, TestApp.Standstill);

        Hand.Tap(UIDataMgr.UIMusicList, "Close");
        Assert.True(Hand.Shows(UIDataMgr.UIChatRoom, "music/playing"));
        Hand.See(UIDataMgr.UIChatRoom, "side");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMusicPlayer);
        Hand.Tap(UIDataMgr.UIMusicPlayer, "btnSound");
        Hand.See(UIDataMgr.UIMusicPlayer, "nodeSound");
        Assert.Equal(60_000, Music.Duration);
        var first = Music.Current!;
        RoomMusicLogic.Inst.SetMusicProgress(0.98f);
        Assert.InRange(RoomMusicLogic.Inst.GetMusicProgress().current, 58_000, 59_500);
        TestApp.Until(() => !first.Is(Music.Current) && Music.PlayState == PlayState.Playing);
        Hand.Tap(UIDataMgr.UIMusicPlayer, "btnPause");
        TestApp.Until(() => Music.PlayState == PlayState.Pause);
        Hand.Tap(UIDataMgr.UIMusicPlayer, "btnPlay");
        TestApp.Until(() => Music.PlayState == PlayState.Playing);
        RoomMusicLogic.Inst.DeleteSongs(song => song.Is(Music.Current));
        Assert.Equal(PlayState.Stop, Music.PlayState);
        TestApp.Until(() => !Hand.Shows(UIDataMgr.UIChatRoom, "music/playing"));
        // In the next room he goes on with it.
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        Assert.NotNull(Music.Current);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_song_of_more_than_an_hour_is_played_and_tells_its_length()
    {
        const int seconds = 3661, bytesOfSecond = 16_000;
        Write("Long night.wav", 1);
        var path = Path.Combine(folder, "Long night.wav");
        using (var file = File.OpenWrite(path))
        {
            file.Position = 40;
            file.Write(BitConverter.GetBytes(seconds * bytesOfSecond));
            file.SetLength(44 + seconds * bytesOfSecond);
        }
        TestClient.LogIn();
        UIHelper.EnterChatRoom(100_001);
        TestApp.Until(() => RoomLogic.Inst.LogicData.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Music.Sheet.Insert(0, new Song { path = path, song = "Long night" });
        RoomMusicLogic.Inst.PlayMusic(Music.Sheet.Songs[0]);
        TestApp.Until(() => Music.PlayState == PlayState.Playing);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMusicPlayer);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIMusicPlayer, "txtTimeMax") == "1:01:01");
        Hand.See(UIDataMgr.UIMusicPlayer, "txtTimeMax");
    }

    [Fact]
    public void While_his_window_stands_still_the_song_runs_away_for_nobody()
    {
        const int rate = 8000;
        var sent = new SentMusic(new SoundClip("tone", [.. Enumerable.Repeat(0.5f, rate * 20)], rate, 1), seconds: 0, volume: 1);
        var piece = new float[VoicePacket.FrameSamples];
        Assert.Equal(4, SecondsHeard(), 0.05);
        sent.Here = 10;
        Assert.Equal(8, SecondsHeard(), 0.05);

        double SecondsHeard() => Enumerable.Range(0, 500).Count(_ =>
        {
            Array.Clear(piece);
            return sent.AddTo(piece) && piece[0] > 0;
        }) * (double)piece.Length / VoicePacket.Rate;
    }

    [Fact]
    public void The_current_song_stays_current_whatever_happens_round_it()
    {
        static Song Song(int number) => new() { path = $"{number}" };
        var sheet = new MusicSequence();
        for (var number = 4; number >= 0; number--)
            sheet.Insert(0, Song(number));
        Assert.Equal("4", sheet.Previous?.path);
        Assert.Null(sheet.Next);
        sheet.UpdateCurrent(Song(3));
        sheet.Insert(0, Song(9));
        sheet.Insert(0, Song(3));
        Assert.Equal((6, 4, "4"), (sheet.Songs.Count, sheet.Index, sheet.Next?.path));
        Assert.False(sheet.Remove(song => song.path == "9"));
        Assert.True(sheet.Remove(song => song.path is "3" or "4"));
        Assert.Equal("2", sheet.Current?.path);
        Assert.True(sheet.Remove(_ => true));
        Assert.Null(sheet.Current);
    }

    [Fact]
    public void Songs_whose_files_are_gone_are_passed()
    {
        TestClient.LogIn();
        Door.Enter(100_001);
        Seating.SitDown();
        foreach (var name in (string[])["third", "second", "first"])
            Music.Sheet.Insert(0, new Song { path = Path.Combine(folder, name), song = name });
        Music.Sheet.UpdateCurrent(Music.Sheet.Songs[0]);
        TestApp.Until(static () => VideoFactory.Inst.IsActive);
        foreach (var next in (string[])["second", "third"])
        {
            RoomMusicLogic.Inst.PlayNext();
            TestApp.Run(1);
            Assert.Equal(next, Music.Current?.song);
        }
    }

    [Fact]
    public void Without_a_dialog_a_song_is_dropped_on_the_window_and_the_back_key_closes_only_what_lies_on_top()
    {
        MusicFolder.Path = folder;
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMusicList);
        Hand.Tap(UIDataMgr.UIMusicList, "btnAddMusic");
        Hand.Tap(UIDataMgr.UIMusicList, "btnFile");
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == LocalizationManager.GetLocalizationToastData("ids_toast_drop_song"));
        Write("Paper kites.wav", 1);
        // Another program has it open too.
        using (File.Open(Path.Combine(folder, "Paper kites.wav"), FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite))
            GivenFiles.Dropped.Invoke(Path.Combine(folder, "Paper kites.wav"));
        Assert.Equal("Paper kites", Assert.Single(Music.Sheet.Songs).song);

        Hand.Tap(UIDataMgr.UIMusicList, "btnEdit");
        Hand.See(UIDataMgr.UIMusicList, "edit");
        EventManager.Invoke(EventEnum.INPUT_ESC);
        Assert.False(WindowMotion.IsShown(Hand.Part(UIDataMgr.UIMusicList, "edit")!));
        TestApp.Run(0.5);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIMusicList));
    }

    [Fact]
    public void Of_a_large_folder_the_end_is_told_once_all_songs_are_found()
    {
        const int many = 120;
        for (var song = 0; song < many; song++)
            File.WriteAllText(Path.Combine(folder, $"{song}.mp3"), "ID3");
        MusicFolder.Path = folder;
        TestClient.LogIn();
        List<int> ends = [];
        EventManager.Inst.OnMusicScanDone += songs => ends.Add(songs.Count);
        RoomMusicLogic.LoadLocalSongs(null);
        TestApp.Until(() => ends.Contains(many));
        Assert.Equal([many], ends);
    }
}

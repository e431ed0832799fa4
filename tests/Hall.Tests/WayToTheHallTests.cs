using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>From the login to the hall and back, against the real server.</summary>
public sealed class WayToTheHallTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static string TextOf(string node) => Scene.Find(node)!.GetComponentsInChildren<Text>().First(text => text.Content.Length > 0).Content;

    static void Tap(UIData window, string node)
    {
        Pointer.Tap(UIManager.Inst.GetUI(window)!.Node.FindBelow(node)!);
        TestApp.Run(0.5);
    }

    [Fact]
    public void A_guest_comes_into_the_hall_sees_what_is_his_and_finds_the_way_out()
    {
        TestClient.LogIn();
        TestApp.Until(() => PlayerData.Inst.gold > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        TestApp.Run(1);
        Assert.Equal(KestroHelper.OptimizeMoney(PlayerData.Inst.gold.ToString()), TextOf("Gold"));
        Assert.Equal(PlayerData.Inst.diamond.ToString(), TextOf("Diamond"));

        Tap(UIDataMgr.UIMain, "Setting");
        Assert.False(UIManager.Inst.GetUI(UIDataMgr.UISetting)!.Node.FindBelow("LogOut")!.ActiveInHierarchy);
        LoginHttpRequest.Inst.LoginOut();
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUIInScene(UIDataMgr.UIMain));
        Assert.False(HallNet.Inst.IsOpen());
        Assert.Equal((SceneStateType.LOGIN, 0), (SceneLoader.Inst.GetSceneName(), PlayerData.Inst.id));

        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Assert.DoesNotContain(client.Entries, entry => entry.Type == LogType.Exception);
    }

    [Fact]
    public void Whoever_is_sent_back_to_the_start_from_a_room_hears_no_music_there()
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza();
        TestApp.Until(static () => Life.Music == SoundDefine.HallBg);
        ChatRoom.UIHelper.EnterChatRoom(100_001);
        TestApp.Until(static () => ChatRoom.RoomLogic.Inst.LogicData.roomLogined.Value);
        HallNet.Inst.BackToLogin("ids_toast_noNetError");
        TestApp.Run(1);
        Assert.DoesNotContain(MusicManager.Inst.Node.GetComponents<SoundSource>(), static sound => sound is { IsPlaying: true, Volume: > 0, Clip.Seconds: > 5 });
    }

    static T Wait<T>(Func<System.Threading.Tasks.Task<T>> ask) => System.Threading.Tasks.Task.Run(ask).GetAwaiter().GetResult();

    /// <summary>As after a power cut: the hall takes him for a computer that finds its network again by itself.</summary>
    [Fact]
    public void Whoever_starts_the_game_after_a_crash_plays_there_though_it_is_open_on_another_computer()
    {
        TestClient.LogIn();
        var (me, device) = (PlayerData.Inst.id, GameData.Inst.m_deviceId);
        client.Server.Play((LocalServer.OnlinePlayers online) => online.Find(me)!.End());
        using var desktop = Wait(() => LocalServer.Tests.TestClient.Guest(client.Server, device));
        desktop.Device = "desktop";
        Wait(() => desktop.EnterHall(client.Server));
        client.Open("first", withStart: true);
        TestApp.Until(static () => PlayerData.Inst.IsLogined);
        Assert.Equal(me, PlayerData.Inst.id);
    }

    [Fact]
    public void Whoever_was_in_a_game_is_asked_back_to_it()
    {
        TestClient.LogIn();
        var isStarted = false;
        EventManager.AddEvent<MatchGameStartResponse>(nameof(Command.MatchGameStart), this, _ => isStarted = true);
        HallNet.Inst.SendMsg(Command.MatchGame, new MatchGameRequest { Idx = PlayerData.Inst.id, gameId = (int)GameID.LUDO, gamePay = 500, playerNum = 2, gameType = GameType.Quick });
        TestApp.Until(() => isStarted);

        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        TestApp.Run(0.5);
        Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => GameNet.Inst.IsOpen());
    }

    [Fact]
    public void A_game_that_has_ended_meanwhile_is_told_and_nobody_is_led_into_it()
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        TestApp.Run(2);
        LdActivityLogic.Inst.ActivityConfig.Value = null;
        TestApp.Run(2);
        UIManager.Inst.ShowBigLoading(10);
        MatchLogic.Inst.GoBackToGame(new MatchInfo { Roomid = 1 });
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UILoading));
        // The way to the race waited for his answer.
        TestApp.Until(static () => LdActivityLogic.Inst.ActivityConfig.Value != null);
        Assert.False(GameNet.Inst.IsOpen());
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    [Fact]
    public void A_guest_of_some_days_is_reminded_once_a_day_when_he_has_seen_it()
    {
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        PlayerPrefs.SetString(PPDefine.NewGuestFirstLoginDate, $"{TimeHelper.Today.AddDays(-4)}");
        PlayerPrefs.SetInt(PPDefine.int_finishLudoGuidePre + me, 1);

        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIFaceBookLogin));
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIFaceBookLogin);
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUIPop);

        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        TestApp.Run(2);
        Assert.False(UIManager.Inst.ExistUIPop);
    }

    [Fact]
    public void Whoever_looks_for_company_after_a_game_and_there_is_no_room_can_open_one()
    {
        TestClient.LogIn();
        TestApp.Until(static () => RoomNet.Inst.Authed);
        client.Server.Play(static (LocalServer.Rooms rooms) =>
        {
            while (rooms.All.FirstOrDefault() is { } room)
                rooms.Close(room.Owner);
        });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndLoss, new GameResults { gameID = GameID.LUDO });
        Hand.Tap(UIDataMgr.UIDominoEndLoss, "btn_rooms");
        Hand.See(UIDataMgr.UIMain, "btnCreate");
        Assert.Equal((MainType.CHAT, HallRoomTab.MINE), (GameHallData.currentMainType, GameHallData.currentRoomTab));
    }

    [Fact]
    public void The_hall_opens_where_a_game_was_entered_and_only_after_that_game()
    {
        const int Messages = 1;
        TestClient.LogIn();
        (RevertManager.Inst.m_changeToSocial, RevertManager.Inst.m_socialTogIndex) = (true, Messages);
        foreach (var tab in (MainType[])[MainType.SOCIAL, MainType.BATTLE])
        {
            SceneLoader.Inst.LoadPlaza();
            TestApp.Run(3);
            Assert.Equal(tab, GameHallData.currentMainType);
            EventManager.Invoke(EventEnum.UIMainTabChange, MainType.BATTLE);
            TestApp.Run(1);
        }
    }
}

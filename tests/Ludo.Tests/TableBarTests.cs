using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The buttons round a board, without a server.</summary>
public class TableBarTests
{
    public TableBarTests()
    {
        TestApp.Start();
        PlayerData.Inst.id = 1;
        SceneLoader.Inst.LoadLudo();
        var game = LDGameManager.Inst;
        game.FirstPersonId = 1;
        (game.GameState, game.RoomInfo.playerNum, game.RoomInfo.MatchType) = (GameState.Playing, 4, MatchType.PUBLIC);
        game.RoomInfo.showRoomId = 58213;
        foreach (var (id, seat) in ((int, int)[])[(1, 0), (2, 2), (3, -1)])
        {
            var player = new LDPlayerInfo(new PlayerShowInfo { sitNum = seat, fPlayerInfo = new FPlayerShowInfo { Idx = id, nikeName = $"player {id}" } });
            if (seat >= 0)
                player.SetMapArea((ChessMapArea)seat, seat);
            game.AddPlayerSitted(id, player);
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UILudo);
        TestApp.Run(0.5);
    }

    static Node Part(string name) => Scene.Find(name)!;

    static string TextOf(string name) => Part(name).GetComponent<Text>()!.Content;

    static void Tap(Node node)
    {
        Pointer.Tap(node);
        TestApp.Run(0.5);
    }

    [Fact]
    public void Each_throw_is_for_the_one_it_was_opened_at()
    {
        bool[] isForAll = [.. Enumerable.Range(0, 2).Select(static _ =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UILDGift, new GiftTarget(default, 2, 2));
            TestApp.Run(0.5);
            var everybody = Part("toggleAll");
            var wasOn = everybody.GetComponent<Toggle>()!.IsOn;
            Tap(everybody);
            Assert.True(everybody.GetComponent<Toggle>()!.IsOn);
            UIManager.Inst.CloseUIForms(UIDataMgr.UILDGift);
            TestApp.Run(0.5);
            return wasOn;
        })];
        Assert.Equal([false, false], isForAll);
    }

    [Fact]
    public void A_throw_at_everybody_costs_less_when_one_of_them_leaves()
    {
        var fourth = new LDPlayerInfo(new PlayerShowInfo { sitNum = 3, fPlayerInfo = new FPlayerShowInfo { Idx = 4, nikeName = "player 4" } });
        fourth.SetMapArea(ChessMapArea.Blue, 3);
        LDGameManager.Inst.AddPlayerSitted(4, fourth);
        LDGiftManager.Inst.InitGiftData(new GameHall.PropResponse { Configs = { new GameHall.PropConfig { Id = 40001, Name = "tomato", currencyPrice = 20 } } });
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDGift, new GiftTarget(default, 2, 2));
        TestApp.Run(0.5);
        Tap(Part("toggleAll"));
        Assert.Equal("40", Price());
        LDGameManager.Inst.OnQuitRoomResponse(new QuitRoomResponse { Idx = 4 });
        Assert.Equal("20", Price());

        static string Price() => UIManager.Inst.GetUI(UIDataMgr.UILDGift)!.Node.GetComponentInChildren<LDGiftItem>()!.Node.FindBelow("txtCost")!.GetComponent<Text>()!.Content;
    }

    [Fact]
    public void Millions_of_diamonds_have_room_beside_the_way_to_more()
    {
        PlayerData.Inst.SetDiamond(98_765_432);
        TestApp.Run(0.1);
        Assert.Equal("98.7M", Part("nodeDiamond").Find("text")!.GetComponent<Text>()!.Content);
    }

    [Fact]
    public void The_bar_tells_of_the_room_and_of_new_messages()
    {
        Assert.Equal(("Table 58213", "1"), (TextOf("txtRoomId"), TextOf("txtSpectatorNum")));
        Tell(3);
        Assert.Equal("3", Part("toggleMsg").FindBelow("badge")!.Find("text")!.GetComponent<Text>()!.Content);
        Tell(0);
        Assert.Null(Scene.Find("badge"));

        static void Tell(int count)
        {
            LDGameManager.Inst.msgCount = count;
            RedDotManager.Inst.NotifyAll();
        }
    }

    [Fact]
    public void Whoever_looks_on_at_a_private_table_reads_its_number_too()
    {
        LDGameManager.Inst.RoomInfo.SetGameMode(LDRoomInfo.PrivateMode);
        EventManager.Inst.PelmarStartSelectColor.Invoke(new GamePlayerColorSelectResponse());
        Assert.Equal("Table 58213", TextOf("txtRoomId"));
    }

    [Fact]
    public void Points_that_are_earned_one_after_another_can_be_read_all_the_time()
    {
        var data = new GameRankData { gameRankMaxNum = 100 };
        data.integralTypes.Add(new Common.IntegralTypeEntity { integralType = (int)LdActivityActionType.Kill, integralNum = 5 });
        LDGameManager.Inst.OnGameRankRes(new FlushGameRankInfoResponse { gameRankData = data });
        Earn();
        TestApp.Run(1.1);
        Earn();
        Assert.Equal((1f, default), (Part("txtValue").GetComponent<Text>()!.Alpha, Part("txtValue").AnchoredPosition));

        static void Earn() => EventManager.Invoke(EventEnum.LdActivityActionCheck, default(System.Numerics.Vector2), LdActivityActionType.Kill);
    }

    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(0, 3, false)]
    [InlineData(2, 1, false)]
    public void Who_finishes_early_can_take_his_prize_and_go(int seat, int place, bool isTold)
    {
        EventManager.Invoke("update_pelmar_win_status", seat, place);
        TestApp.Run(20);
        Assert.Equal(isTold, Scene.Find("earlyTip") != null);
        if (!isTold)
            return;
        Tap(Part("collect"));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin));
    }

    [Fact]
    public void Whoever_taps_his_dice_just_when_he_has_finished_stays_at_the_table()
    {
        FrameContext.Post(static () => EventManager.Invoke("update_pelmar_win_status", 0, 1));
        TestApp.Until(static () => Scene.Find("earlyTip") != null);
        TestApp.Run(0.3);
        TapPlace();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin));
        TestApp.Run(0.4);
        TapPlace();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin));

        static void TapPlace() => Pointer.Tap(Part("collect").LocalToWorld(Part("collect").Rect.Centre));
    }

    [Fact]
    public void Whose_game_is_just_ending_is_offered_nothing_earlier()
    {
        EventManager.Invoke("update_pelmar_win_status", 0, 1);
        EventManager.Invoke("pelmar_game_result", new GameResults { isWin = true });
        TestApp.Run(0.2);
        Assert.Null(Scene.Find("earlyTip"));
    }

    [Fact]
    public void Settings_are_kept_and_told()
    {
        Tap(Part("btnSetting"));
        var isOff = false;
        EventManager.Inst.onChatOff += off => isOff = off;
        Tap(Part("Chat").Find("name")!);
        Assert.True(isOff && PlayerPrefsUtil.GetBoolWithID("gameChatOff", false, ""));
        Tap(UIManager.Inst.GetUI(UIDataMgr.UILDSetting)!.Node.FindBelow("Close")!);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILDSetting));
        Tap(Part("btnSetting"));
        Assert.False(Part("Chat").Find("switch")!.GetComponent<Toggle>()!.IsOn);
    }

    [Fact]
    public void Who_watches_stands_in_a_list()
    {
        Tap(Part("btnSpectator"));
        Assert.Equal("player 3", Scene.FindComponent<SpectatorItem>()!.GetComponentInChildren<PlayerName>()!.Label.Content);
        LDGameManager.Inst.RemovePlayerSitted(3);
        EventManager.Inst.OnUpdateSpectators.Invoke();
        Assert.NotNull(Scene.Find("NoPeople"));
    }

    [Theory]
    [InlineData(0, "vip")]
    [InlineData(5, "royal")]
    public void Of_those_who_watch_one_sees_the_royal_level_or_else_VIP(int royalLevel, string sign)
    {
        LDGameManager.Inst.OnPlayerEnter(new PlayerShowInfo { sitNum = -1, fPlayerInfo = new FPlayerShowInfo { Idx = 5, nikeName = "Alexandra", vipLevel2 = 4, nobleLevel = royalLevel } });
        Tap(Part("btnSpectator"));
        var who = Scene.Current.Root.GetComponentsInChildren<SpectatorItem>().Last().GetComponentInChildren<PlayerName>()!.Node;
        Assert.Equal([sign], ((string[])["vip", "royal"]).Where(name => who.Find(name)!.ActiveSelf));
    }

    [Fact]
    public void The_card_of_the_room_leaves_by_itself()
    {
        GameData.Inst.m_ranks = [3600, 1200];
        EventManager.Inst.PelmarStartSelectColor.Invoke(new GamePlayerColorSelectResponse());
        TestApp.Run(1.5);
        Assert.Equal("3,600", Part("Rank").Find("Num")!.GetComponent<Text>()!.Content);
        TestApp.Run(5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILDRoomInfo));
    }

    [Fact]
    public void The_card_of_the_room_stays_for_whoever_asks_for_it_just_as_it_would_go()
    {
        EventManager.Inst.PelmarStartSelectColor.Invoke(new GamePlayerColorSelectResponse());
        TestApp.Run(5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UILDRoomInfo));
        Tap(Part("btnBet"));
        TestApp.Run(3);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UILDRoomInfo));
        TestApp.Run(2);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILDRoomInfo));
    }
}

using ChatRoom;
using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Somebody else logs in on the same computer, and finds nothing of the one before him.</summary>
public sealed class NextPlayerTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Whoever_plays_next_sees_neither_the_rooms_nor_the_place_nor_the_stakes_of_the_last_player()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        var former = PlayerData.Inst.id;
        GuideManager.Inst.FinishGuide(GuideType.DIC_GAME_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuiz);
        TestApp.Until(static () => PrizeQuizLogic.Inst.LogicData is { GetActivitySettleTime: <= 0, GetActivityStakeTime: > 12 }, 100);
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrizeQuiz, "m_nodeStake")!.Children[3]);
        GamblingLogic.Inst.RequestGamblingRank();
        CRPlazaLogic.Inst.RequestRoomList(RoomTab.Popular, 1, null, null, 0, 0);
        TestApp.Until(static () => GamblingLogic.Inst.RankListModel != null && CRPlazaLogic.Inst.LogicData.GetRooms(RoomTab.Popular) != null);
        Assert.True(PrizeQuizLogic.Inst.LogicData.AutoWagerParamsState);

        LoginHttpRequest.Inst.LoginOut();
        TestApp.Run(0.5);
        GameData.Inst.m_deviceId = "another device";
        TestClient.LogIn();

        Assert.NotEqual(former, PlayerData.Inst.id);
        Assert.False(PrizeQuizLogic.Inst.LogicData.AutoWagerParamsState);
        Assert.Null(GamblingLogic.Inst.RankListModel);
        Assert.Null(CRPlazaLogic.Inst.LogicData.GetRooms(RoomTab.Popular));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Each_player_finds_his_own_page_of_games(bool logsOut)
    {
        TestClient.LogInAfterFirstGame();
        EventManager.Inst.OnBattleEffectChange.Invoke(GameID.BINGO);
        TestApp.Run(1.5);
        var device = GameData.Inst.m_deviceId;
        Assert.Equal(GameID.LUDO, PageOf("another device"));
        Assert.Equal(GameID.BINGO, PageOf(device));

        GameID PageOf(string device)
        {
            ChangeOver(device, logsOut);
            TestClient.Settle();
            return SceneLoader.GetPlazaName();
        }
    }

    /// <summary>He had to tap something before his game tried again.</summary>
    [Fact]
    public void Whoever_signs_in_from_the_hall_comes_in_also_when_the_first_attempt_fails()
    {
        TestClient.LogIn();
        TestClient.Settle();
        var errors = 0;
        EventManager.Inst.OnSwitchAccount += static () => GameDefine.HallIpPort = "ws://127.0.0.1:1";
        EventManager.Inst.HallNetConnectError += () =>
        {
            errors++;
            GameDefine.HallIpPort = DeploymentSettings.Current.HallSocket;
        };
        ChangeOver("another device", logsOut: false);
        Assert.Equal(1, errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_is_offered_the_packs_of_the_last_player(bool logsOut)
    {
        TestClient.LogInAfterFirstGame();
        client.Server.Play(static (Database database) => database.Execute($"UPDATE players SET games = 1"));
        TestApp.Until(static () => StoreLogic.Inst.LinkPacks.Value is { Count: > 0 }, meanwhile: static () => StoreLogic.Inst.RequestHallLinkGiftPacks(0, true));
        ChangeOver("another device", logsOut);
        TestClient.Settle();
        Assert.DoesNotContain(StoreActivityPackCollectionLogic.Inst.Packs, static pack => pack is AccountLinkGiftPackModel);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_stands_in_a_ranking_where_the_last_player_stood(bool logsOut)
    {
        TestClient.LogIn();
        TestClient.Settle();
        var before = Ranking();
        ChangeOver("another device", logsOut);
        TestClient.Settle();
        Assert.NotSame(before, Ranking());

        static object Ranking()
        {
            object? answer = null;
            Game.GameHallMgr.Inst!.GameRankMgr.GetData(Game.Proto.GameProto.GET_UI_DATA_GLOBAL, 600, told => answer = told);
            TestApp.Until(() => answer != null);
            return answer!;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_comes_for_the_first_time_is_not_back(bool logsOut)
    {
        TestClient.LogIn();
        TestApp.Until(static () => RoomNet.Inst.Authed);
        var told = 0;
        EventManager.Inst.LineIsBack += () => told++;
        ChangeOver("another device", logsOut);
        TestApp.Until(static () => RoomNet.Inst.Authed);
        TestClient.Settle();
        Assert.Equal(0, told);
    }

    /// <param name="logsOut">He goes back to the start screen; else he signs in from the hall of the one before him.</param>
    static void ChangeOver(string device, bool logsOut)
    {
        var former = PlayerData.Inst.id;
        GameData.Inst.m_deviceId = device;
        if (logsOut)
        {
            LoginHttpRequest.Inst.LoginOut();
            TestApp.Run(0.5);
            TestClient.LogIn();
        }
        else
        {
            // The line isn't back by itself before he is another one.
            LoginHttpRequest.Inst.StartGuestLogin();
            TestApp.Until(() => PlayerData.Inst.id != former, TestApp.Standstill);
            // One that breaks off again comes back with the next beat, which takes time.
            TestApp.Until(static () => PlayerData.Inst.IsLogined);
        }
    }

    [Fact]
    public void Nobody_is_offered_a_card_for_the_undos_of_the_last_player_or_sees_whom_he_travels_with()
    {
        TestClient.LogIn();
        VornaTravelLogic.Inst.GetTravelFunRankModels();
        TestApp.Until(static () => VornaTravelLogic.Inst.LogicData.rank3Model.Value != null);
        UndoCardPurchaseLogic.Inst.SetLudoUndoNum(UndoCardPurchaseLogic.FirstUndoPopNum, 2, ChessGame.RoomType.Normal, 500, 0);
        Assert.True(UndoCardPurchaseLogic.Inst.PreCheckPop());
        LoginHttpRequest.Inst.LoginOut();
        TestApp.Run(0.5);
        GameData.Inst.m_deviceId = "another device";
        TestClient.LogIn();
        Assert.False(UndoCardPurchaseLogic.Inst.PreCheckPop());
        Assert.Null(VornaTravelLogic.Inst.LogicData.rank3Model.Value);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_the_last_player_decided_while_the_hall_was_away_is_not_done_for_the_next_one(bool logsOut)
    {
        TestClient.LogIn();
        TestClient.Settle();
        HallNet.Inst.WebSocket.DisConnect();
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Leave, new VipRoomRequestData { roomid = 1 }, false);
        var answers = 0;
        EventManager.AddEvent<VipRoomResponse>(nameof(Command.VipRoom), this, answer => answers += answer.Op == VipRoomOperation.Leave ? 1 : 0);
        ChangeOver("another device", logsOut);
        TestClient.Settle();
        Assert.Equal(0, answers);
    }
}

using System.Runtime.CompilerServices;
using ChessGame;
using Game;
using Game.Proto;
using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.Tests;

public sealed class RankingTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Whoever_wins_a_fast_game_stands_higher_in_the_world_in_his_league_and_in_the_challenge_of_the_season()
    {
        TestClient.LogIn();
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1_000));
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        var me = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Event, Amount.Coins(1_000_000)));
        Win(100);
        var before = Places();

        var opponent = client.Server.Play((ComputerPlayers computers) => computers.All().First());
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Vip, 1_000_000, [new(me, "Ann", "", 1, false), opponent])))!;
        // He never throws the six that lets a piece out, and where nothing is captured nobody wins before he has left.
        client.Server.Play((LudoTables _) => table.ForceDice(opponent.Id, 1, 2));
        client.Server.Play((OnlinePlayers online) => online.Send(me, new VipRoomStartResponse
        {
            Idx = me,
            Roomid = table.RoomId,
            Token = table.TicketOf(me),
            gameId = (int)GameID.LUDO,
            Host = client.Server.Settings.GameSocket,
            isPrivate = LDRoomInfo.VipMode,
            gameType = GameType.Quick,
        }));
        // The table begins after ten seconds, also without him.
        TestApp.Until(static () => GameNet.Inst.IsOpen(), TestApp.Standstill);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);
        // Whoever wins because the other one leaves must have played himself; a whole game the other one could win.
        var (begun, throws) = (client.Server.Play((ServerClock clock) => clock.Elapsed), 0);
        EventManager.AddEvent<ChessGame.GameOperateResponse>(EventEnum.PelmarOperatorRes, this, done => throws += done is { Operate: ChessGame.GameOperate.Throw, Idx: var who } && who == me ? 1 : 0);
        TestApp.Until(() => throws >= 10 && client.Server.Play((ServerClock clock) => clock.Elapsed) > begun + Pace.ShortestGame, TestApp.GameSpeed, Person.TapWhatIsOffered);
        client.Server.Play((LudoTables _) => table.Leave(opponent.Id));
        Assert.True(table.IsOver);
        Assert.All(Places().Zip(before), static place => Assert.InRange(place.First, 1, place.Second - 1));
    }

    [Fact]
    public void Everybody_begins_anew_in_the_next_week_and_the_best_of_the_last_one_stand_on_the_podium()
    {
        TestClient.LogIn();
        Win(3_000_000);
        Assert.Equal((PlayerData.Inst.id, 3_000_000), FirstOf(GameProto.GET_UI_DATA_GLOBAL));
        Assert.NotEqual(PlayerData.Inst.id, FirstOf(GameProto.GET_UI_DATA_ZUZIRAZE).Player);
        var rose = client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Throws)[0]);
        client.Server.Play((Happenings happenings) => happenings.Tell(new ThrewAtTable(PlayerData.Inst.id, rose, [1, 2, 3], 2_000_000)));
        Assert.Equal((PlayerData.Inst.id, 2_000_000), FirstOf(GameProto.GET_UI_DATA_ZUZIRAZE));
        UISetRankItem.Open(ShareType.Amusement);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIShareTools, "m_txtRank") == "No. 1");

        client.Server.Advance(TimeSpan.FromDays(7));
        var next = (ITuple)Ask(GameProto.GET_UI_DATA_GLOBAL);
        Assert.DoesNotContain((List<RankItem>)next[3]!, item => item.Player.Idx == PlayerData.Inst.id);
        Assert.Equal(PlayerData.Inst.id, ((List<GameHall.PlayerShowInfo>)next[2]!)[0].Idx);
    }

    [Fact]
    public void Whoever_gets_a_prize_of_the_world_ranking_reads_what_it_is_for()
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Win(3_000_000);
        client.Server.Advance(TimeSpan.FromDays(7));
        HallNet.Inst.OnGlobalSettleRetsRequest();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGet));
        Assert.Equal("World ranking\nYou finished first", Hand.Text(UIDataMgr.UIGet, "Slot"));
    }

    [Fact]
    public void The_hall_tells_the_place_that_the_league_shows_and_the_shared_card_has_its_cup()
    {
        TestClient.LogIn();
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1_000));
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        HallNet.Inst.SendFlushCurrency();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMain, "league/label/text"));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMain, "league/label/text") == "No. 30");
        TestApp.Run(3);
        // As when others win more or less: no coins of his own change, and nobody tells him.
        var week = client.Server.Play((Winnings winnings) => winnings.Week);
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO winnings VALUES ({PlayerData.Inst.id}, {week}, 0, 100000000, 0)"));
        HallNet.Inst.RequestSegRank();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMain, "league/label/text") == "No. 1");

        PlayerData.Inst.SetLeague(3, 0);
        UISetRankItem.Open(ShareType.League);
        Hand.See(UIDataMgr.UIShareTools, "cup");
        Assert.EndsWith("cup-3", Hand.Part(UIDataMgr.UIShareTools, "cup")!.GetComponent<Image>()!.Sprite!.Name);
    }

    [Fact]
    public void A_league_that_is_not_open_yet_for_a_player_has_no_empty_clock()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILeague);
        Hand.See(UIDataMgr.UILeague, "starttip");
        Assert.False(Hand.Shows(UIDataMgr.UILeague, "cutTime"));
    }

    [Fact]
    public void No_prize_of_the_league_is_lit_up_for_whoever_has_won_no_coins_yet()
    {
        TestClient.LogIn();
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1_000));
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        static string[] Lit()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UILeague);
            TestClient.Settle();
            Hand.Tap(UIDataMgr.UILeague, "prizes");
            TestClient.Settle();
            Hand.Draw("prizes");
            var rows = Hand.Part(UIDataMgr.UILeagueRule, "List")!.Children.Where(static row => row.ActiveSelf).ToArray();
            Assert.Equal(5, rows.Length);
            string[] lit = [.. rows.Where(static row => row.GetComponent<Image>()!.Style == "row self").Select(static row => row.FindBelow("dimnum")!.GetComponent<Text>()!.Content)];
            UIManager.Inst.CloseUIForms(UIDataMgr.UILeagueRule);
            UIManager.Inst.CloseUIForms(UIDataMgr.UILeague);
            return lit;
        }

        Assert.Empty(Lit());
        Win(3_000_000);
        Assert.Equal(["6,000"], Lit());
    }

    [Fact]
    public void The_hall_tells_of_a_ranking_that_has_begun_and_not_of_one_whose_result_is_shown()
    {
        const string bubble = "global/bubble";
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        // The hall tells it by itself, before or after the answer that brings the bubble.
        var ranks = Game.GameHallMgr.Inst!.GameRankMgr;
        TestApp.Until(() => ranks.SupernovaSettleTime > 0);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMain, bubble));
        Assert.InRange(TimeHelper.ServerSeconds, ranks.SupernovaSettleTime, ranks.SupernovaShowTime);
        Assert.Equal("A new challenge!", Hand.Text(UIDataMgr.UIMain, $"{bubble}/text"));

        client.Server.Advance(TimeSpan.FromDays(7));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMain, $"{bubble}/text") == "The super stars are back!");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIMain, bubble));
        HallNet.Inst.SendTimeSync();
        TestApp.Until(() => TimeHelper.ServerSeconds > ranks.ActivitySettleTime);
        ranks.ShowTip();
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UIMain, bubble));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void That_a_ranking_has_begun_is_told_until_he_has_had_time_to_read_it(bool isElsewhere)
    {
        const string bubble = "global/bubble";
        var window = isElsewhere ? UIDataMgr.UIMedalRank : UIDataMgr.UILanguage;
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMain, bubble));
        UIManager.Inst.ShowUIForms(window);
        TestApp.Run(12);
        UIManager.Inst.CloseUIForms(window);
        TestApp.Run(1);
        Assert.True(Hand.Shows(UIDataMgr.UIMain, bubble));
        TestApp.Run(12);
        Assert.False(Hand.Shows(UIDataMgr.UIMain, bubble));
    }

    [Fact]
    public void A_tap_on_the_hint_of_a_new_ranking_takes_it_away_for_good()
    {
        const string bubble = "global/bubble";
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        Hand.Tap(UIDataMgr.UIMain, bubble);
        TestApp.Run(WindowMotion.LeaveTime);
        Assert.False(Hand.Shows(UIDataMgr.UIMain, bubble));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRankEnterNew));
        Game.GameHallMgr.Inst!.GameRankMgr.ShowTip();
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UIMain, bubble));
    }

    [Fact]
    public void Whoever_was_led_to_the_super_stars_is_shown_once_where_he_finds_them()
    {
        static bool IsPointedAt() => Hand.Part(UIDataMgr.UIRankEnterNew, "finger")?.Children.Count > 0;
        TestClient.LogIn();
        client.Server.Advance(TimeSpan.FromDays(7));
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        TestClient.Settle();
        EventManager.Inst.OnUserGuideSupernovaRank.Invoke();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIH5InfoPopUp));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIH5InfoPopUp);
        Hand.Tap(UIDataMgr.UIRankSupernova, "Close");
        Hand.Tap(UIDataMgr.UIMain, "global");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIH5RulePopUp);
        TestApp.Until(IsPointedAt);
        Hand.Tap(UIDataMgr.UIRankEnterNew, "RankEnterItme");
        Hand.Tap(UIDataMgr.UIRankSupernova, "Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIRankSupernova));
        Assert.False(IsPointedAt());
    }

    /// <summary>Both have the same page.</summary>
    [Fact]
    public void A_ranking_that_comes_late_does_not_take_the_place_of_the_one_that_he_reads()
    {
        TestClient.LogIn();
        TestClient.Settle();
        var ranks = Game.GameHallMgr.Inst!.GameRankMgr;
        ranks.EnterSubRankPanel((int)Game.Hall.RankBoard.JoyMaker);
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UIRankGlobalJoy, "Close");
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Hall}"));
        ranks.EnterSubRankPanel((int)Game.Hall.RankBoard.Global);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRankGlobalJoy);
        ranks.EnterSubRankPanel((int)Game.Hall.RankBoard.JoyMaker);
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Hall}"));
        TestClient.Settle();
        Assert.Equal(LocalizationManager.GetLocalizationData("zuziraze"), Hand.Text(UIDataMgr.UIRankGlobalJoy, "title"));
    }

    [Fact]
    public void A_legend_shares_the_place_that_the_ranking_of_stars_tells()
    {
        TestClient.LogIn();
        client.Server.Play((LeagueBook book) => book.Set(PlayerData.Inst.id, Crowd.Leagues, 1_000_000));
        Assert.Equal(PlayerData.Inst.id, ((List<RankItem>)Ask(GameProto.GET_UI_DATA_LEAGUESTAR))[0].Player.Idx);
        UISetRankItem.Open(ShareType.LeagueStar);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIShareTools, "m_txtRank") == "No. 1");
    }

    [Fact]
    public void Whoever_asks_again_before_the_answer_is_there_gets_it_all_the_same()
    {
        TestClient.LogIn();
        TestClient.Settle();
        GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_UI_DATA_ACTIVITY_INFO, null, null, check: false);
        Assert.IsType<ActivitySeasonInfoModel>(Ask(GameProto.GET_UI_DATA_ACTIVITY_INFO));
    }

    /// <summary>In the world, in the league and in the challenge.</summary>
    static int[] Places()
    {
        HallNet.Inst.RequestSegRank();
        HallNet.Inst.SendFlushCurrency();
        var challenge = (ActivitySeasonRankInfoModel)Ask(GameProto.GET_UI_DATA_ACTIVITY_PLAYER_INFO);
        TestClient.Settle();
        return [PlayerData.Inst.m_globalRank, PlayerData.Inst.leagueRank, challenge.rankNo];
    }

    void Win(int prize) => client.Server.Play((Happenings happenings) =>
        happenings.Tell(new GameEnded(PlayerData.Inst.id, new TableRequest(RoomType.Quick, TableMode.Public, 100, []), 1, true, prize)));

    /// <summary>While the line to the hall is still being opened, the web services answer already.</summary>
    [Fact]
    public void What_is_asked_while_the_hall_comes_back_is_answered()
    {
        TestClient.LogIn();
        TestClient.Settle();
        Intel.Refresh(NetworkReachability.None);
        TestApp.Run(0.2);
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.GetActivitySeasonInfo));
        var isBack = false;
        EventManager.AddEvent<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, this, _ => isBack = true);
        Intel.Refresh(NetworkReachability.LocalArea);
        object? answer = null;
        GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_UI_DATA_ACTIVITY_INFO, null, (_, value) => answer = value, check: false);
        TestApp.Until(() => isBack);
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.GetActivitySeasonInfo));
        TestApp.Until(() => answer != null);
    }

    static (int Player, long Coins) FirstOf(GameProto.Entry entry)
    {
        var first = ((List<RankItem>)((ITuple)Ask(entry))[3]!)[0];
        Assert.Equal(1, first.Rank);
        return (first.Player.Idx, first.winMoneyNew);
    }

    static object Ask(GameProto.Entry entry)
    {
        object? answer = null;
        GameProtoUtilsMgr.Inst.RequestData(entry, null, (_, value) => answer = value, check: false);
        TestApp.Until(() => answer != null);
        return answer!;
    }
}

using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

/// <summary>From the card in the hall to the table and back, by taps, against the real local server.</summary>
public sealed class MatchingTests : IDisposable
{
    readonly TestClient client = new();

    public MatchingTests()
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        TestApp.Until(() => PlayerData.Inst.gold > 0);
    }

    public void Dispose() => client.Dispose();

    static bool IsShown(UIData window) => UIManager.Inst.ExistUI(window);

    /// <summary>A node of a window that is open, by the end of its path.</summary>
    static Node Part(string name) => UIManager.UIRoot.All().First(node => node.ActiveInHierarchy && node.Path.EndsWith("/" + name));

    static void Tap(string name)
    {
        Pointer.Tap(Part(name));
        TestApp.Run(0.3);
    }

    static void OpenChoice()
    {
        Pointer.Tap(Scene.FindComponent<MainUIPelmarItem>()!.Node.FindBelow("m_2and4")!);
        TestApp.Run(0.3);
        Assert.True(IsShown(UIDataMgr.UISelectLudoPublic));
        TestApp.Run(0.5);
    }

    [Fact]
    public void The_rules_share_their_row_also_after_a_look_at_the_teams()
    {
        Tap("m_team");
        Hand.Tap(UIDataMgr.UIH5RulePopUp, "Close");
        TestApp.Run(0.5);
        var forTeams = Part("toggleQuick").Size.X;
        Tap("UISelectLudoPublic/Panel/Close");
        OpenChoice();
        Assert.Equal(Part("toggleQuick").Size.X, Part("toggleGank").Size.X);
        Assert.True(Part("toggleQuick").Size.X < forTeams);
    }

    /// <summary>The way into the next search lies where he has just ended this one.</summary>
    [Fact]
    public void Whoever_taps_twice_to_end_his_search_begins_no_other()
    {
        OpenChoice();
        Tap("node_button/Start");
        TestApp.Run(0.3);
        var close = Part("Table/Close");
        var place = close.LocalToWorld(close.Rect.Centre);
        Pointer.Tap(close);
        TestApp.Until(() => !IsShown(UIDataMgr.UIMatching) && Pointer.Under(place)[0].Path.Contains("node_button/Start"));
        TestApp.Run(0.4);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.False(IsShown(UIDataMgr.UIMatching));
    }

    [Theory]
    [InlineData("player2", "toggleClassic", 2, GameType.Normal)]
    [InlineData("player4", "toggleQuick", 4, GameType.Quick)]
    public void Play_finds_players_and_leads_to_the_table(string players, string rules, int count, GameType type)
    {
        OpenChoice();
        Tap(players);
        Tap(rules);
        Tap("Start");
        Assert.True(IsShown(UIDataMgr.UIMatching));
        TestApp.Until(() => GameNet.Inst.IsOpen());
        var room = LDGameManager.Inst.RoomInfo;
        Assert.Equal((count, (int)type, MatchType.PUBLIC), (room.playerNum, (int)room.roomType, room.MatchType));
        Assert.True(room.roomId > 0);
    }

    /// <summary>Nobody is told that of the others there.</summary>
    [Fact]
    public void Whoever_waits_for_others_does_not_stand_there_as_the_only_one_with_a_league()
    {
        client.Server.Play(static (Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1_000));
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(static () => PlayerData.Inst.level >= 4 && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        OpenChoice();
        Tap("Start");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMatching, "proName/name") == PlayerData.Inst.name);
        Assert.False(Hand.Shows(UIDataMgr.UIMatching, "proName/league"));
    }

    [Fact]
    public void Cancelling_leads_back_to_the_choice_and_another_try_works_but_a_second_tap_on_play_cancels_nothing()
    {
        OpenChoice();
        for (var turn = 0; turn < 2; turn++)
        {
            var start = Part("Start");
            Pointer.Tap(start);
            TestApp.Run(0.1);
            Pointer.Tap(start);
            TestApp.Run(0.5);
            Assert.True(IsShown(UIDataMgr.UIMatching));
            Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMatching)!.Node.FindBelow("Close")!);
            TestApp.Until(() => !IsShown(UIDataMgr.UIMatching));
            Assert.True(IsShown(UIDataMgr.UISelectLudoPublic));
        }
    }

    [Fact]
    public void Too_few_coins_are_told_before_anything_is_sent()
    {
        OpenChoice();
        TestApp.Until(static () => StoreLogic.Inst.QuickBuyItem != null);
        PlayerData.Inst.SetGold(5);
        Tap("Start");
        Assert.False(IsShown(UIDataMgr.UIMatching));
        Assert.True(IsShown(UIDataMgr.UIQuickBuy));
    }

    [Fact]
    public void A_lost_line_is_told_and_ends_the_search()
    {
        OpenChoice();
        Tap("Start");
        client.StopServer();
        TestApp.Until(() => IsShown(UIDataMgr.UILoading));
        client.StartServer();
        TestApp.Until(() => IsShown(UIDataMgr.UIMsgBox));
        Assert.False(IsShown(UIDataMgr.UILoading));
        AnswerNote();
        TestApp.Until(() => !IsShown(UIDataMgr.UIMatching));
        Assert.True(IsShown(UIDataMgr.UISelectLudoPublic));
    }

    /// <summary>The answer to the login told him that his search was lost with the old line.</summary>
    [Fact]
    public void Whoever_begins_to_search_as_soon_as_the_line_is_back_comes_to_his_table()
    {
        OpenChoice();
        client.LoseLine();
        TestApp.Until(HallNet.Inst.IsOpen);
        HallNet.Inst.PauseMsgCenter();
        Pointer.Tap(Part("Start"));
        Assert.True(IsShown(UIDataMgr.UIMatching));
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(static () => GameNet.Inst.IsOpen() || IsShown(UIDataMgr.UIMsgBox));
        Assert.False(IsShown(UIDataMgr.UIMsgBox));
    }

    /// <summary>He has tapped twice to leave the search before, and the second answer comes only now.</summary>
    [Fact]
    public void Whoever_searches_anew_before_all_is_said_about_his_last_search_comes_to_his_table()
    {
        OpenChoice();
        MatchLogic.Inst.SendCancelMatch();
        Pointer.Tap(Part("Start"));
        Assert.True(IsShown(UIDataMgr.UIMatching));
        TestApp.Until(static () => GameNet.Inst.IsOpen());
    }

    [Fact]
    public void A_server_that_stays_away_ends_the_search_too()
    {
        OpenChoice();
        Tap("Start");
        client.StopServer();
        TestApp.Until(() => IsShown(UIDataMgr.UILoading));
        TestApp.Run(21);
        AnswerNote();
        TestApp.Until(() => !IsShown(UIDataMgr.UIMatching));
        Assert.True(IsShown(UIDataMgr.UISelectLudoPublic));
    }

    [Fact]
    public void Seats_follow_the_players_who_come_and_go()
    {
        OpenChoice();
        Tap("player4");
        Tap("Start");
        HallNet.Inst.PauseMsgCenter(); // nobody comes but those whom the test seats
        Seat("Ann", "Ben", "Cleo");
        Assert.Equal(["Ann", "Ben", "Cleo"], Names());
        Assert.False(CanCancel());
        Seat("Ben", "Cleo");
        Assert.Equal(["Ben", "Cleo", LocalizationManager.GetLocalizationData("match")], Names());
        Assert.True(CanCancel());

        // Full again, but the game does not begin.
        Seat("Ann", "Ben", "Cleo");
        TestApp.Run(10.1);
        Assert.True(CanCancel());

        static void Seat(params string[] others)
        {
            var players = new MatchGameInfoResponse { Idx = PlayerData.Inst.id };
            players.Players.Add(new PlayerShowInfo { Idx = PlayerData.Inst.id });
            players.Players.AddRange(others.Select(name => new PlayerShowInfo { Idx = name[0], nikeName = name }));
            EventManager.Invoke(Command.MatchGameInfo.ToString(), players);
        }

        static IEnumerable<string> Names() => Enumerable.Range(1, 3).Select(seat => Part($"Player4/{seat}/proName").GetComponent<PlayerName>()!.Label.Content);

        static bool CanCancel() => WindowMotion.IsShown(UIManager.Inst.GetUI(UIDataMgr.UIMatching)!.Node.FindBelow("Close")!);
    }

    [Fact]
    public void Whose_only_opponent_has_gone_sees_that_another_one_is_looked_for()
    {
        OpenChoice();
        Tap("player2");
        Tap("Start");
        HallNet.Inst.PauseMsgCenter();
        var players = new MatchGameInfoResponse { Idx = PlayerData.Inst.id };
        players.Players.AddRange([new PlayerShowInfo { Idx = PlayerData.Inst.id }, new PlayerShowInfo { Idx = 7, nikeName = "Ann" }]);
        EventManager.Invoke(nameof(Command.MatchGameInfo), players);
        Assert.Equal("Ann", Other());
        players.Players.RemoveAt(1);
        EventManager.Invoke(nameof(Command.MatchGameInfo), players);
        Assert.Equal(LocalizationManager.GetLocalizationData("match"), Other());

        static string Other() => Part("Player2/1/proName").GetComponent<PlayerName>()!.Label.Content;
    }

    [Fact]
    public void Whoever_wants_another_game_while_the_hall_is_away_reads_why_none_begins_and_soon_another_try_works()
    {
        var room = LDGameManager.Inst.RoomInfo;
        room.SetGameMode(0);
        (room.cost, room.playerNum) = (100, 2);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndWin, new GameResults { gameID = GameID.LUDO, isWin = true });
        client.StopServer();
        TestApp.Until(static () => !HallNet.Inst.IsOpen());
        Hand.Tap(UIDataMgr.UIDominoEndWin, "btn_again");
        Assert.True(IsShown(UIDataMgr.UIDominoEndWin));
        client.StartServer();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UIDominoEndWin, "btn_again");
        TestApp.Until(static () => GameNet.Inst.IsOpen());
    }

    [Fact]
    public void Without_the_hall_nobody_is_searched_for_and_soon_another_try_works()
    {
        OpenChoice();
        client.StopServer();
        TestApp.Until(() => !HallNet.Inst.IsOpen());
        Tap("Start");
        Assert.False(IsShown(UIDataMgr.UIMatching));
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, 7, -1);
        Assert.False(IsShown(UIDataMgr.UILoading));
        var words = LocalizationManager.GetLocalizationToastData("ids_toast_noNetError");
        Assert.Contains(Scene.Current.Root.All(), node => node.ActiveInHierarchy && node.GetComponent<Text>()?.Content == words);

        var coins = PlayerData.Inst.gold;
        var isBack = false;
        EventManager.AddEvent<LoginResponse>(EventEnum.HallLoginSuccess, this, _ => isBack = true);
        client.StartServer();
        TestApp.Until(() => isBack);
        Tap("Start");
        TestApp.Until(() => GameNet.Inst.IsOpen());
        TestApp.Until(() => PlayerData.Inst.gold < coins);
    }

    [Theory]
    [InlineData(ErrorCode.AccountBeFrozen, "ids_toast_account_frozen")]
    [InlineData(ErrorCode.MatchGameFaildWronginfo, "ids_toast_matchFail")]
    public void A_refusal_is_explained_and_leads_back(ErrorCode code, string text)
    {
        OpenChoice();
        Tap("Start");
        UIDataMgr.UIMatching.Tell(MatchOP.MATCHFAIL, code, null);
        Assert.Equal(LocalizationManager.GetLocalizationToastData(text), Part("txt_content").GetComponent<Text>()!.Content);
        AnswerNote();
        TestApp.Until(() => !IsShown(UIDataMgr.UIMatching));
    }

    [Fact]
    public void A_punishment_says_how_long_it_lasts()
    {
        OpenChoice();
        Tap("Start");
        UIDataMgr.UIMatching.Tell(MatchOP.MATCHFAIL, ErrorCode.QuitGamePunish, null);
        Assert.False(IsShown(UIDataMgr.UIMsgBox));
        EventManager.Inst.GamePunishedRes.Invoke(TimeHelper.ServerSeconds + 90);
        Assert.Matches("01:(30|29)", Part("txt_content").GetComponent<Text>()!.Content);
        AnswerNote();
        TestApp.Until(() => !IsShown(UIDataMgr.UIMatching));
    }

    [Fact]
    public void A_private_table_shows_its_number_and_ends_with_its_host()
    {
        Pointer.Tap(Scene.FindComponent<MainUIPelmarItem>()!.Node.FindBelow("m_private")!);
        TestApp.Run(0.5);
        Tap("Private");
        TestApp.Until(() => IsShown(UIDataMgr.UIPrivateMatching));
        Tap("Info/Image");
        Assert.Equal($"{PlayerData.Inst.m_prettyID}", Clipboard.Text);
        Assert.False(Part("Panel/Table/Start").GetComponent<Button>()!.Interactable);

        Tap("Room/1/free");
        TestApp.Until(() => IsShown(UIDataMgr.UIFriendList));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIFriendList);
        TestApp.Run(0.5);

        PlayerShowInfo[] players = [new() { Idx = PlayerData.Inst.id, prettyId = PlayerData.Inst.m_prettyID }, new() { Idx = 5 }];
        var together = new MatchGameInfoResponse { isPrivate = 1 };
        together.Players.AddRange(players);
        EventManager.Invoke(nameof(Command.MatchGameInfo), together);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIPrivateMatching)!.Node.FindBelow("Close")!);
        TestApp.Run(0.5);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UISelect)!.Node.FindBelow("Cancel")!);
        TestApp.Run(0.5);
        Assert.True(IsShown(UIDataMgr.UIPrivateMatching));

        together.Players.RemoveAt(1);
        EventManager.Invoke(nameof(Command.MatchGameInfo), together);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIPrivateMatching)!.Node.FindBelow("Close")!);
        TestApp.Until(() => !IsShown(UIDataMgr.UIPrivateMatching));
        Assert.True(IsShown(UIDataMgr.UISelectLudoPublic));
    }

    /// <summary>He has no room of his own yet, and his card leads to one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_waits_for_his_friends_stays_with_them_when_he_looks_at_his_own_card(bool inTeam)
    {
        UIData page = inTeam ? UIDataMgr.UITeamReady : UIDataMgr.UIPrivateMatching;
        if (inTeam)
            MatchLogic.Inst.CreateTeam(100, GameType.Quick, false);
        else
            MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Quick, 1, 1));
        TestApp.Until(() => IsShown(page));
        Hand.Tap(() => UIManager.Inst.GetUI(page)!.Node.GetComponentsInChildren<HeadInfo>().First(static head => head.PlayerId == PlayerData.Inst.id).Node);
        Hand.Tap(UIDataMgr.UIPlayerInfoPagePopUp, "btnCreateRoom");
        TestApp.Run(0.5);
        Assert.True(IsShown(page));
    }

    /// <summary>Walls belong to a room, which he doesn't have, and friends help with chests: both lead into the hall.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_waits_for_his_friends_comes_back_to_them_from_the_shop_and_what_lies_behind_it(bool toChests)
    {
        var (page, way) = toChests ? (UIDataMgr.UISkinBoxNew, "friends") : (UIDataMgr.UIThemeStore, "m_crbg");
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Quick, 1, 1));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        UIManager.Inst.ShowUIForms(page);
        Hand.Tap(page, way);
        TestApp.Run(0.5);
        Hand.Draw("refused");
        Assert.False(IsShown(UIDataMgr.UIMain));
        Assert.True(IsShown(page));
        Keys.Press("Escape");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
    }

    [Fact]
    public void Whoever_loses_his_team_with_the_line_is_not_held_back_from_the_hall()
    {
        MatchLogic.Inst.CreateTeam(100, GameType.Quick, false);
        TestApp.Until(static () => IsShown(UIDataMgr.UITeamReady));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        client.LoseLine();
        TestApp.Until(static () => GameData.Inst.Team == null);
        Hand.Tap(UIDataMgr.UISkinBoxNew, "friends");
        TestApp.Until(static () => IsShown(UIDataMgr.UIMain));
    }

    [Theory]
    [InlineData(InviteGameType.private_ludo)]
    [InlineData(InviteGameType.team_ludo)]
    public void The_friend_with_whom_he_wants_to_play_is_not_forgotten_in_the_shop(InviteGameType game)
    {
        const int friend = 7;
        ChatMsgManager.Inst.JumpGame(game, friend);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Until(static () => IsShown(UIDataMgr.UISelectLudoPublic));
        Assert.Equal(friend, ChatMsgManager.Inst.m_inviteId);
    }

    /// <summary>A quick team is one with a stranger, for a stake, and its button was the one that stands out.</summary>
    [Fact]
    public void Whoever_wants_to_team_up_with_a_friend_can_only_do_so_with_him()
    {
        ChatMsgManager.Inst.JumpGame(InviteGameType.team_ludo, 7);
        Hand.See(UIDataMgr.UISelectLudoPublic, "node_button/Create");
        Assert.False(Hand.Shows(UIDataMgr.UISelectLudoPublic, "node_button/Quick"));
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelectLudoPublic);
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_TEAM, -1);
        Hand.See(UIDataMgr.UISelectLudoPublic, "node_button/Quick");
    }

    [Fact]
    public void Whoever_is_refused_a_table_asks_nobody_to_the_next_one()
    {
        ChatMsgManager.Inst.JumpGame(InviteGameType.private_ludo, 7);
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Vip, 100, [new(PlayerData.Inst.id, "Ann", "", 1, false), .. client.Server.Play((ComputerPlayers computers) => computers.All().Take(1))])));
        Tap("Private");
        TestClient.Settle();
        Assert.False(IsShown(UIDataMgr.UIPrivateMatching));
        // He is asked whether he goes back to his game.
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_exit");
        Tap("UISelectLudoPublic/Panel/Close");
        TestApp.Run(0.5);
        Assert.Equal(0, ChatMsgManager.Inst.m_inviteId);
    }

    [Fact]
    public void A_private_game_that_can_not_begin_leads_back_to_its_table()
    {
        Pointer.Tap(Scene.FindComponent<MainUIPelmarItem>()!.Node.FindBelow("m_private")!);
        TestApp.Run(0.5);
        Tap("Private");
        TestApp.Until(() => IsShown(UIDataMgr.UIPrivateMatching));
        SceneLoader.Inst.LoadLudo(MatchLogic.Inst.OnPrivateGameStartRequest);
        TestApp.Until(() => !IsShown(UIDataMgr.UIPrivateMatching));
        TestApp.Until(() => IsShown(UIDataMgr.UIPrivateMatching));
        Assert.False(SceneLoader.Inst.IsInCurrentScene(SceneStateType.LUDO));
    }

    [Fact]
    public void A_number_without_a_table_is_told_and_can_be_typed_again()
    {
        Pointer.Tap(Scene.FindComponent<MainUIPelmarItem>()!.Node.FindBelow("m_private")!);
        TestApp.Run(0.5);
        Tap("Join/Btn");
        var input = Part("InputField").GetComponent<InputField>()!;
        input.Content = "123";
        Assert.False(Part("Panel/Button").GetComponent<Button>()!.Interactable);
        input.Content = "99999";
        var isRefused = false;
        EventManager.Inst.AddFriendErroy += () => isRefused = true;
        Tap("Panel/Button");
        TestApp.Until(() => isRefused);
        Assert.True(Part("Panel/Button").GetComponent<Button>()!.Interactable);
        Assert.Equal("99999", input.Content);
    }

    static void AnswerNote()
    {
        TestApp.Run(0.5);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMsgBox)!.Node.FindBelow("btn_ok")!);
    }

    [Fact]
    public void The_server_pays_what_the_window_promises()
    {
        TestApp.Until(() => GameData.Inst.gamePayInfoList != null);
        var fromServer = GameData.Inst.GamePayInfoList;
        var packaged = AssetLoader.LoadNative<List<VornaSwagger.GameModelRecommendListModel>>(ResourcesFile.RecommendMode)!;
        Assert.Equal(fromServer.Select(Rungs), packaged.Select(Rungs));
        foreach (var players in (int[])[2, 3, 4])
            Assert.Equal(LocalServer.Ludo.Prizes.Of(2000, players), GameData.Inst.GetRankInfo(players, 2000 * players));

        static string Rungs(VornaSwagger.GameModelRecommendListModel model) => $"{model.gameMode}: {string.Join(' ', model.gameBet!)} / {string.Join(' ', model.goldFloorsList!)}";
    }

    [Fact]
    public void A_guest_who_is_sent_out_while_he_reads_another_page_reads_on_and_comes_back_to_the_hall()
    {
        var me = PlayerData.Inst.id;
        var table = new MatchGameInfoResponse { isPrivate = 1, isReadies = [1, 1] };
        table.Players.AddRange([new PlayerShowInfo { Idx = 7, prettyId = 7, nikeName = "Omar" }, new PlayerShowInfo { Idx = me, prettyId = me, nikeName = "me" }]);
        client.Server.Play((OnlinePlayers online) => online.Send(me, table));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        client.Server.Play((OnlinePlayers online) => online.Send(me, new PrivateGameOutPlayerResponse { Opidx = 7, Toidx = me }));
        TestApp.Run(2);
        Assert.Equal(nameof(UIMedalRank), UIManager.Inst.CurrentUI);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(2);
        Assert.Equal(nameof(UIMain), UIManager.Inst.CurrentUI);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_reads_another_page_comes_to_the_table_when_players_are_found(bool asTeam)
    {
        Search(asTeam);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(static () => GameNet.Inst.IsOpen());
        Assert.True(LDGameManager.Inst.RoomInfo.roomId > 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_follows_a_friend_from_another_page_leaves_no_search_behind_it(bool asTeam)
    {
        Search(asTeam);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        var (me, friend) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id));
        client.Server.Play((PrivateRooms rooms) => rooms.InviteBy(friend, me, GameType.Quick));
        HallNet.Inst.OnJoinGameRequest(friend);
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        Assert.False(UIManager.Inst.IsCovered(asTeam ? UIDataMgr.UITeamMatch : UIDataMgr.UIMatching));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_goes_to_watch_a_game_pays_for_none_that_he_does_not_see(bool asTeam)
    {
        Search(asTeam);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        var (me, stranger) = (PlayerData.Inst.id, client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id));
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Normal, TableMode.Public, 0,
            [new TablePlayer(stranger, "Stranger", "", 1, false), new TablePlayer(900_000_001, "Computer", "", 1, true)])));
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, stranger, -1);
        TestApp.Until(static () => LDGameManager.Inst.IsWatching && IsShown(UIDataMgr.UILudo));
        TestApp.Run(30);
        Assert.Equal((true, false), (LDGameManager.Inst.IsWatching, client.Server.Play((RunningGames games) => games.IsPlaying(me))));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_search_that_ends_with_the_line_is_not_found_again_behind_another_page(bool asTeam)
    {
        Search(asTeam);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        client.StopServer();
        TestApp.Run(1);
        client.StartServer();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        Assert.Equal(nameof(UISelectLudoPublic), UIManager.Inst.CurrentUI);
    }

    [Fact]
    public void Whoever_turns_to_the_shop_while_two_teams_greet_each_other_comes_to_the_table_that_he_has_paid_for()
    {
        var areFound = false;
        EventManager.AddEvent<TeamStartResponse>(nameof(Command.TeamStart), this, _ => areFound = true);
        Search(asTeam: true);
        TestApp.Until(() => areFound);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        TestApp.Until(static () => GameNet.Inst.IsOpen());
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(ErrorCode.NoMoney)]
    [InlineData(ErrorCode.MatchGameFaild)]
    public void A_search_for_teams_that_the_server_gives_up_is_over_for_its_window_too(ErrorCode reason)
    {
        Search(asTeam: true);
        var me = PlayerData.Inst.id;
        client.Server.Play((Matching matching) => matching.Leave(person => person.PlayerId == me));
        client.Server.Play((OnlinePlayers online) => online.Send(me, Teams.Refusal(TeamOp.Quick, me, reason)));
        TestApp.Until(static () => !IsShown(UIDataMgr.UITeamMatch));
    }

    static void Search(bool asTeam)
    {
        OpenChoice();
        if (asTeam)
            MatchLogic.Inst.QuickTeam(500, GameType.Normal, false);
        else
            Tap("Start");
        TestApp.Until(() => IsShown(asTeam ? UIDataMgr.UITeamMatch : UIDataMgr.UIMatching));
    }

    [Fact]
    public void A_private_table_outlives_a_broken_line_of_its_host()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        var guest = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((PrivateRooms rooms) => rooms.Seat(guest, PlayerData.Inst.id));
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(static () => IsShown(UIDataMgr.UISelect));
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromSeconds(5));
        TestApp.Until(static () => !IsShown(UIDataMgr.UISelect));
        TestApp.Until(() => Part("Table/Start").GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void Whoever_reads_of_a_broken_line_when_it_is_back_stays_at_his_private_table()
    {
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_PRIVATE, 0);
        TestApp.Until(static () => IsShown(UIDataMgr.UISelectLudoPublic));
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        var (me, guest) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id));
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        Hand.Tap(UIDataMgr.UISelect, "Got");
        TestClient.Settle();
        client.Server.Play((PrivateRooms rooms) => rooms.Seat(guest, me));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching) && Part("Table/Start").GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void Whoever_thinks_about_leaving_his_private_table_is_not_left_alone_at_it_when_the_hall_has_lost_it()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        var guest = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((PrivateRooms rooms) => rooms.Seat(guest, PlayerData.Inst.id));
        TestApp.Until(() => Part("Table/Start").GetComponent<Button>()!.Interactable);
        Hand.Tap(UIDataMgr.UIPrivateMatching, "Close");
        Hand.See(UIDataMgr.UISelect, "Cancel");
        client.StopServer();
        TestApp.Until(static () => !HallNet.Inst.IsOpen());
        client.StartServer();
        TestApp.Until(static () => !UIManager.Inst.ExistUIs(UIDataMgr.UIPrivateMatching, UIDataMgr.UISelect));
    }

    [Fact]
    public void What_he_writes_over_his_private_table_outlives_a_broken_line()
    {
        const string words = "half a sentence";
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(new() { Idx = 2, nikeName = "player 2" }));
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", words);
        HallNet.Inst.WebSocket.DisConnect();
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromSeconds(5));
        TestClient.Settle();
        Assert.Equal(words, Hand.Part(UIDataMgr.UIPrivateChatSession, "msgContent")?.GetComponent<InputField>()!.Content);

        var (me, guest) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id));
        client.Server.Play((PrivateRooms rooms) => rooms.Seat(guest, me));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching) && Part("Table/Start").GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void Whoever_follows_a_friend_before_he_has_a_table_of_his_own_calls_nobody_to_that_one()
    {
        var (me, friends) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All().Take(2).Select(static friend => friend.Id).ToArray()));
        ChatMsgManager.Inst.JumpGame(InviteGameType.private_ludo, friends[0]);
        client.Server.Play((PrivateRooms rooms) => rooms.InviteBy(friends[1], me, GameType.Quick));
        var isCalled = false;
        EventManager.AddEvent<MessageInviteGameResponse>(nameof(Command.InviteGame), this, call => isCalled |= call.inviteIdx == friends[0]);
        HallNet.Inst.OnJoinGameRequest(friends[1]);
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        TestClient.Settle();
        Assert.False(isCalled);
    }

    [Fact]
    public void Whoever_joins_just_as_his_line_is_replaced_sees_the_number_of_the_table()
    {
        var (me, friend) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id));
        client.Server.Play((PrivateRooms rooms) => rooms.InviteBy(friend, me, GameType.Quick));
        var broken = client.Server.Play((OnlinePlayers online) => online.Find(me)!);
        HallNet.Inst.WebSocket.DisConnect();
        HallNet.Inst.OnJoinGameRequest(friend);
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => client.Server.Play((OnlinePlayers online) => online.Find(me) is { } line && line != broken));
        client.Server.Play((PrivateRooms rooms) => rooms.Join(broken, new JoinGameRequest { Idx = me, prettyId = friend }));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        Assert.NotEmpty(Hand.Text(UIDataMgr.UIPrivateMatching, "RoomID"));
    }

    [Fact]
    public void A_table_that_outlived_the_line_waits_until_he_is_back_in_the_hall()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        EventManager.Inst.lostNet.Invoke();
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UISelect)!.Node.FindBelow("Got")!);
        TestApp.Until(static () => !IsShown(UIDataMgr.UIPrivateMatching));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromSeconds(5));
        TestClient.Settle();
        Assert.Equal(nameof(UIMedalRank), UIManager.Inst.CurrentUI);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelectLudoPublic);
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
    }

    [Fact]
    public void A_table_that_outlived_the_line_does_not_come_back_when_he_has_looked_for_other_players_meanwhile()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        EventManager.Inst.lostNet.Invoke();
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UISelect)!.Node.FindBelow("Got")!);
        TestApp.Until(static () => !IsShown(UIDataMgr.UIPrivateMatching));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromSeconds(5));
        TestClient.Settle();
        MatchLogic.Inst.SendMatchGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 500, 4, (int)GameType.Normal, 0, 1));
        MatchLogic.Inst.SendCancelMatch();
        TestClient.Settle();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelectLudoPublic);
        TestClient.Settle();
        TestApp.Run(1);
        TestClient.Settle();
        Assert.False(IsShown(UIDataMgr.UIPrivateMatching));
        Assert.True(IsShown(UIDataMgr.UIMain));
    }

    [Fact]
    public void Whoever_begins_his_private_game_as_the_line_breaks_can_still_be_invited_in_the_hall()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        var guest = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((PrivateRooms rooms) => rooms.Seat(guest, PlayerData.Inst.id));
        TestApp.Until(() => Part("Table/Start").GetComponent<Button>()!.Interactable);
        HallNet.Inst.WebSocket.DisConnect();
        Pointer.Tap(Part("Table/Start"));
        EventManager.Inst.lostNet.Invoke();
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UISelect)!.Node.FindBelow("Got")!);
        TestApp.Until(static () => !IsShown(UIDataMgr.UIPrivateMatching));
        Assert.True(HallNet.Inst.CanShowInvite());
    }

    [Fact]
    public void The_card_of_another_player_tells_all_of_him_from_the_first_minute_on()
    {
        Person.SitDown(2, ChessGame.RoomType.Quick);
        TestApp.Until(static () => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);
        var other = Scene.FindComponent<LudoBoard>()!.GetSeat(2)!;
        var words = client.Server.Play((PlayerCards cards) => cards.Of(other.PlayerId)!.Signature);
        Pointer.Tap(other.Node.FindBelow("m_btnHead")!);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIGamePlayerInfo, "txtSignature") == words);
        Hand.Draw("card at the table");
    }

    [Fact]
    public void A_number_that_the_hall_has_not_heard_can_be_sent_again()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null));
        Hand.Type(UIDataMgr.UIAddFriend, "InputField", "12345678");
        // The line breaks before the answer.
        Pointer.Tap(Hand.Part(UIDataMgr.UIAddFriend, "Panel/Button")!);
        HallNet.Inst.WebSocket.DisConnect();
        HallNet.Inst.StartReconnect();
        TestApp.Until(CanSend);
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIDataMgr.UIAddFriend, "Panel/Button");
        Assert.True(CanSend());

        static bool CanSend() => Hand.Part(UIDataMgr.UIAddFriend, "Panel/Button")!.GetComponent<Button>()!.Interactable;
    }

    /// <summary>The player has hosted it for one of the house, and sees its result.</summary>
    void EndPrivateGame()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        var (me, guest) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id));
        client.Server.Play((PrivateRooms rooms) => rooms.Seat(guest, me));
        TestApp.Until(() => Part("Table/Start").GetComponent<Button>()!.Interactable);
        Pointer.Tap(Part("Table/Start"));
        TestApp.Until(static () => GameNet.Inst.IsOpen() && LDGameManager.Inst.GameState != GameState.None);
        while (client.Server.Play((RunningGames games) => games.IsPlaying(me)))
        {
            client.Server.Advance(TimeSpan.FromSeconds(20));
            TestApp.Run(0.1);
        }
        TestApp.Until(static () => UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss));
        // The way on opens after a second, and the guide to the first chest comes after six.
        TestApp.Run(2);
    }

    [Fact]
    public void Whoever_plays_again_with_friends_while_the_hall_is_away_sits_at_their_table_as_soon_as_it_is_back()
    {
        EndPrivateGame();
        HallNet.Inst.WebSocket.DisConnect();
        Tap("btn_again");
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        Assert.True(Part("Table/Start").GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void Behind_a_conversation_that_he_begins_after_a_private_game_his_table_still_waits()
    {
        EndPrivateGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(new() { Idx = 2, nikeName = "player 2" }));
        TestClient.Settle();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching) && Part("Table/Start").GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void Whoever_taps_another_player_in_the_result_reads_all_of_him_at_once()
    {
        EndPrivateGame();
        var other = UIManager.Inst.GetUI(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin) ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss)!.Node
            .GetComponentsInChildren<HeadInfo>().First(static head => head.PlayerId != 0 && head.PlayerId != PlayerData.Inst.id);
        var words = client.Server.Play((PlayerCards cards) => cards.Of(other.PlayerId)!.Signature);
        Hand.Tap(() => other.Node);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "txtSignature") == words);
    }

    [Fact]
    public void A_new_private_table_opens_though_the_last_one_lies_behind_the_page_on_which_he_asks_for_it()
    {
        EndPrivateGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestClient.Settle();
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
    }

    [Fact]
    public void A_guest_at_the_own_table_does_not_take_away_the_page_that_one_reads()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)GameType.Normal, 1, 0));
        TestApp.Until(static () => IsShown(UIDataMgr.UIPrivateMatching));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        var guest = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((PrivateRooms rooms) => rooms.Seat(guest, PlayerData.Inst.id));
        TestClient.Settle();
        Assert.Equal(nameof(UIMedalRank), UIManager.Inst.CurrentUI);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(() => Part("Table/Start").GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void The_music_of_the_hall_comes_back_after_a_search()
    {
        OpenChoice();
        var music = Life.Music;
        Tap("Start");
        TestApp.Run(0.6);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMatching)!.Node.FindBelow("Close")!);
        TestApp.Until(() => IsShown(UIDataMgr.UISelectLudoPublic) && Life.Music == music);
    }
}

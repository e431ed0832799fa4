using ChatRoom;
using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using Web;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>A room watches board games together, one after the other.</summary>
public sealed class WatchTests : IDisposable
{
    readonly TestClient client = new();
    readonly int stranger;

    public WatchTests()
    {
        TestClient.LogIn();
        stranger = client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id);
        client.Server.Play((Purse purse) => purse.Give(stranger, "welcome", Reason.Welcome, Amount.Coins(100_000)));
    }

    public void Dispose() => client.Dispose();

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RebroadcastData Show => RebroadcastLogic.Inst.LogicData;

    static LDGameManager Game => LDGameManager.Inst;

    static bool IsShown => Game is { GameState: GameState.Playing, WatchType: Common.WatchGameType.ChatRoom };

    static Node? Board => Scene.FindComponent<Rebroadcast>()?.Node.FindBelow("board");

    /// <summary>The player's own room, with its seats turned to the board.</summary>
    static void Watch()
    {
        var isOpen = false;
        RoomApi.RoomCreate(new ReqCreateRoom { Name = "Watchers" }).Then(reply =>
        {
            UIHelper.EnterChatRoom(reply.Room.RoomId);
            isOpen = true;
        });
        TestApp.Until(() => isOpen && RoomLogic.Inst.LogicData.roomLogined.Value);
        RoomLogic.RequestChangeRoomMode(RoomModeType.ModeWatchGame);
        TestApp.Until(static () => IsShown, TestApp.GameSpeed);
        // Before that the server takes nobody to want another game than the one it has just found.
        TestApp.Run(3);
    }

    LudoTable Open(int player, RoomType rules = RoomType.Quick, int stake = 500) => client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(rules, TableMode.Public, stake,
        [new TablePlayer(player, "Stranger", "", 1, false), new TablePlayer(ComputerPlayers.FirstId, "Computer", "", 1, true)])))!;

    [Fact]
    public void Guests_play_when_nobody_else_does_and_the_next_game_follows_the_last()
    {
        Watch();
        Assert.NotNull(Board);
        Assert.True(Game.GamePlayers.TrueForAll(static player => player.Idx >= ComputerPlayers.FirstId));

        // Whose line is just coming back when a game ends sees the result of a later one.
        TestApp.Until(static () => Scene.FindComponent<LudoSimpleSettle>() != null, TestApp.GameSpeed);
        var first = Show.gameId;
        var (former, place) = (Scene.FindComponent<Rebroadcast>()!.Node.Find("former")!, Board!.Parent!.Parent!.GetComponent<AlphaGroup>()!);
        TestApp.Until(() => former.ActiveSelf, TestApp.GameSpeed);
        Assert.Equal(first, Show.gameId);
        TestApp.Until(() => Show.gameId != first && IsShown, TestApp.GameSpeed);
        Assert.Null(Scene.FindComponent<LudoSimpleSettle>());
        TestApp.Run(1);
        Assert.Equal((false, 1), (former.ActiveSelf, place.Alpha));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_newcomer_is_greeted_between_the_board_and_the_talk()
    {
        Watch();
        EventManager.Inst.RoomWelcomeShow.Invoke(new NotifyUserFirstAction { User = new UserTinyModel { Userid = stranger, Name = "Ana" } });
        TestApp.Run(0.3);
        Hand.Draw("greets");
        var heights = Heights(Part("welcome/prompt"));
        Assert.InRange(heights.Max(), Heights(Part("talk/lines")).Max() + heights.Max() - heights.Min(), Heights(Scene.FindComponent<ThemeSkinItem>()!.Node).Min());

        static Node Part(string path) => Hand.Part(UIDataMgr.UIChatRoom, path)!;

        static IEnumerable<float> Heights(Node part) => part.WorldCorners().Select(static corner => corner.Y);
    }

    [Fact]
    public void The_clock_of_the_lights_lies_on_nothing_that_is_said_beside_the_board()
    {
        Watch();
        ServerTime.Follow(client);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "card", Reason.Welcome, new Amount(GoodsKind.RoomCards, Vorna.LocalServer.SeatLights.Card)));
        var guest = client.Server.Play((Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!);
        client.Server.Play((Vorna.LocalServer.SeatLights lights) => lights.Use(guest));
        Hand.See(UIDataMgr.UIChatRoom, "m_panel");
        TestApp.Run(0.5);
        Hand.Draw("lights");
        var talk = Part("talk/lines").Parent!;
        Assert.Equal(0, talk.Size.Y);
        Hand.Tap(UIDataMgr.UIChatRoom, "m_controlBtn");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "m_panel"));
        TestApp.Run(0.5);
        Hand.Draw("folded");
        Assert.True(Heights(Part("talk/lines")).Max() <= Heights(Part("m_controlBtn")).Min());
        var height = talk.Size.Y;
        client.Server.Advance(TimeSpan.FromSeconds(61));
        TestApp.Until(() => talk.Size.Y > height);

        static Node Part(string path) => Hand.Part(UIDataMgr.UIChatRoom, path)!;

        static IEnumerable<float> Heights(Node part) => part.WorldCorners().Select(static corner => corner.Y);
    }

    [Fact]
    public void Nothing_can_be_thrown_at_the_empty_seats_of_a_board_that_is_about_to_begin()
    {
        var board = Templates.Create("Blueprints/UI/Room/Watch/WatchedBoard", Scene.Current.Root)!;
        TestApp.Run(0.5);
        Assert.All(board.GetComponentsInChildren<LudoHead>(), static head => Assert.False(head.Node.Find("gift")!.ActiveInHierarchy));
        Assert.Equal(4, board.GetComponentsInChildren<LudoHead>().Count());
    }

    [Fact]
    public void What_was_on_when_he_asked_does_not_take_the_place_of_the_game_that_the_room_has_turned_to_since()
    {
        Watch();
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.get_game_live));
        RoomLogic.Inst.RequestGameLive();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        var next = Open(stranger).RoomId;
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveNext, 0, 0);
        TestApp.Until(() => Show.gameId == next && IsShown);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.get_game_live));
        TestClient.Settle();
        Assert.Equal(next, Show.gameId);
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_somebody_is_asked_in_his_room_stays_when_the_watched_game_comes_back_and_when_the_next_begins()
    {
        Watch();
        UIHelper.ShowUINormalSelect("cr_jump_room", null, null, MsgValueFrom.Toast);
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        GameNet.Inst.StartReconnect();
        TestApp.Until(static () => GameNet.Inst.WebSocket.IsReconnecting);
        TestApp.Until(static () => !GameNet.Inst.WebSocket.IsReconnecting && IsShown, TestApp.Standstill);
        TestClient.Settle();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        var next = Open(stranger).RoomId;
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveNext, 0, 0);
        TestApp.Until(() => Show.gameId == next && IsShown);
        TestClient.Settle();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        client.AssertNothingFailed();
    }

    [Fact]
    public void People_are_shown_before_guests_and_the_newest_naming_wins()
    {
        Watch();
        var table = Open(stranger);
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveNext, 0, 0);
        TestApp.Until(() => Show.gameId == table.RoomId && IsShown, TestApp.GameSpeed);
        Assert.Equal(stranger, Game.WatchPlayerId);

        var other = Open(client.Server.Play((Accounts accounts) => accounts.Create("Other", "", 81, 0).Id), stake: 0);
        RebroadcastLogic.Inst.RequestRebroadcast(other.RoomId, 1);
        RebroadcastLogic.Inst.RequestRebroadcast(table.RoomId, stranger);
        TestApp.Run(1);
        Assert.Equal(table.RoomId, Show.gameId);
    }

    [Fact]
    public void A_player_who_leaves_ends_his_game_and_the_room_sees_another()
    {
        Watch();
        var table = Open(stranger);
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveBegin, table.RoomId, stranger);
        TestApp.Until(() => Show.gameId == table.RoomId && IsShown, TestApp.GameSpeed);
        client.Server.Play((LudoTables tables) => tables.Leave(stranger));
        TestApp.Until(() => Show.gameId != table.RoomId && IsShown, TestApp.GameSpeed);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_gives_up_among_four_is_no_longer_followed()
    {
        Watch();
        var guests = Enumerable.Range(ComputerPlayers.FirstId, 3).Select(static id => new TablePlayer(id, "Computer", "", 1, true));
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Normal, TableMode.Public, 500, [new TablePlayer(stranger, "Stranger", "", 1, false), .. guests])))!;
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveBegin, table.RoomId, stranger);
        TestApp.Until(() => Show.gameId == table.RoomId && IsShown, TestApp.GameSpeed);
        var other = Open(client.Server.Play((Accounts accounts) => accounts.Create("Other", "", 81, 0).Id), stake: 0);
        client.Server.Play((LudoTables tables) => tables.Leave(stranger));
        TestApp.Until(() => Show.gameId == other.RoomId && IsShown, TestApp.GameSpeed);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Of_two_games_named_at_once_the_newest_is_shown_and_one_that_ends_while_it_loads_is_followed_by_another()
    {
        Watch();
        var me = PlayerData.Inst.id;
        var (first, second) = (Open(stranger), Open(client.Server.Play((Accounts accounts) => accounts.Create("Other", "", 81, 0).Id), stake: 0));
        var room = RoomLogic.Inst.LogicData.roomId;
        client.Server.Play((RoomShows shows) =>
        {
            shows.Lead(me, new ReqGameLiveCmd { RoomId = room, Cmd = GameLiveCMD.LiveBegin, GameId = first.RoomId, ToId = stranger });
            return shows.Lead(me, new ReqGameLiveCmd { RoomId = room, Cmd = GameLiveCMD.LiveBegin, GameId = second.RoomId, ToId = second.Request.Players.First(static player => !player.IsComputer).Id });
        });
        RoomLogic.Inst.RequestGameLive();
        TestApp.Until(() => Show.gameId == second.RoomId && IsShown, TestApp.GameSpeed);

        client.Server.Play((RoomShows shows) => shows.Lead(me, new ReqGameLiveCmd { RoomId = room, Cmd = GameLiveCMD.LiveBegin, GameId = first.RoomId, ToId = stranger }));
        client.Server.Play((LudoTables tables) => tables.Leave(stranger));
        RoomLogic.Inst.RequestGameLive();
        TestApp.Until(() => Show.gameId != 0 && Show.gameId != first.RoomId && Show.gameId != second.RoomId && IsShown, TestApp.GameSpeed);
    }

    [Fact]
    public void An_answer_of_the_last_room_does_not_stop_the_show_of_the_next()
    {
        Watch();
        var next = client.Server.Play((Vorna.LocalServer.Rooms rooms) =>
        {
            var room = rooms.Open(stranger, "Next door", "", 0);
            room.Layout = Room.Watch;
            return room.Id;
        });
        StopShow();
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.get_game_live));
        RoomLogic.Inst.RequestGameLive();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        UIHelper.EnterChatRoom(next);
        TestApp.Until(() => RoomLogic.Inst.LogicData.roomId == next && IsShown && client.Server.Play(static (LateAnswers late) => late.Waiting) > 1, TestApp.GameSpeed);
        var stopped = 0;
        EventManager.AddEvent(EventEnum.NoGameLive, this, () => stopped++);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.get_game_live));
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 0);
        TestClient.Settle();
        Assert.Equal((0, true), (stopped, IsShown));
    }

    [Fact]
    public void Nobody_looks_over_his_own_shoulder()
    {
        Watch();
        var table = Open(PlayerData.Inst.id);
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveBegin, table.RoomId, PlayerData.Inst.id);
        TestApp.Until(static () => Scene.FindComponent<Rebroadcast>()!.Node.Find("noLive")!.ActiveSelf && Show.gameId == 0);
        Assert.False(GameNet.Inst.IsOpen());
        client.AssertNothingFailed();
    }

    [Fact]
    public void After_the_server_was_started_again_the_next_game_comes()
    {
        Watch();
        var first = Show.gameId;
        client.StopServer();
        client.StartServer();
        TestApp.Until(() => Show.gameId != 0 && Show.gameId != first && IsShown, TestApp.GameSpeed);
    }

    /// <summary>Somebody has stopped it, and the player hasn't heard of it.</summary>
    void StopShow()
    {
        var room = RoomLogic.Inst.LogicData.roomId;
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO room_shows VALUES ({room}, {PlayerData.Inst.id}, {ShowChoice.All.Write()}, 1)"));
    }

    [Fact]
    public void Who_has_missed_that_the_show_was_stopped_looks_on_no_more()
    {
        Watch();
        StopShow();
        RoomLogic.Inst.RequestGameLive();
        TestApp.Until(static () => Scene.FindComponent<Rebroadcast>()!.Node.Find("manageLiveNotice")!.ActiveSelf);
        Assert.Equal(0, Show.gameId);
        Assert.False(GameNet.Inst.IsOpen());
        client.AssertNothingFailed();
    }

    [Fact]
    public void Other_seats_end_the_show_without_a_trace()
    {
        Watch();
        RoomLogic.RequestChangeRoomMode(RoomModeType.ModeEightAudio);
        TestApp.Until(static () => Scene.FindComponent<Rebroadcast>() == null);
        Assert.Equal((0, GameState.None, Common.WatchGameType.WatchGameTypeNone), (Show.gameId, Game.GameState, Game.WatchType));
        Assert.Null(PieceManager.Inst);
        Assert.False(GameNet.Inst.IsOpen());
        client.AssertNothingFailed();
    }

    [Fact]
    public void Only_who_runs_the_room_leads_the_show()
    {
        Watch();
        var game = Show.gameId;
        client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Role = RoomRole.Member);
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveNext, 0, 0);
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveEnd, 0, 0);
        TestClient.Settle();
        Assert.Equal(game, Show.gameId);
        Assert.True(IsShown);
    }

    /// <summary>On a slow line he taps again before he sees anything.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Another_game_is_asked_for_once(bool isChosen)
    {
        Watch();
        if (isChosen)
        {
            Open(stranger);
            RoomLogic.RequestSearchGameLive(Scene.FindComponent<Rebroadcast>()!, stranger);
        }
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastManager);
        var (window, button) = isChosen ? (UIDataMgr.UIRebroadcastSearchResult, "btn_confirm") : ((UIData)UIDataMgr.UIRebroadcastManager, "btn_next");
        Hand.See(window, button);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.game_live_cmd));
        Pointer.Tap(Hand.Part(window, button)!);
        Assert.False(Hand.Part(window, button)!.GetComponent<Button>()!.CanUse);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.game_live_cmd));
        TestApp.Until(() => !UIManager.Inst.ExistUI(window));
    }

    [Fact]
    public void A_choice_of_games_that_is_refused_is_taken_back()
    {
        Watch();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSetting);
        TestApp.Until(static () => Scene.FindComponent<WatchOption>() != null);
        client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Role = RoomRole.Member);
        var option = Scene.FindComponent<WatchOption>()!;
        option.Tapped!();
        Assert.False(option.IsOn);
        TestApp.Until(() => option.IsOn);
    }

    /// <summary>On a slow line he chooses again before he hears of the first choice.</summary>
    [Fact]
    public void Of_two_choices_of_games_the_second_stays_when_only_the_first_is_refused()
    {
        Watch();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSetting);
        TestApp.Until(static () => Scene.FindComponent<WatchOption>() != null);
        WatchOption[] options = [.. UIManager.Inst.GetUI(UIDataMgr.UIRebroadcastSetting)!.Node.GetComponentsInChildren<WatchOption>().Take(2)];
        SetRole(RoomRole.Member);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.game_live_setting));
        options[0].Tapped!();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        SetRole(RoomRole.Owner);
        options[1].Tapped!();
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.game_live_setting));
        TestClient.Settle();
        Assert.Equal((false, false, ShowChoice.All.Types.Count - 2), (options[0].IsOn, options[1].IsOn, Show.setting.Value!.Types.Count));

        void SetRole(RoomRole role) => client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Role = role);
    }

    [Theory]
    [InlineData("123456789012345678901234567890", null)]
    [InlineData("7", null)]
    [InlineData("900000001", "Found")]
    public void A_player_is_found_by_his_number(string number, string? found)
    {
        Watch();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSearch, null);
        UIManager.Inst.GetUI(UIDataMgr.UIRebroadcastSearch)!.Node.GetComponentInChildren<InputField>()!.Content = number;
        Hand.Tap(UIDataMgr.UIRebroadcastSearch, "btn_search");
        TestClient.Settle();
        Assert.Equal(found != null, UIManager.Inst.ExistUI(UIDataMgr.UIRebroadcastSearchResult));
        Assert.Equal(found == null, UIManager.Inst.ExistUI(UIDataMgr.UIRebroadcastSearch));
    }

    [Fact]
    public void A_small_room_goes_on_and_a_table_of_his_own_ends_it()
    {
        Watch();
        UIHelper.MinifyChatRoom();
        TestApp.Run(1);
        Assert.True(GameNet.Inst.IsOpen());
        UIHelper.RecoverChatRoom();
        TestApp.Until(static () => IsShown && !GameNet.Inst.IsRevertGame);

        UIHelper.MinifyChatRoom();
        RoomBreak.Inst.Begin();
        TestApp.Run(0.5);
        Assert.Equal((0, GameState.None), (Show.gameId, Game.GameState));
        Assert.Null(PieceManager.Inst);
    }

    [Fact]
    public void Who_is_called_to_a_hosted_table_sees_its_board_though_the_room_shows_another_game()
    {
        Watch();
        var me = PlayerData.Inst.id;
        var others = client.Server.Play((ComputerPlayers computers) => computers.All().Take(3).ToArray());
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Vip, 100, [new(me, "Ann", "", 1, false), .. others])));
        var game = client.Server.Play((RunningGames games) => games.Find(me)!);
        client.Server.Play((OnlinePlayers online) => online.Send(me, new GameHall.VipRoomStartResponse
        {
            Idx = me,
            Roomid = game.Roomid,
            Token = game.Token,
            gameId = game.gameId,
            Host = game.Host,
            Port = game.Port,
        }));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UILudo));
    }

    [Fact]
    public void A_small_room_goes_on_to_the_next_game()
    {
        Watch();
        UIHelper.MinifyChatRoom();
        var first = Show.gameId;
        TestApp.Until(() => Show.gameId != 0 && Show.gameId != first, TestApp.GameSpeed);
        var second = Show.gameId;
        TestApp.Until(() => Show.gameId != 0 && Show.gameId != second, TestApp.GameSpeed);
        Assert.DoesNotContain(EffectPlayer.Inst.Node.GetComponents<SoundSource>(), static heard => heard.Clip?.Name is "game_win" or "ludo_fail");
        UIHelper.RecoverChatRoom();
        TestApp.Until(static () => IsShown && Board != null, TestApp.GameSpeed);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Players_see_who_looks_on_from_a_room()
    {
        var table = Open(PlayerData.Inst.id);
        var heard = new List<object>();
        client.Server.Play((LudoTables tables) =>
        {
            table.Enter(PlayerData.Inst.id, heard.Add);
            tables.Watch(table, new TablePlayer(stranger, "Stranger", "", 1, false), PlayerData.Inst.id, Common.WatchGameType.ChatRoom);
            table.Enter(stranger, static _ => { });
            return table;
        });
        client.Server.Advance(TimeSpan.FromSeconds(5));
        Assert.Equal((1, stranger), (table.Watching, heard.OfType<QuickEnterRoomResponse>().Last().Player.Players.Single(static player => player.sitNum < 0).fPlayerInfo.Idx));
        client.Server.Play((LudoTables tables) => tables.Leave(stranger));
        Assert.Equal((0, stranger), (table.Watching, heard.OfType<QuitRoomResponse>().Single().Idx));
    }

    [Fact]
    public void Who_hides_himself_is_only_a_colour_to_the_room_and_its_book_of_gifts()
    {
        const int castle = 80_008;
        var me = PlayerData.Inst.id;
        client.LinkPhone(me);
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Welcome, Amount.Diamonds(10_000)));
        Watch();
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Normal, TableMode.Public, 500,
            [new TablePlayer(stranger, "Stranger", "", 1, false) { HidesBroadcasts = true }, new TablePlayer(ComputerPlayers.FirstId, "Computer", "", 1, true)])))!;
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveBegin, table.RoomId, ComputerPlayers.FirstId);
        TestApp.Until(() => Show.gameId == table.RoomId && IsShown);
        var room = RoomLogic.Inst.LogicData.roomId;
        ClientNoticeGift? told = null;
        EventManager.AddEvent<NotifySendDiamondGift>($"{Pck.RoomNoticeDiamondGift}", this, notice => told = RoomMessageData.NoticeOf(notice));
        Assert.IsType<RespLiveSendGift>(client.Server.Play((LiveGifts gifts) => gifts.Give(me, new ReqLiveSendGift { RoomId = room, GameId = table.RoomId, ToUid = stranger, GiftId = castle, Amount = 1 })).Value);
        TestApp.Until(() => told != null);
        Assert.Matches("^(Red|Green|Yellow|Blue)$", told!.GetSendToUser()!.GetName());
        var great = client.Server.Play((Clubs clubs) => clubs.TellGifts(me, new ReqRoomEventsBigGift { RoomId = room })).Lists.Single();
        Assert.Equal(("", ""), (great.GetUserInfo.Name, great.GetUserInfo.Avatar));
        Assert.NotEqual(stranger, great.GetUserInfo.UserId);
    }

    [Fact]
    public void Who_hides_himself_stays_unknown_to_whoever_taps_him_in_the_result()
    {
        Watch();
        EventManager.Invoke(EventEnum.PelmarGameResult, new GameResults
        {
            infos = [new(true, 0, 900, new PlayerShowInfo { fPlayerInfo = new FPlayerShowInfo { Idx = stranger, nikeName = "Stranger", noBroadcasting = true } })],
        });
        TestApp.Run(1);
        Pointer.Tap(Scene.FindComponent<LudoSimpleSettle>()!.Node.GetComponentInChildren<HeadInfo>()!.Node);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp));
        Assert.Equal("This player stays unknown", Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content);
    }

    [Fact]
    public void The_card_of_a_watched_player_tells_his_league()
    {
        client.Server.Play((Accounts accounts) => accounts.AddExperience(stranger, 1_000));
        client.Server.Play((LeagueBook leagues) => leagues.Set(stranger, 6, 3));
        Watch();
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Public, 500,
            [new TablePlayer(stranger, "Stranger", "", 9, false), new TablePlayer(ComputerPlayers.FirstId, "Computer", "", 1, true)])))!;
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveBegin, table.RoomId, stranger);
        TestApp.Until(() => Show.gameId == table.RoomId && IsShown);
        EventManager.Invoke(EventEnum.ClickGamePlayer, Game.GamePlayers.Find(player => player.Idx == stranger)!.ShowInfo!, ChessMapArea.Red);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIRebroadcastPlayerCard, "leagueTitle") == LocalizationManager.GetLocalizationData("league_legend"));
    }

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    /// <summary>The way from the card of somebody who plays.</summary>
    static void ChooseFor(LDPlayerInfo player, long gift)
    {
        TestApp.Until(() => Gifts.GetPropById(gift) != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsBroadcastData { send_target = player, playerInfos = Game.GamePlayers });
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        Gifts.SetCurrentSelectProp(gift);
    }

    [Fact]
    public void Whoever_comes_back_from_the_shop_gives_a_watched_player_what_he_had_chosen()
    {
        const int rose = 80_001, balloon = 80_003;
        Watch();
        ChooseFor(Game.GamePlayers[0], balloon);
        Gifts.CommonRecord(rose);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_charge");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        Assert.Equal(balloon, Gifts.GetCurTabSelProp()?.Id);
    }

    [Fact]
    public void After_a_gift_for_a_watched_player_nobody_is_chosen_who_is_not_in_the_room()
    {
        Watch();
        UICRGifts.SendTargetUser = new ClientUserModel(new UserModel { Userid = stranger, Name = "Stranger" });
        ChooseFor(Game.GamePlayers[0], 80_001);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
        TestApp.Run(0.5);
        Assert.Null(Gifts.m_sendToUser);
    }

    [Fact]
    public void A_watched_player_who_leaves_the_room_himself_still_gets_the_gift()
    {
        Watch();
        var player = Game.GamePlayers[0];
        ChooseFor(player, 80_001);
        Gifts.OnUserLeft(player.Idx);
        Assert.Equal(player.Idx, Gifts.m_sendToUser?.GetUserId());
    }

    [Fact]
    public void On_a_slow_line_a_watched_player_gets_one_gift_for_two_taps_and_then_what_is_chosen_by_now()
    {
        const int rose = 80_001, balloon = 80_003, price = 10;
        var me = PlayerData.Inst.id;
        client.LinkPhone(me);
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
        Watch();
        TestApp.Until(static () => Gifts.GetPropById(rose) != null);
        Gifts.CommonRecord(balloon);
        Gifts.CommonRecord(rose);
        ChooseFor(Game.GamePlayers[0], rose);
        Assert.Equal(GiftTabType.Common, Gifts.currentTabType);
        var before = client.CoinsOf(me);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.live_send_gift));
        for (var tap = 0; tap < 2; tap++)
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UICRGifts, "btn_send")!);
            var end = Clock.RealTime + 1;
            TestApp.Until(() => Clock.RealTime >= end);
        }
        Gifts.SetCurrentSelectProp(balloon);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.live_send_gift));
        TestClient.Settle();
        Assert.Equal((before - price, balloon), (client.CoinsOf(me), Gifts.GetCurTabSelProp()?.Id));
        Assert.True(Hand.Part(UIDataMgr.UICRGifts, "btn_send")!.GetComponent<Button>()!.CanUse);
    }

    [Fact]
    public void However_many_roses_somebody_gets_at_once_they_move_over_his_head_for_a_moment_only()
    {
        Watch();
        Node[] gifts = [.. Scene.FindComponent<Rebroadcast>()!.Node.GetComponentsInChildren<RebroadcastGiftEffect>().Select(static effect => effect.GetComponentInChildren<MicGift>(true)!.Node)];
        EventManager.Invoke(EventEnum.RebrocastMicEffect, (int)Game.GamePlayers[0].MapArea, 80_001L, 99);
        TestApp.Until(Moves);
        TestApp.Run(22);
        for (var half = 0; half < 5; half++)
        {
            Assert.False(Moves());
            TestApp.Run(0.5);
        }

        bool Moves() => gifts.Any(static gift => gift.ActiveSelf);
    }

    [Fact]
    public void A_free_gift_for_a_watched_player_is_one_less_and_the_next_one_grows()
    {
        const int sunflower = 80_005;
        var me = PlayerData.Inst.id;
        client.LinkPhone(me);
        Watch();
        client.Server.Play((Purse purse) => purse.Give(me, "grown", Reason.RoomGrowth, new Amount(GoodsKind.RoomGifts, sunflower)));
        RoomGiftLogic.Inst.GetPropList();
        TestApp.Until(() => Gifts.GetPropById(sunflower)?.Num > 0);
        ChooseFor(Game.GamePlayers[0], sunflower);
        var before = Left();
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UICRGifts));
        TestClient.Settle();
        Assert.Equal((before - 1, before - 1), (Left(), Gifts.GetPropById(sunflower)!.Num));

        int Left() => (int)client.Server.Play((Purse purse) => purse.CountOf(me, GoodsKind.RoomGifts, sunflower));
    }

    [Fact]
    public void After_his_game_a_player_reads_what_a_room_gave_him_and_who()
    {
        const int rose = 80_001, heart = 80_019, partOfHeart = 2;
        var me = PlayerData.Inst.id;
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        var giver = (int)ben.Id;
        client.LinkPhone(giver);
        client.Server.Play((Purse purse) => purse.Give(giver, "test", Reason.Welcome, Amount.Coins(100_000), Amount.Diamonds(1000)));
        var room = client.Server.Play((Vorna.LocalServer.Rooms rooms) =>
        {
            var own = rooms.Open(giver, "Ben's room", "", 0);
            own.Layout = Room.Watch;
            return own.Id;
        });
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        var table = Open(me);
        Assert.True(client.Server.Play((RoomShows shows) => shows.Lead(giver, new ReqGameLiveCmd { RoomId = room, Cmd = GameLiveCMD.LiveBegin, GameId = table.RoomId, ToId = me })).Value is RespGameLiveCmd);

        Assert.IsType<RespLiveSendGift>(Give(me, rose));
        Assert.IsType<RespLiveSendGift>(Give(me, heart));
        Assert.IsType<RoomRefusal>(Give(stranger, rose));
        Assert.Equal(0, Letters());
        var before = Diamonds();

        TestApp.Until(() => table.IsOver, TestApp.GameSpeed);
        TestApp.Until(() => Letters() == 1);
        Assert.Equal(before + partOfHeart, Diamonds());
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWatchReceiveGift, ChatMsgManager.Inst.GetSocialMessageList(false).Single());
        TestApp.Until(static () => Scene.FindComponent<WatchGiftCard>() != null);
        Assert.Equal("2 gifts from 1 person", Scene.FindComponent<WatchGiftCard>()!.Node.FindBelow("summary")!.GetComponent<Text>()!.Content);
        TestApp.Until(static () => Scene.FindComponent<WatchGiftCard>()!.Node.FindBelow("room")!.FindBelow("Text")!.GetComponent<Text>()!.Content == "Ben's room");
        client.AssertNothingFailed();

        long Diamonds() => client.Server.Play((Purse purse) => purse.RecordsOf(me, GoodsKind.Diamonds, 100).Where(static record => record.Reason == Reason.WatchedGame).Sum(static record => record.Count));
        object? Give(int to, int gift) => client.Server.Play((LiveGifts gifts) => gifts.Give(giver, new ReqLiveSendGift { RoomId = room, GameId = table.RoomId, ToUid = to, GiftId = gift, Amount = 1 })).Value;
        static int Letters() => ChatMsgManager.Inst.GetSocialMessageList(false).Count;
    }

    [Theory]
    [InlineData(0, "A kind thought")]
    [InlineData(1200, "1,200")]
    public void A_gift_that_brings_no_diamonds_is_not_said_to_bring_0(int diamonds, string worth)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWatchReceiveGiftDetails, new LiveGiftSenderRoomView { GiftNum = 1, SenderNum = 1, DiamondIncome = diamonds });
        Assert.Equal((worth, diamonds > 0), (Hand.Text(UIDataMgr.UIWatchReceiveGiftDetails, "text_total"), Hand.Shows(UIDataMgr.UIWatchReceiveGiftDetails, "gem")));
    }

    [Fact]
    public void When_nobody_knows_any_more_who_gave_something_the_page_is_not_blank_and_the_letter_can_be_deleted()
    {
        client.Server.Play(static (PrivateMessages messages) => messages.Say(1, PlayerData.Inst.id, ChatMessageType.WATCH_RECEIVE_GIFT,
            new ChatMessageRecord_ReceiveGift { body = new MessageContent_ReceiveGift { game_id = 5, room_num = 1, income = 2 } }));
        TestApp.Until(static () => ChatMsgManager.Inst.GetSocialMessageList(false).Count == 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWatchReceiveGift, ChatMsgManager.Inst.GetSocialMessageList(false).Single());
        Hand.See(UIDataMgr.UIWatchReceiveGift, "empty");
        Hand.Tap(UIDataMgr.UIWatchReceiveGift, "btn_delete");
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        TestApp.Until(static () => ChatMsgManager.Inst.GetSocialMessageList(false).Count == 0);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_looks_at_gifts_of_long_ago_stays_there_when_somebody_writes()
    {
        var me = PlayerData.Inst.id;
        client.Server.Play((PrivateMessages messages) => messages.Say(1, me, ChatMessageType.WATCH_RECEIVE_GIFT, new ChatMessageRecord_ReceiveGift
        {
            body = new MessageContent_ReceiveGift { game_id = 5, room_num = 12, Lists = [.. Enumerable.Range(1, 12).Select(static room => new LiveGiftSenderRoomView { GiftNum = room, SenderNum = 1 })] },
        }));
        TestApp.Until(static () => ChatMsgManager.Inst.GetSocialMessageList(false).Count == 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWatchReceiveGift, ChatMsgManager.Inst.GetSocialMessageList(false).Single());
        var list = Hand.Part(UIDataMgr.UIWatchReceiveGift, "view")!.GetComponent<List>()!;
        TestApp.Until(() => list is { Count: 12, IsAtEnd: true });
        list.MoveTo(2);
        var first = list.Shown[0].Index;
        var isTold = false;
        EventManager.Inst.OnReceivePrivateChatMsg += () => isTold = true;
        client.Server.Play((PrivateMessages messages) => messages.Say(stranger, me, ChatMessageType.TEXT, new ChatMessageRecord_Text { content = new MessageContent_Text { msg = "Hi!" } }));
        TestApp.Until(() => isTold);
        Assert.Equal(first, list.Shown[0].Index);
    }

    [Fact]
    public void Of_very_many_gifts_only_so_much_is_told() =>
        Assert.Equal("9999+ gifts from 3 people", UIWatchReceiveGift.Conclusion(new LiveGiftSenderRoomView { GiftNum = 12_000, SenderNum = 3 }));

    [Fact]
    public void Who_is_found_after_the_search_was_closed_is_nobody_s_business_any_more()
    {
        Watch();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSearch, null);
        Hand.Type(UIDataMgr.UIRebroadcastSearch, "inputField", "900000001");
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.search_game_live));
        Pointer.Tap(Hand.Part(UIDataMgr.UIRebroadcastSearch, "btn_search")!);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        Pointer.Tap(Hand.Part(UIDataMgr.UIRebroadcastSearch, "Close")!);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.search_game_live));
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRebroadcastSearchResult));
    }
}

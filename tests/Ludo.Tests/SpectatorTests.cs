using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

/// <summary>Whoever watches a game sees it from the side of the watched player, and can do nothing in it.</summary>
public sealed class SpectatorTests : IDisposable
{
    const ChessMapArea Watched = ChessMapArea.Green;

    readonly ScriptedTable table = new([Watched, ChessMapArea.Blue], isWatching: true);

    static LDGameManager Game => LDGameManager.Inst;

    public void Dispose() => table.Dispose();

    [Fact]
    public void The_watched_player_sits_below_and_his_choices_are_not_offered()
    {
        Assert.Equal((true, 0, 2), (Game.IsWatching, Game.GetPlayerSitId(ScriptedTable.IdOf(Watched)), Game.GetPlayerSitIdByColor(ChessMapArea.Blue)));
        Assert.Equal(-1, Game.GetPlayerSitId(ScriptedTable.Spectator));
        Assert.Equal(1000, PlayerData.Inst.gold);

        table.Turn(Watched, PlayerTurnStatus.ThrowStart);
        Assert.False(DiceManager.Inst!.GetDice(0)!.GetComponentInChildren<Button>(true)!.Interactable);
        table.Throw(Watched, 5, 2);
        TestApp.Run(1.5);
        table.Offer((ScriptedTable.PieceOf(Watched, 0), new MoveInfo(5, Watched), 5));
        table.Turn(Watched, PlayerTurnStatus.ChoosechessStart);
        Assert.Empty(PieceManager.Inst!.TouchablePieces);

        table.Move(ScriptedTable.PieceOf(Watched, 0), new MoveInfo(5, Watched));
        TestApp.Run(0.5);
        Assert.Equal(5, ScriptedTable.Piece(Watched, 0).currentMapIndex);
    }

    [Fact]
    public void The_own_switches_stay_out_of_the_game()
    {
        Assert.DoesNotContain(table.Heard, message => message.Command == Command.Gameoperate);
        Game.IsUndoOn = true;
        table.Restore([], Watched);
        Assert.True(Game.IsUndoOn);
        Assert.False(Game.IsAuto);
    }

    [Fact]
    public void A_new_line_marks_the_closed_chat()
    {
        table.Send(Command.PlayerChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Idx = ScriptedTable.IdOf(Watched), Roomid = Game.RoomInfo.roomId, Msg = "hello" });
        TestApp.Until(static () => Scene.FindComponent<LudoChat>()!.Node.FindBelow("m_arrowBtn")!.GetComponentInChildren<RedDotItem>()!.Node.FindBelow("badge")!.ActiveSelf);
    }

    [Fact]
    public void What_he_has_thrown_himself_is_nothing_new()
    {
        table.Say(Command.PlayerProp, new GameRoomPlayerPropResponse { sendId = ScriptedTable.Spectator, receiveIds = [ScriptedTable.IdOf(Watched)], roomId = 1, propId = 40001 });
        Assert.Equal((1, 0), (GameData.Inst.m_chatDataMgr.GetChatmsgList().Count, Game.msgCount));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_line_that_nobody_could_hear_can_be_said_again(bool isMuted)
    {
        var input = Scene.Find("m_input")!;
        Pointer.Tap(input);
        Keys.Type("Go!");
        if (isMuted)
            table.Say(Command.PlayerBan, new PlayerBanResponse { banExpireTime = TimeHelper.ServerMilliseconds + 60_000, toastText = "[]" });
        else
            EventManager.Inst.lostNet.Invoke();
        Keys.Press("Return");
        Assert.Equal("Go!", input.GetComponent<InputField>()!.Content);
    }

    [Fact]
    public void The_back_key_puts_the_chat_away_before_it_leads_out()
    {
        Hand.Tap(UIDataMgr.UILudo, "m_arrowBtn");
        EventManager.Invoke(EventEnum.INPUT_ESC);
        TestApp.Run(0.5);
        Assert.Equal((false, false), (Scene.FindComponent<LudoChat>()!.GetChatOpen, HasLeft()));
        EventManager.Invoke(EventEnum.INPUT_ESC);
        TestApp.Until(HasLeft);

        bool HasLeft() => table.Heard.Any(static message => message.Command == Command.QuitRoom);
    }

    [Fact]
    public void The_card_of_the_table_leaves_the_line_free_that_he_writes()
    {
        Hand.Tap(UIDataMgr.UILudo, "btnBet");
        Hand.See(UIDataMgr.UILDRoomInfo, "Rank");
        var (card, input) = (Hand.Part(UIDataMgr.UILDRoomInfo, "Panel")!, Scene.Find("m_input")!);
        Assert.True(card.LocalToWorld(card.Rect.Min).Y > input.LocalToWorld(input.Rect.Max).Y);
    }

    [Fact]
    public void Who_has_left_can_no_longer_be_thrown_at()
    {
        LDGiftManager.Inst.InitGiftData(new GameHall.PropResponse { Configs = { new GameHall.PropConfig { Id = 40001, Name = "tomato", currencyPrice = 20 } } });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameSendGifts);
        Hand.Tap(UIDataMgr.UIGameSendGifts, "btnDrop");
        TestApp.Run(0.5);
        Pointer.Tap(Scene.Current.Root.GetComponentsInChildren<UISendSelectItem>().Single(static row => row.Node.FindBelow("txtName")!.GetComponent<EmojiText.EmojiText>()!.Content == "Blue").Node);
        table.Say(Command.QuitRoom, new QuitRoomResponse { Roomid = 1, Idx = ScriptedTable.IdOf(ChessMapArea.Blue) });
        Hand.Tap(UIDataMgr.UIGameSendGifts, "btnSend");
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIGameSendGifts));
        Assert.DoesNotContain(table.Heard, static message => message.Command == Command.PlayerProp);
    }

    [Fact]
    public void Whoever_throws_at_everybody_just_when_one_more_comes_to_look_on_pays_nothing_that_he_hasnt_read()
    {
        LDGiftManager.Inst.InitGiftData(new GameHall.PropResponse { Configs = { new GameHall.PropConfig { Id = 40001, Name = "tomato", currencyPrice = 20 } } });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameSendGifts);
        Hand.See(UIDataMgr.UIGameSendGifts, "btnSend");
        TestApp.Run(1);
        var send = Hand.Part(UIDataMgr.UIGameSendGifts, "btnSend")!;
        var before = Game.AvailableToSendPlayers.Count;
        table.Say(Command.PlayerEnter, new GamePlayerEnterResponse { Player = new PlayerShowInfo { fPlayerInfo = new FPlayerShowInfo { Idx = 777, nikeName = "Cleo", faceUrl = "" }, sitNum = -1 } });
        Assert.Equal(before + 1, Game.AvailableToSendPlayers.Count);
        Pointer.Tap(send.LocalToWorld(send.Rect.Centre));
        TestApp.Run(0.7);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIGameSendGifts));
        Pointer.Tap(send.LocalToWorld(send.Rect.Centre));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIGameSendGifts));
    }

    [Fact]
    public void Whoever_chooses_at_whom_he_throws_means_the_name_that_stood_there()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameSendGifts);
        Hand.Tap(UIDataMgr.UIGameSendGifts, "btnDrop");
        TestApp.Run(1);
        var rows = Scene.Current.Root.GetComponentsInChildren<UISendSelectItem>().Select(static row => (row.Node, Name: NameIn(row))).ToArray();
        var place = rows[1].Node.LocalToWorld(rows[1].Node.Rect.Centre);
        table.Say(Command.QuitRoom, new QuitRoomResponse { Roomid = 1, Idx = Game.AvailableToSendPlayers.Single(player => player.ShowInfo?.fPlayerInfo.nikeName == rows[1].Name).Idx });
        Pointer.Tap(place);
        Assert.NotEqual(rows[2].Name, Hand.Text(UIDataMgr.UIGameSendGifts, "txtCurrentName"));
        TestApp.Run(1);
        Pointer.Tap(place);
        Assert.Equal(rows[2].Name, Hand.Text(UIDataMgr.UIGameSendGifts, "txtCurrentName"));

        static string NameIn(UISendSelectItem row) => row.Node.FindBelow("txtName")!.GetComponent<EmojiText.EmojiText>()!.Content;
    }

    [Fact]
    public void The_result_is_that_of_the_watched_player()
    {
        GameResults? results = null;
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, found => results = found);
        var message = new GameResultResponse { coinBox = new CoinBox() };
        message.Players.AddRange(new[] { Watched, ChessMapArea.Blue }.Select(colour => new PlayerShowInfo
        {
            fPlayerInfo = new FPlayerShowInfo { Idx = ScriptedTable.IdOf(colour), nikeName = "", faceUrl = "" },
        }));
        table.Send(Command.Gameresult, message);
        TestApp.Until(() => results != null);
        Assert.True(results!.isWin);
        Assert.Null(results.coinBox);
    }
}

/// <summary>The same with the real server: a stranger's game, played by the server, is watched to its end.</summary>
public sealed class WatchingTests
{
    [Fact]
    public void A_running_game_is_watched_until_its_result()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var coins = PlayerData.Inst.gold;
        var stranger = client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id);
        client.Server.Play((Purse purse) => purse.Give(stranger, "welcome", Reason.Welcome, Amount.Coins(1000)));
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Public, 100,
            [new TablePlayer(stranger, "Stranger", "", 1, false), new TablePlayer(900_000_001, "Computer", "", 1, true)])))!;
        GameResults? results = null;
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, found => results = found);

        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, stranger, -1);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);
        Assert.Equal((true, stranger, table.RoomId), (LDGameManager.Inst.IsWatching, LDGameManager.Inst.WatchPlayerId, LDGameManager.Inst.RoomInfo.roomId));
        Assert.Equal([PlayerData.Inst.id], LDGameManager.Inst.InSitePlayers.Values.Where(player => player.SitId == -1).Select(player => player.Idx));

        var isSaid = false;
        EventManager.AddEvent<GameRoomPlayerChatToAllRequestAndResponse>(EventEnum.PelmarChatRes, this, line => isSaid |= line.Idx == PlayerData.Inst.id && line.Msg == "icon_emoji_laugh");
        Hand.Tap(UIDataMgr.UILudo, "m_faceBtn");
        TestApp.Run(0.5);
        Pointer.Tap(Scene.FindComponent<EmojiItem>()!.Node);
        TestApp.Until(() => isSaid && !UIManager.Inst.ExistUI(UIDataMgr.UILDEmojiChat));

        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => GameNet.Inst.IsOpen() && !GameNet.Inst.IsRevertGame, TestApp.Standstill);
        TestApp.Until(() => results != null, TestApp.GameSpeed);
        Assert.Equal(results!.infos[0].info!.fPlayerInfo.Idx == stranger, results.isWin);
        var end = results.isWin ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss;
        Hand.See(end, "btn_again");
        Assert.Equal(("Back", false), (Hand.Text(end, "txt_again"), Hand.Shows(end, "btn_home")));
        Assert.Equal(coins, PlayerData.Inst.gold);
        client.AssertNothingFailed();
    }

    /// <summary>Nor lies the talk of the last one over the board.</summary>
    [Fact]
    public void What_he_has_begun_to_write_to_those_of_one_game_is_not_there_for_those_of_the_next()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        Watch("Ana");
        Hand.Type(UIDataMgr.UILudo, "m_input", "Well do");
        Hand.Tap(UIDataMgr.UILudo, "m_arrowBtn");
        Assert.True(Chat.GetChatOpen);
        LeaveTable.Ask();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && !UIManager.Inst.ExistUI(UIDataMgr.UILudo));

        Watch("Ben");
        Assert.Equal(("", false), (Chat.GetComponentInChildren<InputField>()!.Content, Chat.GetChatOpen));

        void Watch(string name)
        {
            var player = client.Server.Play((Accounts accounts) => accounts.Create(name, "", 81, 0).Id);
            client.Server.Play((Purse purse) => _ = purse.Give(player, "welcome", Reason.Welcome, Amount.Coins(1000)));
            client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Public, 100,
                [new TablePlayer(player, name, "", 1, false), new TablePlayer(900_000_001, "Computer", "", 1, true)])));
            MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, player, -1);
            TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing && LDGameManager.Inst.WatchPlayerId == player, TestApp.GameSpeed);
        }
    }

    static LudoChat Chat => UIManager.Inst.GetUI(UIDataMgr.UILudo)!.Node.GetComponentsInChildren<LudoChat>().Single();

    [Fact]
    public void What_hangs_on_a_plate_is_as_bright_for_whoever_looks_on()
    {
        const int Computer = 900_000_001, Rose = 40003;
        using var client = new TestClient();
        TestClient.LogIn();
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Normal, TableMode.Public, 100,
            [new TablePlayer(Computer, "Computer", "", 1, true), new TablePlayer(Computer + 1, "Other", "", 1, true)])))!;
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, Computer, -1);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing);
        client.Server.Play((GoodsCatalogue goods) =>
        {
            table.Throw(PlayerData.Inst.id, goods.Find(GoodsKind.Throws, Rose), [Computer]);
            return true;
        });
        var gift = ScriptedTable.Board.GetSeat(0)!.Node.Find("gift")!;
        TestApp.Until(() => gift.Find("m_giftItem")!.ActiveInHierarchy);
        Assert.Equal("btn white", gift.GetComponent<Image>()!.Style);
        Pointer.Tap(gift);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILDGift));
    }

    [Theory]
    [InlineData(TableMode.Public, true)]
    [InlineData(TableMode.Private, false)]
    public void A_friend_of_the_house_is_watched_where_everybody_may_look_on(TableMode mode, bool isAllowed)
    {
        const int Friend = 900_000_001;
        using var client = new TestClient();
        TestClient.LogIn();
        var stranger = client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, Friend));
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, mode, 0,
            [new TablePlayer(stranger, "Stranger", "", 1, false), new TablePlayer(Friend, "Computer", "", 1, true)])));
        GameHall.WatchGameResponse? answer = null;
        EventManager.AddEvent<GameHall.WatchGameResponse>(nameof(GameHall.Command.MatchWatch), this, reply => answer = reply);
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, Friend, -1);
        TestApp.Until(() => answer != null);
        Assert.Equal(isAllowed ? GameHall.ErrorCode.NoneErroe : GameHall.ErrorCode.WatchGamePrivate, answer!.Code);
    }

    [Fact]
    public void Whoever_looks_on_reads_what_a_throw_at_everybody_costs()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        TestApp.Until(() => LDGiftManager.Inst.GiftConfigs.Count > 0);
        var stranger = client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id);
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Normal, TableMode.Public, 0,
            [new TablePlayer(stranger, "Stranger", "", 1, false), new TablePlayer(900_000_001, "Computer", "", 1, true)])));
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, stranger, -1);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);

        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameSendGifts);
        Hand.See(UIDataMgr.UIGameSendGifts, "btnSend");
        var others = LDGameManager.Inst.AvailableToSendPlayers.Count;
        var sold = UIManager.Inst.GetUI(UIDataMgr.UIGameSendGifts)!.Node.GetComponentsInChildren<LDGameGiftItem>().Where(static cell => cell.Node.FindBelow("nodeCost")!.ActiveSelf).ToArray();
        Assert.NotEmpty(sold);
        Assert.All(sold, cell => Assert.Equal(KestroHelper.OptimizeMoney((long)LDGiftManager.Inst.GiftConfigs.Find(gift => gift.Name == cell.Node.Name)!.price * others), cell.Node.FindBelow("txtCost")!.GetComponent<Text>()!.Content));
    }

    [Fact]
    public void Computer_players_come_to_look_on_at_games_of_people()
    {
        using var client = new TestClient();
        for (var game = 0; game < 15; game++)
        {
            var stranger = client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id);
            client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Normal, TableMode.Public, 0,
                [new TablePlayer(stranger, "Stranger", "", 1, false), new TablePlayer(900_000_001, "Computer", "", 1, true)])));
        }
        client.Server.Advance(TimeSpan.FromSeconds(75));
        Assert.Contains(client.Server.Play((ComputerPlayers computers) => computers.All()), computer =>
            client.Server.Play((LudoTables tables) => tables.TableOf(computer.Id)) != null);
        client.AssertNothingFailed();
    }
}

using ChessGame;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The end of a game without a server: what is shown, and where each way leads.</summary>
public class ResultTests
{
    public ResultTests()
    {
        TestApp.Start();
        PlayerData.Inst.id = 1;
        PlayerData.Inst.SetMoney(5000, 0);
        GameData.Inst.m_ranks = [3600];
    }

    static LDRoomInfo Room => LDGameManager.Inst.RoomInfo;

    static UIDominoEndWin Window => Scene.FindComponent<UIDominoEndWin>()!;

    static void Show(UIData<GameResults> window, int mode, int players, int escaped = 0, SkinBox? chest = null)
    {
        Room.SetGameMode(mode);
        (Room.cost, Room.bet, Room.playerNum) = (1000, 1000, players);
        UIManager.Inst.ShowUIForms(window, new GameResults
        {
            gameID = GameID.LUDO,
            type = Room.MatchType,
            vipType = Room.vipmatchType,
            isWin = window == UIDataMgr.UIDominoEndWin,
            skinBoxInChessGame = chest,
            infos = [.. Enumerable.Range(1, players).Select(id => new GameResultInfo(false, id - 1, id <= 2 ? 700 : 0, new PlayerShowInfo
            {
                isQuit = id == escaped ? 1 : 0,
                fPlayerInfo = new FPlayerShowInfo { Idx = id, nikeName = $"player {id}" },
            }))],
        });
    }

    static void Tap(string button)
    {
        TestApp.Run(1);
        Pointer.Tap(Window.Node.FindBelow(button)!);
    }

    [Fact]
    public void Partners_share_a_place_and_the_prize_of_the_room_and_who_escaped_gets_none()
    {
        Show(UIDataMgr.UIDominoEndWin, LDRoomInfo.TeamMode, 4, escaped: 2);
        TestApp.Run(4);
        var teams = Window.Node.GetComponentsInChildren<EndTeamItem>();
        Assert.Equal([[1, 2], [3, 4]], teams.Select(team => team.Heads.Select(head => head.PlayerId)));
        Assert.Equal(["+3,600"], Prizes());
    }

    [Fact]
    public void The_face_of_who_does_not_want_to_be_seen_does_not_come_late()
    {
        using var pictures = new PictureServer();
        Show(UIDataMgr.UIDominoEndLoss, 0, 2);
        TestApp.Run(1);
        var head = Window.Node.GetComponentsInChildren<HeadInfo>().First(static head => head.PlayerId == 2);
        var face = pictures.AddPicture("/face.png", 40, 40);
        var player = new PlayerShowInfo { fPlayerInfo = new FPlayerShowInfo { Idx = 2, faceUrl = face } };
        head.Show(player);
        head.Show(player, isHidden: true);
        TestApp.Until(() => PictureDownloader.Inst.GetResCache(face, ResEnum.Heads) != null);
        Assert.Same(AssetLoader.GetMysteryMan(), head.Face.texture);
    }

    [Fact]
    public void The_end_keeps_clear_of_its_buttons_when_the_window_is_pulled_lower()
    {
        Pull(2400);
        Show(UIDataMgr.UIDominoEndLoss, 0, 4);
        TestApp.Run(1);
        var high = Place();
        Pull(1920);
        Assert.True(Place() > high);
        Pull(2400);
        Assert.Equal(high, Place());

        static float Place() => Window.Node.FindBelow("Panel")!.AnchoredPosition.Y;

        static void Pull(float height)
        {
            Scene.Current.Root.SizeDelta = new(1080, height);
            TestApp.Run(0.1);
        }
    }

    [Theory]
    [InlineData(2, 118)]
    [InlineData(4, 106)]
    public void Everybody_else_has_a_row_of_his_own(int players, float height)
    {
        Show(UIDataMgr.UIDominoEndLoss, 0, players);
        TestApp.Run(4);
        var rows = Window.Node.GetComponentsInChildren<UIGameEndPlayerInfo>();
        Assert.Equal(Enumerable.Repeat(height, players), rows.Select(row => row.Node.Size.Y));
        Assert.Equal(["+700", "+700"], Prizes());
    }

    [Fact]
    public void Only_a_chest_that_found_no_place_is_grey()
    {
        foreach (var (place, colour) in new[] { (1, SKColors.White), (100_002, SKColors.Gray), (2, SKColors.White) })
        {
            Show(UIDataMgr.UIDominoEndWin, 0, 2, chest: new SkinBox { Id = 1, Index = place });
            TestApp.Run(1);
            Assert.Equal(colour, Window.Node.FindBelow("chest")!.GetComponent<Image>()!.Color);
        }
    }

    /// <summary>Also whoever loses his first game has one.</summary>
    [Fact]
    public void The_way_to_the_chest_stands_whole_above_what_the_game_has_brought()
    {
        foreach (var window in new[] { UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss })
        {
            Show(window, 0, 2, chest: new SkinBox { Id = VornaSwagger.NewAccountSkinChestModel.Chest });
            TestApp.Run(4);
            var (chest, experience) = (Hand.Part(window, "btn_chest")!, UIManager.Inst.GetUI(window)!.Node.FindBelow("experience")!);
            Assert.True(chest.WorldCorners().Min(static corner => corner.Y) > experience.WorldCorners().Max(static corner => corner.Y), window.name);
        }
    }

    [Theory]
    [InlineData(LDRoomInfo.VipMode, 3)]
    [InlineData(0, 0)]
    public void At_a_VIP_table_the_others_wait_for_the_next_game(int mode, int heads)
    {
        Show(UIDataMgr.UIDominoEndWin, mode, 4);
        TestApp.Run(4);
        Assert.Equal(heads, Window.Node.FindBelow("vip_again")!.Children.Count(node => node.ActiveInHierarchy));
    }

    [Fact]
    public void Whoever_likes_somebody_just_when_a_finished_task_moves_him_away_likes_no_other()
    {
        Show(UIDataMgr.UIDominoEndWin, 0, 4);
        TestApp.Run(1);
        var likes = Window.Node.GetComponentsInChildren<EndHead>().Select(static head => head.Node).ToArray();
        FrameContext.Post(static () => EventManager.Inst.dailyTaskEvent.Invoke(new GameHall.DailyTaskResponse { Tasks = { new GameHall.DailyTask { State = 1 } } }));
        TestApp.Until(static () => Window.Node.FindBelow("node_task")!.ActiveSelf);
        Assert.All(likes, static head => Assert.True(Surprise.IsAt(head)));
        Assert.False(Surprise.IsAt(Window.Node.FindBelow("btn_again")));
        TestApp.Run(0.7);
        Assert.All(likes, static head => Assert.False(Surprise.IsAt(head)));
    }

    static IEnumerable<string> Prizes() => Window.Node.All().Where(node => node.Name == "rewardText" && node.ActiveInHierarchy).Select(node => node.GetComponent<Text>()!.Content);

    [Fact]
    public void A_team_comes_back_to_the_choice_with_its_stake()
    {
        Show(UIDataMgr.UIDominoEndWin, LDRoomInfo.TeamMode, 4);
        Tap("btn_again");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UISelectLudoPublic));
        Assert.Equal((SelectLudoType.TEAMUP, 1000L), (MatchLogic.Inst.matchData!.selectType, MatchLogic.Inst.matchData.bets));
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelectLudoPublic);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    [Theory]
    [InlineData(nameof(UIDominoEndWin), 10, true)]
    [InlineData("UIDominoEndLoss", 1000, true)]
    [InlineData("UIDominoEndLoss", 999, false)]
    public void A_winner_s_prize_can_be_on_its_way_but_who_lost_needs_the_stake(string window, long coins, bool plays)
    {
        using var client = new TestClient();
        TestClient.LogIn();
        TestClient.Settle();
        Show(window == nameof(UIDominoEndWin) ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss, 0, 2);
        TestApp.Run(1);
        TestClient.Settle();
        PlayerData.Inst.SetGold(coins);
        Pointer.Tap(Window.Node.FindBelow("btn_again")!);
        Assert.Equal((plays, !plays), (UIManager.Inst.ExistUI(UIDataMgr.UIMatching), UIManager.Inst.ExistUI(UIDataMgr.UIMain)));
    }

    static void LetTheNextGameStartByItself()
    {
        var hall = Game.GameHallMgr.Inst ?? Scene.Find("GameMain")!.AddComponent<Game.GameHallMgr>();
        hall.Init();
        var switches = new GameHallV2.FunctionOpenConfigResponse();
        switches.functionOpenStatus.Add(new() { functionOpenType = Common.FunctionOpenType.AutoPlayAgain, Open = true });
        Game.DynamicConfigFSMgr.Inst.InitConfigData(Game.DynamicConfigFSMgr.OpenFunctions, switches);
        EventManager.Inst.PlayAgainCountEvent.Invoke(new() { waitingTime = 8 });
    }

    [Fact]
    public void The_next_game_starts_by_itself_when_the_server_wants_that()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        TestClient.Settle();
        LetTheNextGameStartByItself();
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        TestApp.Run(0.1);
        Assert.Equal("(8 s)", Window.Node.FindBelow("txt_count")!.GetComponent<Text>()!.Content);
        TestApp.Run(7.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMatching));
        TestApp.Run(1);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMatching));
    }

    [Fact]
    public void Nobody_is_called_to_the_next_game_or_to_the_hall_while_he_shares_his_result()
    {
        LetTheNextGameStartByItself();
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        Tap("btn_share");
        TestApp.Run(40);
        // He puts the game away to show the picture to somebody.
        EventManager.Inst.onApplicationResume.Invoke(5);
        TestApp.Run(1);
        Assert.Equal((true, true), (UIManager.Inst.ExistUI(UIDataMgr.UIShareTools), UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin)));
    }

    [Fact]
    public void Nobody_is_called_to_the_next_game_while_he_looks_for_company()
    {
        LetTheNextGameStartByItself();
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        Tap("btn_rooms");
        TestApp.Run(40);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin));
    }

    [Fact]
    public void Nobody_is_called_to_the_next_game_or_to_the_hall_while_he_looks_at_whom_he_has_played_with()
    {
        LetTheNextGameStartByItself();
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        TestApp.Run(2);
        Pointer.Tap(Window.Node.GetComponentsInChildren<HeadInfo>().Single(static head => head.PlayerId == 2).Node);
        TestApp.Run(40);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPlayerInfoPagePopUp);
        Hand.See(UIDataMgr.UIDominoEndWin, "btn_again");
    }

    [Fact]
    public void Nobody_is_taken_from_a_conversation_that_he_has_begun_after_the_game_and_behind_it_is_the_hall()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UILudo);
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        TestApp.Run(2);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(new() { Idx = 2, nikeName = "player 2" }));
        TestApp.Run(40);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIPrivateChatSession));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    [Fact]
    public void From_a_card_that_he_reads_after_the_game_he_comes_into_a_room()
    {
        LetTheNextGameStartByItself();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILudo);
        Assert.True(UIManager.Inst.StaysAtTable());
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        TestApp.Run(2);
        Pointer.Tap(Window.Node.GetComponentsInChildren<HeadInfo>().Single(static head => head.PlayerId == 2).Node);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp));
        Assert.False(UIManager.Inst.StaysAtTable());
    }

    [Theory]
    [InlineData(10, false, true)]
    [InlineData(60, false, false)]
    [InlineData(10, true, false)]
    public void The_next_round_of_bingo_takes_no_stake_from_somebody_who_has_left_his_cards(int seconds, bool hasLeft, bool starts)
    {
        LetTheNextGameStartByItself();
        Pointer.Tap(default(System.Numerics.Vector2));
        TestApp.Run(seconds);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndLoss, new GameResults { gameID = GameID.BINGO, hasLeft = hasLeft });
        TestApp.Run(0.1);
        Assert.Equal(starts, Hand.Shows(UIDataMgr.UIDominoEndLoss, "txt_count"));
    }

    [Fact]
    public void Before_the_next_round_of_bingo_one_reads_what_all_its_cards_cost()
    {
        LetTheNextGameStartByItself();
        NewModuelLogic.Inst.LogicData.Configs = [new() { accountAnimationType = GameHall.AccountAnimationType.PlayAgainGuideAnimation }];
        Pointer.Tap(default(System.Numerics.Vector2));
        NewModuelLogic.Inst.AccountAnimationRecordResponse(new());
        BingoLogic.Inst.RequestMatchBingo(200, 1, 3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndLoss, new GameResults { gameID = GameID.BINGO });
        TestApp.Run(0.5);
        Assert.Equal("Next game in 8 s for 600 coins", Hand.Text(UIDataMgr.UIDominoEndLoss, "againHint/node/txt"));

        // Once is enough, however soon he goes on.
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIDominoEndLoss);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndLoss, new GameResults { gameID = GameID.BINGO });
        TestApp.Run(0.5);
        Assert.False(Hand.Shows(UIDataMgr.UIDominoEndLoss, "againHint/node"));
    }

    [Fact]
    public void Nobody_reads_that_the_next_game_begins_when_its_count_has_been_stopped()
    {
        LetTheNextGameStartByItself();
        NewModuelLogic.Inst.LogicData.Configs = [new() { accountAnimationType = GameHall.AccountAnimationType.PlayAgainGuideAnimation }];
        NewModuelLogic.Inst.AccountAnimationRecordResponse(new());
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        TestApp.Run(0.5);
        Assert.True(Hand.Shows(UIDataMgr.UIDominoEndWin, "againHint/node"));
        Tap("btn_share");
        Assert.False(WindowMotion.IsShown(Window.Node.FindBelow("againHint")!.FindBelow("node")!));
    }

    [Fact]
    public void Whoever_does_nothing_is_back_in_the_hall_also_after_a_pause_of_the_computer()
    {
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        TestApp.Run(10);
        EventManager.Inst.onApplicationResume.Invoke(5);
        TestApp.Run(19);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin));
        TestApp.Run(2);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    [Fact]
    public void The_piggy_bank_and_the_journey_fill_from_where_they_stood_before_the_game()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndWin, new GameResults
        {
            gameID = GameID.LUDO,
            isWin = true,
            coinBox = new CoinBox { limitNum = 1000, beforeNum = 200, currentNum = 350, addNum = 150 },
            TFPower = new Common.GameTFPower { addPower = 5, curPower = 25, maxPower = 50 },
        });
        Assert.Equal(("200/1,000", "20/50"), Told());
        TestApp.Run(6);
        Assert.Equal(("350/1,000", "25/50"), Told());
        Assert.Equal("+5", Hand.Text(UIDataMgr.UIDominoEndWin, "vfx_add/Text"));
        Hand.See(UIDataMgr.UIDominoEndWin, "btn_piggy");
        Assert.False(VornaTravelData.AreGamesSpent);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndWin, new GameResults { gameID = GameID.LUDO, isWin = true, TFPower = new Common.GameTFPower { curPower = 50, maxPower = 50 } });
        Assert.True(VornaTravelData.AreGamesSpent);

        static (string Savings, string Energy) Told() => (Hand.Text(UIDataMgr.UIDominoEndWin, "piggy_progress/text"), Hand.Text(UIDataMgr.UIDominoEndWin, "travel_progress/text"));
    }

    /// <summary>The light comes when the coins are in, and at once when none fitted in any more.</summary>
    [Theory]
    [InlineData(800, 1000, 4, false)]
    [InlineData(800, 1000, 5, true)]
    [InlineData(1000, 1000, 3, true)]
    [InlineData(200, 350, 5, false)]
    public void A_full_piggy_bank_lights_up(int before, int now, double seconds, bool isLit)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndLoss, new GameResults { gameID = GameID.LUDO, coinBox = new CoinBox { limitNum = 1000, beforeNum = before, currentNum = now, addNum = now - before } });
        TestApp.Run(seconds);
        Assert.Equal(isLit, Hand.Shows(UIDataMgr.UIDominoEndLoss, "piggy_progress/full"));
    }

    [Fact]
    public void A_bingo_result_tells_places_and_finds_and_a_refused_rematch_leads_to_the_hall()
    {
        PlayerData.Inst.LastWinMoney = 4000;
        BingoLogic.Inst.LogicData.RoomData = new BingoGame.QuickEnterRoomResponse { winMoneys = [900, 600, 400, 200, 100] };
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndWin, new GameResults
        {
            gameID = GameID.BINGO,
            winsInBingoGame = [2, 5],
            rewardsInBingoGame = [new() { Enum = BingoGame.RewardEnum.Coin, Num = 300 }, new() { Enum = BingoGame.RewardEnum.Tip, Num = 1 }],
        });
        TestApp.Run(1.5);
        Assert.Equal(["5", "300", "1"], Window.Node.All().Where(node => node.Name == "m_laebl" && node.ActiveInHierarchy).Select(node => node.GetComponent<Text>()!.Content));
        Assert.Equal(1000, PlayerData.Inst.LastWinMoney);
        Tap("btn_again");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin));
        EventManager.Inst.OnBingoPlayAgain.Invoke(false);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    [Fact]
    public void Whoever_wants_another_bingo_while_the_hall_is_away_reads_why_none_begins()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndLoss, new GameResults { gameID = GameID.BINGO });
        Tap("btn_again");
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == LocalizationManager.GetLocalizationToastData("ids_toast_noNetError"));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndLoss));
    }

    [Fact]
    public void A_mark_that_comes_too_late_leads_nobody_out_of_the_result_of_bingo()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndLoss, new GameResults { gameID = GameID.BINGO });
        TestApp.Run(0.5);
        Pointer.Tap(Window.Node.FindBelow("btn_home")!);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndLoss));
        Tap("btn_home");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    [Theory]
    [InlineData(GameUserPerform.SendGift, 0, false)]
    [InlineData(GameUserPerform.SendGift | GameUserPerform.SendMsg, 0, true)]
    [InlineData(GameUserPerform.None, 100, true)]
    public void Whoever_has_talked_or_played_much_is_invited_to_a_voice_room_once_a_day(GameUserPerform done, int chance, bool isInvited)
    {
        LDGameManager.Inst.SetGamePopUpConfig(new GamePopUpConfig
        {
            dailyPopUps = 1,
            gameSettlementSwitch = true,
            gameSettlementLimit = 2,
            gameSettlementPopupConfigs = { new() { Id = 2, Weight = 1 }, new() { Id = 4, Weight = 1 } },
            gameNumSwitch = true,
            gameNumPopupConfigs = { new() { gameNum = 1, Probability = chance } },
        });
        LDGameManager.Inst.AddPelmarUserPerform(done);
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        TestApp.Run(2);
        Assert.Equal(isInvited, UIManager.Inst.ExistUI(UIDataMgr.UIInviteChatRoom));
        if (isInvited)
            Hand.See(UIDataMgr.UIInviteChatRoom, "btn_confirm");
        TestApp.Run(8);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIInviteChatRoom));
        Show(UIDataMgr.UIDominoEndWin, 0, 2);
        Assert.Equal(!isInvited && chance > 0, UIManager.Inst.ExistUI(UIDataMgr.UIInviteChatRoom));
    }
}

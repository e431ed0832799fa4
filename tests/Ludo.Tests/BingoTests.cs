using System.Text.Json;
using BingoGame;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Rounds of bingo with the real server, as somebody plays them who sees everything.</summary>
public sealed class BingoTests : IDisposable
{
    const int Cards = 2, LongestWait = 20;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static IEnumerable<int> Marks => BingoPlayer.Cards.SelectMany(static card => card.GameMap.Grids).Where(static cell => cell.Click).Select(static cell => cell.Num);

    static bool IsOver => BingoPlayer.IsOver;

    void Seek(int cards = Cards)
    {
        client.Open("player");
        TestClient.LogIn();
        ServerTime.Follow(client);
        TestApp.Until(static () => BingoMatchData.KnowsBingo);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        TestApp.Run(1);
        Pointer.Tap(Hand.Part(UIDataMgr.UIBingoMatching, "cards")!.Children[cards - 1]);
        Hand.Tap(UIDataMgr.UIBingoMatching, "_startBtn");
        // The first news brings the clock too.
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIBingoMatchWait, "_bingos").Length > 0);
        Assert.NotEmpty(Hand.Text(UIDataMgr.UIBingoMatchWait, "_remainingtime"));
    }

    void Begin()
    {
        Seek();
        Assert.InRange(int.Parse(Hand.Text(UIDataMgr.UIBingoMatchWait, "_remainingtime")), 1, LongestWait);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo));
        Assert.Equal(Cards, BingoPlayer.Cards.Count());
    }

    static void Play(double seconds)
    {
        for (var second = 0; second < seconds && !IsOver; second++)
        {
            TestApp.Run(1, 0.1);
            BingoPlayer.TapWhatIsThere();
        }
        TestClient.Settle();
    }

    [Fact]
    public void A_round_costs_its_stake_and_brings_what_its_result_says()
    {
        Begin();
        var (me, before) = (PlayerData.Inst.id, client.CoinsOf(PlayerData.Inst.id));
        GameResultResponse? result = null;
        EventManager.Inst.OnBingoGameRes += reply => result = reply;
        var prizes = BingoLogic.Inst.LogicData.RoomData!.winMoneys;
        Play(400);
        TestApp.Until(static () => IsOver);
        var found = result!.Rewards.Where(static reward => reward.Enum == RewardEnum.Coin).Sum(static reward => reward.Num);
        Assert.Equal(before + found + (result.Wins ?? []).Sum(place => prizes[place - 1]), client.CoinsOf(me));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_lost_his_place_with_his_line_soon_reads_that_he_has_his_coins_back()
    {
        Seek();
        var isBack = false;
        EventManager.AddEvent<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, this, _ => isBack = true);
        client.LoseLine();
        TestApp.Until(() => isBack, TestApp.Standstill);
        TestApp.Run(6);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UISelect));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whether_to_wait_for_the_line_can_be_answered_and_is_asked_no_more_when_it_is_back()
    {
        Seek();
        client.StopServer();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIReconnectBox));
        TestApp.Run(6);
        var isCovered = UIManager.Inst.ExistUI(UIDataMgr.UIReconnect);
        client.StartServer();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Assert.Equal((false, false), (isCovered, UIManager.Inst.ExistUI(UIDataMgr.UIReconnectBox)));
    }

    [Fact]
    public void Helpers_that_are_new_for_one_are_not_new_for_a_friend_on_the_same_computer()
    {
        const int Star = 8;
        var own = GameData.Inst.m_deviceId;
        // Before the update they were counted for the whole computer.
        PlayerPrefs.SetInt("BingoMyPropRedDotStatus", 1);
        PlayerPrefs.SetInt("BingoProp_0", 2);
        TestClient.LogIn();
        Assert.Equal((true, 2), New);
        BingoMatchLogic.Inst.LogicData.SetMyPropNumInfo([Star], [3]);
        PlayAs("device of Ben");
        Assert.Equal((false, 0), New);
        PlayAs(own);
        Assert.Equal((true, 5), New);

        static void PlayAs(string device)
        {
            LoginHttpRequest.Inst.LoginOut();
            TestApp.Run(0.5);
            GameData.Inst.m_deviceId = device;
            TestClient.LogIn();
        }
    }

    static (bool, int) New => (BingoMatchLogic.Inst.LogicData.GetBingoMyPropRedDotStatus, BingoMatchData.NewIn(0));

    [Fact]
    public void Each_of_his_helpers_says_what_it_does()
    {
        TestClient.LogIn();
        BingoMatchLogic.Inst.LogicData.HelpersTab = 1;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameProps, true);
        Hand.See(UIDataMgr.UIGameProps, "own/rows");
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIGameProps, "own/rows")!.Children.All(static row => row.Find<Text>("Tip")!.Content.Length > 0));
    }

    [Fact]
    public void A_chosen_stake_stays_also_when_the_line_was_lost_or_he_was_in_the_shop()
    {
        client.Open("player");
        TestClient.LogIn();
        client.Server.Play(static (LocalServer.Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, LocalServer.Levels.ExperienceFor(10)));
        client.Server.Play(static (LocalServer.Purse purse) => _ = purse.Give(PlayerData.Inst.id, "a rich aunt", LocalServer.Reason.Welcome, LocalServer.Amount.Coins(300_000)));
        client.Open("player");
        TestClient.LogIn();
        TestApp.Until(static () => BingoMatchData.KnowsBingo);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        TestApp.Run(1);
        var proposed = Hand.Text(UIDataMgr.UIBingoMatching, "total");
        Assert.Equal("2,000", proposed);
        Hand.Tap(UIDataMgr.UIBingoMatching, "_addBtn");
        var total = Hand.Text(UIDataMgr.UIBingoMatching, "total");
        Assert.NotEqual(proposed, total);
        Hand.Tap(UIDataMgr.UIBingoMatching, "Gold/btn_add");
        TestApp.Run(1);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Run(1);
        Assert.Equal(total, Hand.Text(UIDataMgr.UIBingoMatching, "total"));
        var isTold = false;
        EventManager.Inst.BingoMatchConfigRes += _ => isTold = true;
        HallNet.Inst.Reconnect();
        TestApp.Until(() => isTold, TestApp.Standstill);
        TestClient.Settle();
        Assert.Equal(total, Hand.Text(UIDataMgr.UIBingoMatching, "total"));
    }

    [Theory]
    [InlineData("m_coins", "coinDrop")]
    [InlineData("m_chest", "dropList")]
    public void The_back_key_puts_away_what_a_round_brings_and_leaves_the_page_open(string button, string list)
    {
        client.Open("player");
        TestClient.LogIn();
        TestApp.Until(static () => BingoMatchData.KnowsBingo);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        Hand.Tap(UIDataMgr.UIBingoMatching, button);
        Hand.See(UIDataMgr.UIBingoMatching, list);
        Keys.Press("Escape");
        TestApp.Run(0.5);
        Assert.Equal((true, false), (UIManager.Inst.ExistUI(UIDataMgr.UIBingoMatching), Hand.Shows(UIDataMgr.UIBingoMatching, list)));
    }

    [Fact]
    public void Whoever_shakes_the_tree_pays_once_though_the_answer_got_lost()
    {
        const string Draw = VornaSwagger.VornaSwaggerProtocal.MiniGameDraw;
        client.Open("player");
        TestClient.LogIn();
        var before = client.CoinsOf(PlayerData.Inst.id);
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold(Draw));
        PlazaHttpRequest.RequestBingoDraw(1);
        TestApp.Until(() => client.Server.Play(static (LocalServer.LateAnswers late) => late.Waiting) > 1, TestApp.Standstill);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release(Draw));
        TestClient.Settle();
        Assert.Equal(before - 1_000, client.CoinsOf(PlayerData.Inst.id));
    }

    /// <summary>He has paid for something else in this moment.</summary>
    [Fact]
    public void Whoever_has_too_few_coins_left_for_the_tree_reads_that()
    {
        client.Open("player");
        TestClient.LogIn();
        var (me, coins) = (PlayerData.Inst.id, client.CoinsOf(PlayerData.Inst.id));
        client.Server.Play((LocalServer.Purse purse) => purse.Take(me, LocalServer.Reason.Shop, LocalServer.Amount.Coins(coins)));
        PlazaHttpRequest.RequestBingoDraw(1);
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "You have too few coins for that");
    }

    [Theory]
    [InlineData(PersistPathFile.BingoVipRoomConfig, ResourcesFile.BingoVipRoomCofig)]
    [InlineData(PersistPathFile.BingoMatchGameConfig, ResourcesFile.BingoMactchCofig)]
    public void The_prices_that_the_app_brings_are_those_of_the_server(string kept, string packaged)
    {
        client.Open("player");
        TestClient.LogIn();
        TestApp.Until(() => Utils.ReadFileTextFromCache(kept) is { Length: > 0 });
        Assert.Equal(Utils.ReadFileTextFromCache(kept), AssetLoader.LoadText(packaged).Trim());
    }

    [Fact]
    public void The_cards_are_as_they_were_after_every_way_back()
    {
        Begin();
        Play(80);
        int[] marks = [.. Marks];
        Assert.True(marks.Length > Cards);

        var returns = 0;
        EventManager.Inst.BingoEnterRoom += _ => returns++;
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => returns > 0, TestApp.Standstill);
        Assert.Equal(marks, Marks);

        client.Open("player", withStart: true);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo));
        Assert.Equal(marks, Marks);
        client.AssertNothingFailed();
    }

    /// <summary>On a slow line his round is told to him again when he has already turned to something there.</summary>
    [Fact]
    public void What_somebody_opens_as_soon_as_he_is_back_at_his_round_stays_open()
    {
        Begin();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        var returns = 0;
        EventManager.Inst.BingoEnterRoom += _ => returns++;
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Gateway)));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        var soon = Clock.RealTime + 1;
        TestApp.Until(() => Clock.RealTime > soon);
        Keys.Press("Escape");
        TestApp.Until(static () => UIManager.Inst.Question != null);
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Gateway)));
        TestApp.Until(() => returns > 0);
        TestClient.Settle();
        Assert.Equal("table_stay", UIManager.Inst.Question?.TextCancel);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(40, false)]
    [InlineData(40, true)]
    [InlineData(420, false)]
    public void Behind_another_page_a_round_goes_on_and_its_result_waits(int seconds, bool breaks)
    {
        Begin();
        Play(20);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        for (var second = 0; second < seconds; second += 2)
        {
            if (breaks && second == seconds / 2)
                EventManager.Inst.lostNet.Invoke();
            TestApp.Run(2, 0.25);
        }
        // The line tries again by the machine's clock, and hours of game can pass until then.
        TestApp.Until(static () => GatewayNet.Inst.IsDispose || GatewayNet.Inst.IsConnected, TestApp.Standstill);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIMedalRank))
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(static () => IsOver || UIManager.Inst.ExistUI(UIDataMgr.UIBingo));
        TestClient.Settle();
        Play(400);
        TestApp.Until(static () => IsOver);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_comes_back_to_a_round_that_nobody_remembers_reads_that_it_is_over()
    {
        Begin();
        BingoLogic.Inst.LogicData.RoomData!.leftBingo = 0;
        BingoLogic.Inst.LogicData.BingoRoomMessage.RoomId = 1;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMsgBox, "txt_content") == "This game is over");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    [Fact]
    public void Numbers_that_were_called_while_nobody_looked_can_still_be_marked()
    {
        Begin();
        TestApp.Run(3);
        var game = BingoLogic.Inst.LogicData.GameData!;
        // Now and then hardly any of the first numbers stands on his cards.
        int[] missed = [.. game.allBolls.Intersect(game.gameMaps.SelectMany(static card => card.Grids).Where(static cell => !cell.Click).Select(static cell => cell.Num)).Take(2)];
        Scene.Current.SetPaused(true);
        for (var left = game.startTime + Array.IndexOf(game.allBolls, missed[^1]) * 5_000 - TimeHelper.ServerMilliseconds; left > 0; left -= 1_000, Echo.Await())
            TestApp.Server!.Advance(TimeSpan.FromSeconds(1));
        Scene.Current.SetPaused(false);
        HallNet.Inst.SendTimeSync();
        Play(4);
        Assert.Superset(missed.ToHashSet(), Marks.ToHashSet());
    }

    [Fact]
    public void A_card_that_came_without_any_mark_is_reported()
    {
        Begin();
        var room = BingoLogic.Inst.LogicData.RoomData!;
        room.Gamedata.gameMaps[0].Grids.ForEach(static cell => cell.Click = false);
        EventManager.Inst.BingoEnterRoom.Invoke(room);
        TestApp.Until(() => client.ServerLog.Contains("Bingo Map Data Exception:[{"));
    }

    [Fact]
    public void A_mark_that_was_not_called_goes_again()
    {
        Begin();
        var cell = BingoPlayer.Cards.First().Node.GetComponentsInChildren<BingoGridWidget>().First(static cell => !cell.Info.Click && !BingoPlayer.Cards.First().IsCalled(cell.Info.Num));
        Pointer.Tap(cell.Node);
        TestApp.Run(0.2);
        Assert.True(cell.Node.Find("mark")!.ActiveSelf);
        TestApp.Run(2.5);
        Assert.False(cell.Node.Find("mark")!.ActiveSelf || cell.Info.Click);
    }

    [Fact]
    public void A_mark_shows_what_it_brings_with_VIP_and_the_potion()
    {
        Begin();
        var me = PlayerData.Inst.id;
        var day = TimeSpan.FromDays(1);
        client.Server.Play((LocalServer.Purse purse) => purse.Give(me, "test", LocalServer.Reason.Event, new(GoodsKind.Vip, 2, For: day), new(GoodsKind.DoubleExperience, For: day)));
        var marks = new List<long>();
        EventManager.Inst.OnBingoGridClick += mark => marks.Add(mark.Exp);
        for (var second = 0; second < 100 && marks.Count == 0; second++)
            Play(1);
        Assert.Equal(26, marks[0]);
    }

    [Fact]
    public void Where_frames_take_long_a_number_is_called_no_later_than_for_the_others()
    {
        const double Slow = 0.2, Pause = 5;
        Begin();
        var late = new List<double>();
        EventManager.Inst.BingoBallOut += (_, _) => late.Add((TimeHelper.ServerSeconds - BingoLogic.Inst.LogicData.GameStartTime) % Pause);
        for (var passed = 0.0; passed < 4 * Pause; passed += Slow)
        {
            client.Server.Advance(TimeSpan.FromSeconds(Slow));
            Scene.Current.Step(Slow);
            TestClient.Settle();
        }
        Assert.InRange(late.Count, 3, 5);
        Assert.All(late, static seconds => Assert.Equal(0, seconds));
    }

    [Fact]
    public void Quick_marks_dont_hide_each_others_experience()
    {
        Begin();
        var card = BingoPlayer.Cards.First();
        foreach (var (x, y, signs) in new[] { (0, 1, 1), (1, 1, 1), (1, 4, 2) })
        {
            card.Find(x, y)!.Confirm(new ClickResponse { Exp = 10 });
            TestApp.Run(0.1);
            Hand.Draw($"marks {x} {y}");
            Assert.Equal(signs, card.Node.GetComponentsInChildren<Text>().Count(static text => text.Content == "Exp +10"));
        }
    }

    [Fact]
    public void A_tap_between_the_settings_leaves_them_open()
    {
        Begin();
        Hand.Tap(UIDataMgr.UIBingo, "btn_setting");
        Pointer.Tap(Hand.Part(UIDataMgr.UIBingo, "node_setting/node")!);
        Hand.See(UIDataMgr.UIBingo, "node_setting/node");
        Hand.Tap(UIDataMgr.UIBingo, "btn_setting_close");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIBingo, "node_setting"));
    }

    [Fact]
    public void A_face_that_moves_moves_in_the_list_of_a_round_too()
    {
        Begin();
        var other = BingoLogic.Inst.LogicData.RoomData!.Players.First(static player => player.Idx != PlayerData.Inst.id);
        other.dynamicHeaderUrl = JsonSerializer.Serialize(new DynamicImageModel { ImageUrl = other.faceUrl, ImageFrames = 4, ImageFrameRate = 10, IsShow = true });
        Hand.Tap(UIDataMgr.UIBingo, "Top/node_top3");
        var face = UIManager.Inst.GetUI(UIDataMgr.UIBingo)!.Node.GetComponentsInChildren<HeadInfo>().First(head => head.PlayerId == other.Idx).Face;
        var before = face.UvRect;
        TestApp.Until(() => face.UvRect != before);
    }

    [Fact]
    public void A_helper_says_that_it_rests_as_long_as_marks_dont_count()
    {
        Begin();
        var (rests, charge) = (LocalizationManager.GetLocalizationData("bingo_rests").Split('{')[0], "node_prop/charge");
        BingoLogic.Inst.LogicData.AutoUseProp = true;
        for (var second = 0; second < 200 && !Hand.Text(UIDataMgr.UIBingo, charge).StartsWith(rests, StringComparison.Ordinal); second++)
            Play(1);
        Assert.StartsWith(rests, Hand.Text(UIDataMgr.UIBingo, charge));
        Hand.Draw("rests");
        // The ring runs empty as evenly as the time goes.
        TestApp.Run(6);
        TestApp.Until(static () => Math.Abs(BingoLogic.Inst.LogicData.PropData!.CdProgress - Hand.Part(UIDataMgr.UIBingo, "btn_prop/progress")!.GetComponent<Image>()!.FillAmount) < 0.1f);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIBingo, charge) == TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_marks"), 0, 3));
    }

    [Fact]
    public void The_tip_about_the_helper_that_is_sold_covers_no_button_and_can_be_closed()
    {
        Seek(4);
        Hand.See(UIDataMgr.UIBingo, "btn_arrow");
        Assert.False(Hand.Shows(UIDataMgr.UIBingo, "btn_purchase"));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIBingo, "node_purchase_tip"));
        Hand.See(UIDataMgr.UIBingo, "node_purchase_tip");
        Hand.See(UIDataMgr.UIBingo, "btn_purchase");
        Assert.All(UIManager.Inst.GetUI(UIDataMgr.UIBingo)!.Node.GetComponentsInChildren<Button>(), static button => Assert.True(Pointer.Reaches(button.Node), button.Node.Path));
        Hand.Tap(UIDataMgr.UIBingo, "node_purchase_tip/btn_close");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIBingo, "node_purchase_tip"));
    }

    [Fact]
    public void Helpers_are_offered_until_the_last_card_has_its_bingo()
    {
        Begin();
        foreach (var card in BingoLogic.Inst.LogicData.GameData!.gameMaps)
        {
            Assert.True(Hand.Shows(UIDataMgr.UIBingo, "node_prop"));
            card.Bingo = card.Index + 1;
            EventManager.Inst.OnBingoRes.Invoke(new BingoResponse { Index = card.Index, winIndex = card.Bingo });
        }
        TestApp.Run(3);
        Assert.False(Hand.Shows(UIDataMgr.UIBingo, "node_prop"));
        Hand.Draw("all won");
    }

    [Fact]
    public void Whoever_closes_the_window_in_a_round_is_asked_first_whatever_he_is_reading()
    {
        Begin();
        const string other = "gambling_bankdown_tip";
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = other });
        Assert.True(GameWindow.StaysOpen!());
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_cancel");
        TestApp.Until(static () => UIManager.Inst.Question?.TextValue == other);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_cancel");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Assert.True(GameWindow.StaysOpen!());
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => !GatewayNet.Inst.IsConnected);
        Assert.False(GameWindow.StaysOpen?.Invoke() == true);
    }

    [Fact]
    public void Whoever_loses_the_line_with_his_wish_for_another_round_gets_it_all_the_same()
    {
        client.Open("player");
        TestClient.LogIn();
        TestApp.Until(static () => BingoLogic.Inst.LogicData.BingoMatchConfig?.bingoMatchConfigs.Count > 0);
        var stake = BingoLogic.Inst.LogicData.BingoMatchConfig!.bingoMatchConfigs[0];
        BingoLogic.Inst.RequestMatchBingo(stake.gamePay, stake.Degree, 1);
        BingoLogic.Inst.RequestCancelMatchBingo();
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndWin, new GameResults { gameID = GameID.BINGO, isWin = true, winsInBingoGame = [1] });
        Hand.See(UIDataMgr.UIDominoEndWin, "btn_again");
        TestApp.Run(3);
        Pointer.Tap(Hand.Part(UIDataMgr.UIDominoEndWin, "btn_again")!);
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingoMatchWait));
    }

    /// <summary>The same holds for whoever has left his round on a dead line.</summary>
    [Theory]
    [InlineData(SelectLudoType.PUBLIC, "Start")]
    [InlineData(SelectLudoType.PRIVATE, "Private")]
    [InlineData(SelectLudoType.TEAMUP, "Create")]
    [InlineData(null, "")]
    public void Whoever_closed_the_question_about_his_round_finds_back_when_he_wants_to_play(SelectLudoType? way, string button)
    {
        Begin();
        client.Open("player", withStart: true);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_exit");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        if (way is { } kind)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, new SelectLudoData(false, 2, 500, GameMode.PELMARI_1v1, 0, 0, GameHall.GameType.Master, kind));
            UIManager.Inst.CloseUIForms(UIDataMgr.UIH5RulePopUp);
            Hand.Tap(UIDataMgr.UISelectLudoPublic, $"node_button/{button}");
            Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        }
        else
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
            Hand.Tap(UIDataMgr.UIBingoMatching, "_startBtn");
        }
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_chosen_the_wrong_stake_can_end_his_search_as_soon_as_he_sees_it()
    {
        client.Open("player");
        TestClient.LogIn();
        TestApp.Until(static () => BingoMatchData.KnowsBingo);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        TestApp.Run(1);
        Pointer.Tap(Hand.Part(UIDataMgr.UIBingoMatching, "_startBtn")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingoMatchWait));
        TestApp.Run(0.35);
        var close = Hand.Part(UIDataMgr.UIBingoMatchWait, "_Close")!;
        Pointer.Tap(close.LocalToWorld(close.Rect.Centre));
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIBingoMatchWait));
    }

    [Fact]
    public void Whoever_seeks_another_round_while_news_of_the_last_one_are_on_their_way_keeps_his_place()
    {
        Seek();
        Hand.Tap(UIDataMgr.UIBingoMatchWait, "_Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIBingoMatchWait));
        TestClient.Settle();
        HallNet.Inst.PauseMsgCenter();
        client.Server.Play(static (LocalServer.OnlinePlayers online) => online.Send(PlayerData.Inst.id, new BingoMatchGameInfoResponse { currentPlayerNum = 2, totalBingos = 3 }));
        Pointer.Tap(Hand.Part(UIDataMgr.UIBingoMatching, "_startBtn")!);
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo));
    }

    [Fact]
    public void Nobody_is_asked_whether_he_leaves_a_round_that_is_over()
    {
        Begin();
        EventManager.Inst.OnBingoGameRes.Invoke(new GameResultResponse { Wins = [1], exitDelay = true });
        EventManager.Invoke(EventEnum.INPUT_ESC);
        TestApp.Run(0.5);
        Assert.Equal(["UIBingo"], UIManager.Inst.OpenNames);
        TestApp.Until(static () => IsOver);
    }
}

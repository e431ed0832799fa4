using MiniBetGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Cards;

namespace Vorna.Tests;

public sealed class CardPartyTests : IDisposable
{
    const int Riches = 3_000_000;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    void GiveCoins(int coins) => client.Server.Play((Purse purse) => _ = purse.Give(PlayerData.Inst.id, "a rich aunt", Reason.Welcome, Amount.Coins(coins)));

    void Enter(int coins = Riches)
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        if (coins > 0)
            GiveCoins(coins);
        GamblingLogic.Inst.StartGame();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGambling));
    }

    [Fact]
    public void Whoever_goes_to_the_cards_can_tap_them_as_soon_as_he_sees_them()
    {
        Enter();
        Assert.False(Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UIGambling)!.Node));
    }

    static string? ShownToast => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content;

    [Fact]
    public void Whoever_does_not_reach_the_cards_reads_it_and_can_try_again()
    {
        TestClient.LogIn();
        // The hall names the gateway.
        TestClient.Settle();
        var gateway = GatewayDefine.GatewayUrl;
        GameConfigs.EnvType = ServerType.TEST;
        GatewayDefine.ReplaceUrl([new() { host = "ws://127.0.0.1:1" }]);
        GamblingLogic.Inst.StartGame();
        TestApp.Until(static () => ShownToast == LocalizationManager.GetLocalizationToastData("ids_toast_noNetError"), TestApp.Standstill);
        Assert.Equal((false, true), (UIManager.Inst.ExistUI(UIDataMgr.UILoading), GatewayNet.Inst.IsDispose));
        GatewayDefine.ReplaceUrl([new() { host = gateway }]);
        GamblingLogic.Inst.StartGame();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGambling));
        client.AssertNothingFailed();
    }

    /// <summary>The jackpot can't be begun.</summary>
    [Fact]
    public void The_first_who_comes_to_the_cards_on_a_full_disk_sees_the_table()
    {
        TestClient.LogIn();
        TestClient.Settle();
        client.Server.Play(static (Database database) => database.Execute($"PRAGMA query_only = 1"));
        GamblingLogic.Inst.StartGame();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGambling) && !UIManager.Inst.ExistUI(UIDataMgr.UILoading));
    }

    [Fact]
    public void Whoever_goes_from_his_small_room_to_the_cards_is_back_there_afterwards()
    {
        TestClient.LogIn();
        var room = ChatRoom.RoomLogic.Inst.LogicData;
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        ChatRoom.UIHelper.ReturnToChatRoom(100_001);
        TestApp.Until(() => room.roomLogined.Value);
        GamblingLogic.Inst.StartGame();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGambling));
        TestApp.Run(8);
        Assert.Equal(0, room.roomId);
        UIManager.Inst.CloseAlsoCovered(UIDataMgr.UIGambling);
        TestApp.Until(() => room.roomLogined.Value);
        Assert.Equal(100_001, room.roomId);
    }

    [Fact]
    public void Whoever_is_called_from_the_cards_to_a_board_has_left_the_cards()
    {
        Enter();
        var host = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((PrivateRooms rooms) => rooms.InviteBy(host, PlayerData.Inst.id, GameHall.GameType.Normal));
        HallNet.Inst.OnJoinGameRequest(host);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        Assert.True(GatewayNet.Inst.IsDispose);
    }

    [Fact]
    public void What_the_dealer_says_leaves_the_jackpot_in_sight()
    {
        Enter();
        MiniBetGame.SeatPlayer? dealer = null;
        TestApp.Until(() => (dealer = UIGambling.GameData?.seatPlayers.Find(static seat => seat.Seat == SeatEnum.DealerSeat)) != null);
        EventManager.Invoke(EventEnum.GamblingChatRes, new GameRoomPlayerChatToAllRequestAndResponse { Idx = dealer!.playerInfo.Idx, Msg = "Good luck to all of you at my table tonight" });
        TestApp.Run(1);
        var words = Hand.Part(UIDataMgr.UIGambling, "host/info")!.GetComponentInChildren<GamblingChatWidget>()!.Node;
        Hand.Draw("dealer");
        Assert.True(words.WorldCorners().Max(static corner => corner.Y) < Hand.Part(UIDataMgr.UIGambling, "node_jackpot")!.WorldCorners().Min(static corner => corner.Y));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_long_line_in_a_bubble_at_the_cards_is_folded_and_not_written_over_itself(bool hasOwnBubble)
    {
        Enter();
        TestApp.Until(static () => UIGambling.GameData?.seatPlayers.Exists(static seat => seat.Seat == SeatEnum.DealerSeat) == true);
        var dealer = UIGambling.GameData!.seatPlayers.Find(static seat => seat.Seat == SeatEnum.DealerSeat)!;
        if (!hasOwnBubble)
            dealer.playerInfo.talkSkinId = 0;
        EventManager.Invoke(EventEnum.GamblingChatRes, new GameRoomPlayerChatToAllRequestAndResponse
        {
            Idx = dealer.playerInfo.Idx,
            sendPlayerInfo = dealer.playerInfo,
            Msg = "Good luck to all of you at my table tonight, and may the better hand win, as it has always done here",
        });
        TestApp.Run(1);
        var bubble = Hand.Part(UIDataMgr.UIGambling, "host/info")!.GetComponentInChildren<GamblingChatWidget>()!.Node;
        Hand.Draw("long line");
        Assert.True(bubble.Find("btn")!.ActiveInHierarchy);
        Assert.Equal((0, 1), (bubble.Find("m_txtMsg")!.GetComponent<Text>()!.Alpha, bubble.Find("btn/more")!.GetComponent<Text>()!.Alpha));
    }

    /// <summary>The pictures of bubbles are drawn for a speaker at the left.</summary>
    [Fact]
    public void A_bubble_at_the_cards_points_to_whoever_speaks()
    {
        Enter();
        TestApp.Until(static () => UIGambling.GameData?.seatPlayers.Count(static seat => seat.Seat >= SeatEnum.RichSeat) == 7);
        var skin = client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Bubbles).First(static bubble => bubble.Id != ConstValue.DEFAULT_BUBBLE_SKINID).Id);
        foreach (var seat in UIGambling.GameData!.seatPlayers.Where(static seat => seat.Seat >= SeatEnum.RichSeat))
        {
            seat.playerInfo.talkSkinId = skin;
            EventManager.Invoke(EventEnum.GamblingChatRes, new GameRoomPlayerChatToAllRequestAndResponse { Idx = seat.playerInfo.Idx, sendPlayerInfo = seat.playerInfo, Msg = "Hearts!" });
        }
        TestApp.Run(1);
        Hand.Draw("bubbles");
        var bubbles = Hand.Part(UIDataMgr.UIGambling, "rich")!.GetComponentsInChildren<GamblingChatWidget>().Select(static words => words.Node).ToArray();
        // The player can sit among them; what he says stands over his own plate.
        Assert.InRange(bubbles.Length, 5, 7);
        Assert.All(bubbles, static bubble => Assert.Equal(bubble.Position.X > 0, bubble.Find("skin")!.Scale.X < 0));
    }

    [Fact]
    public void What_hits_the_player_hangs_on_both_of_his_plates()
    {
        const int Rose = 40003;
        Enter();
        var me = PlayerData.Inst.id;
        GamblingSeatWidget[] plates = [];
        TestApp.Until(() => (plates = [.. Scene.Current.Root.GetComponentsInChildren<GamblingSeatWidget>().Where(plate => plate.SeatPlayer?.Idx == me)]).Length == 2);
        EventManager.Invoke(EventEnum.GamblingSendGift, Rose, ComputerPlayers.FirstId, new[] { me }, new[] { 0 });
        TestApp.Until(() => Array.Exists(plates, HasGift));
        TestApp.Run(0.5);
        Assert.All(plates, static plate => Assert.True(HasGift(plate)));

        static bool HasGift(GamblingSeatWidget plate) => plate.Node.Find("gift/m_giftItem")!.ActiveInHierarchy;
    }

    [Fact]
    public void What_somebody_has_said_does_not_stand_over_the_head_of_the_next_in_his_seat()
    {
        Enter();
        // The player, if he is so rich himself, speaks at his own place.
        MiniBetGame.SeatPlayer[] rich = [];
        TestApp.Until(() => (rich = [.. UIGambling.GameData!.seatPlayers.Where(static seat => seat.Seat >= SeatEnum.RichSeat && seat.playerInfo.Idx != PlayerData.Inst.id).Take(2)]).Length == 2);
        EventManager.Invoke(EventEnum.GamblingChatRes, new GameRoomPlayerChatToAllRequestAndResponse { Idx = rich[0].playerInfo.Idx, Msg = "Hearts!" });
        Assert.True(Hand.Shows(UIDataMgr.UIGambling, "rich/m_txtMsg"));
        (rich[0].playerInfo, rich[1].playerInfo) = (rich[1].playerInfo, rich[0].playerInfo);
        EventManager.Invoke(nameof(MessageTypeV2.MinibetPlayerChange), new PlayerChangeResponse { gameStatus = GameStatus.GameCountDown });
        Hand.Draw("new seats");
        Assert.False(Hand.Shows(UIDataMgr.UIGambling, "rich/m_txtMsg"));
    }

    [Fact]
    public void That_the_cards_turn_is_read_also_when_the_own_clock_is_a_moment_ahead()
    {
        Enter();
        TestApp.Until(static () => Phase == GameStatus.GameStart);
        TimeHelper.SyncServerTime(TimeHelper.NowTimeStampMillisecond + 40);
        TestApp.Until(static () => Phase == GameStatus.GameResult);
        TestApp.Run(0.6);
        Hand.Draw("the cards turn");
        Assert.Equal(LocalizationManager.GetLocalizationData("gambling_settle"), Hand.Text(UIDataMgr.UIGambling, "toast/text"));
    }

    [Fact]
    public void Whoever_comes_while_the_cards_turn_sees_the_best_of_the_round_after_them()
    {
        Enter();
        TestApp.Until(static () => Phase == GameStatus.GameResult);
        UIManager.Inst.CloseAlsoCovered(UIDataMgr.UIGambling);
        GamblingLogic.Inst.DisConnect();
        GamblingLogic.Inst.StartGame();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGambling));
        TestApp.Run(0.1);
        Hand.Draw("the cards turn as he comes");
        Assert.Equal(GameStatus.GameResult, Phase);
        Assert.False(Hand.Shows(UIDataMgr.UIGambling, "vfxWinner") || Hand.Shows(UIDataMgr.UIGambling, "vfxBigWinner"));
    }

    [Fact]
    public void Whoever_wants_to_place_too_much_reads_how_much_he_can()
    {
        Enter();
        TestApp.Until(static () => Phase == GameStatus.GameStart);
        for (var area = AreaFlagEnum.LeftOne; area <= AreaFlagEnum.LeftTwo; area++)
            GamblingLogic.Inst.RequestBet(area, 200_000);
        TestApp.Until(static () => ShownToast?.Contains("500,000") == true);
    }

    /// <summary>The phrases lie over the fields.</summary>
    [Fact]
    public void Whoever_taps_a_phrase_twice_lays_no_chip_on_the_field_below_it()
    {
        Enter();
        // The whole time for chips lies before him.
        TestApp.Until(static () => Phase == GameStatus.GameCountDown);
        TestApp.Until(static () => Phase == GameStatus.GameStart && GamblingLogic.Inst.FreeBet!.Count > 0);
        var before = Left();
        Hand.Tap(UIDataMgr.UIGambling, "btn_emoji");
        Hand.See(UIDataMgr.UILDQuickChatGambling, "nodeText");
        var phrase = UIManager.Inst.GetUI(UIDataMgr.UILDQuickChatGambling)!.Node.GetComponentInChildren<ChatItem>()!.Node;
        var place = phrase.LocalToWorld(phrase.Rect.Centre);
        Pointer.Tap(place);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UILDQuickChatGambling), TestApp.Standstill);
        TestApp.Run(0.3);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.Equal(before, Left());
        TestApp.Run(0.5);
        Pointer.Tap(place);
        TestApp.Until(() => Left() != before);

        (long Coins, int OfTheHouse) Left() => (client.CoinsOf(PlayerData.Inst.id), GamblingLogic.Inst.FreeBet!.Count);
    }

    [Fact]
    public void Chips_on_the_house_are_free_also_when_they_are_repeated()
    {
        Enter();
        TestApp.Until(static () => Phase == GameStatus.GameStart);
        var coins = client.CoinsOf(PlayerData.Inst.id);
        GamblingLogic.Inst.RequestBatchBet([new BatchBetInfo { Area = AreaFlagEnum.LeftOne, Moneys = [1000, 100, 100, 100, 100] }]);
        TestApp.Until(static () => GamblingLogic.Inst.FreeBet!.Count == 0);
        Assert.Equal(coins - 1100, client.CoinsOf(PlayerData.Inst.id));
    }

    /// <summary>Where the last one of the house lay, one of his own is chosen next.</summary>
    [Fact]
    public void Whoever_lays_his_free_chips_quickly_pays_for_no_others()
    {
        Enter();
        TestApp.Until(static () => Phase == GameStatus.GameStart && GamblingLogic.Inst.FreeBet!.Count > 0);
        var coins = client.CoinsOf(PlayerData.Inst.id);
        var field = Hand.Part(UIDataMgr.UIGambling, "fields")![0];
        var place = field.LocalToWorld(field.Rect.Centre);
        for (var free = GamblingLogic.Inst.FreeBet!.Count; free > 0; free--)
        {
            Pointer.Tap(place);
            TestApp.Until(() => GamblingLogic.Inst.FreeBet!.Count < free);
        }
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.Equal(coins, client.CoinsOf(PlayerData.Inst.id));
        TestApp.Until(() => !Surprise.IsAt(field));
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.Equal(coins - 100, client.CoinsOf(PlayerData.Inst.id));
    }

    /// <summary>Each was sent before he could know that the one before was his last.</summary>
    [Fact]
    public void A_chip_that_is_no_longer_on_the_house_is_not_laid_for_his_own_coins()
    {
        Enter();
        TestApp.Until(static () => Phase == GameStatus.GameStart && GamblingLogic.Inst.FreeBet!.Count > 0);
        var coins = client.CoinsOf(PlayerData.Inst.id);
        for (var taps = 0; taps < 5; taps++)
            GamblingLogic.Inst.RequestBet(AreaFlagEnum.LeftOne, 100);
        TestApp.Until(static () => GamblingLogic.Inst.FreeBet!.Count == 0);
        TestClient.Settle();
        Assert.Equal(coins, client.CoinsOf(PlayerData.Inst.id));
        Assert.Null(ShownToast);
    }

    [Fact]
    public void Whoever_takes_his_largest_chip_just_when_he_is_offered_larger_ones_doesnt_hold_twenty_times_as_much()
    {
        Enter(0);
        var chip = Hand.Part(UIDataMgr.UIGambling, "degree")![0];
        Assert.Equal("10K", Value());
        GiveCoins(Riches);
        TestApp.Until(() => Value() == "200K");
        Assert.False(IsTaken());
        TestApp.Run(1);
        Assert.True(IsTaken());

        string Value() => chip.FindBelow("txtNum")!.GetComponent<Text>()!.Content;

        bool IsTaken()
        {
            TapPlaceOf(chip);
            return chip.FindBelow("light")!.ActiveSelf;
        }
    }

    /// <summary>As a finger does that has been there all the time.</summary>
    static void TapPlaceOf(Node part) => Pointer.Tap(part.LocalToWorld(part.Rect.Centre));

    [Fact]
    public void Whoever_throws_at_everybody_at_the_cards_pays_for_those_who_sat_there_when_he_read_the_price()
    {
        const int Tomato = 40001;
        Enter();
        TestApp.Until(static () => LDGiftManager.Inst.GiftConfigs.Count > 0 && Seats.Count > 5);
        client.Server.Play((Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Thrown, new Amount(GoodsKind.Throws, Tomato, purse.CountOf(PlayerData.Inst.id, GoodsKind.Throws, Tomato))));
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDGiftGambling, new GiftTarget(default, Others.First().playerInfo.Idx, 1));
        Hand.See(UIDataMgr.UILDGiftGambling, "toggleAll");
        var name = LDGiftManager.Inst.GiftConfigs.Find(static gift => gift.Id == Tomato)!.Name;
        var tomato = UIManager.Inst.GetUI(UIDataMgr.UILDGiftGambling)!.Node.GetComponentsInChildren<LDGiftItem>().First(cell => cell.Node.Name == name).Node;
        TestApp.Until(() => LDGiftManager.Inst.GetGiftInventory(Tomato) == 0 && tomato.Find("m_icon")!.ActiveSelf);
        var late = Others.Last();
        Seats.RemoveAll(seat => seat.playerInfo.Idx == late.playerInfo.Idx);
        Pointer.Tap(Hand.Part(UIDataMgr.UILDGiftGambling, "toggleAll")!);
        var (price, coins) = (int.Parse(tomato.Find("nodeCost/txtCost")!.GetComponent<Text>()!.Content), client.CoinsOf(PlayerData.Inst.id));
        Seats.Add(late);
        Pointer.Tap(tomato);
        TestApp.Until(() => client.CoinsOf(PlayerData.Inst.id) < coins);
        Assert.Equal(coins - price, client.CoinsOf(PlayerData.Inst.id));
    }

    [Fact]
    public void Whoever_throws_at_somebody_who_has_just_left_the_cards_reads_that()
    {
        Enter();
        TestApp.Until(static () => LDGiftManager.Inst.GiftConfigs.Count > 0);
        GamblingLogic.SendUserToGifts(LDGiftManager.Inst.GiftConfigs.Find(static gift => gift.vipType == 0)!, [int.MaxValue], [1]);
        TestApp.Until(static () => ShownToast == "Nobody is there any more");
    }

    static List<MiniBetGame.SeatPlayer> Seats => GamblingLogic.Inst.RoomData?.seatPlayers ?? [];

    static IEnumerable<MiniBetGame.SeatPlayer> Others => Seats.Where(static seat => seat.playerInfo.Idx != PlayerData.Inst.id);

    static Toggle Repeats => Hand.Part(UIDataMgr.UIGambling, "auto")!.GetComponent<Toggle>()!;

    void EnterAndRepeat()
    {
        Enter();
        Hand.Tap(UIDataMgr.UIGambling, "auto");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.True(Repeats.IsOn);
    }

    static void AssertReadsThatNothingIsRepeated()
    {
        TestApp.Until(static () => !Repeats.IsOn);
        Hand.Draw("no longer repeated");
        Assert.Equal(LocalizationManager.GetLocalizationToastData("ids_toast_gambling_auto_bet_cancel"), ShownToast);
    }

    [Fact]
    public void Chips_that_the_table_does_not_take_once_more_are_no_longer_repeated()
    {
        EnterAndRepeat();
        TestApp.Until(static () => Phase == GameStatus.GameCountDown);
        var last = new MiniBetAutoLastBetResponse();
        last.Infos.Add(new BatchBetInfo { Area = AreaFlagEnum.LeftOne, Moneys = [200_000, 200_000, 200_000] });
        client.Server.Play((GatewayPlayers gateway) => gateway.Send(PlayerData.Inst.id, last));
        AssertReadsThatNothingIsRepeated();
        Assert.Contains("500,000", Scene.FindComponent<Toast>()!.Node.FindBelow("m_text2")!.GetComponent<Text>()!.Content);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Chips_of_a_round_whose_end_he_has_missed_are_no_longer_repeated()
    {
        var repeated = 0;
        EnterAndRepeat();
        EventManager.AddEvent<BatchPlaceBetResponse>(nameof(MessageTypeV2.MinibetPlayerPersonBetAuto), this, _ => repeated++);
        TestApp.Until(static () => Phase == GameStatus.GameStart);
        GamblingLogic.Inst.RequestBet(AreaFlagEnum.LeftOne, 1000);
        TestApp.Until(() => repeated > 0);
        Assert.True(Repeats.IsOn);
        var hall = client.Server.Play((OnlinePlayers online) => online.Find(PlayerData.Inst.id)!);
        client.Server.Play((GatewayPlayers gateway) => gateway.End(hall));
        client.Server.Advance(TimeSpan.FromSeconds(16));
        TestApp.Until(static () => GatewayNet.Inst.IsConnected, TestApp.Standstill);
        AssertReadsThatNothingIsRepeated();
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_is_said_at_the_cards_just_as_the_line_breaks_is_heard_once_when_it_is_back()
    {
        var stop = TestContext.Current.CancellationToken;
        List<string?> own = [];
        Enter();
        EventManager.AddEvent<GameRoomPlayerChatToAllRequestAndResponse>(EventEnum.GamblingChatRes, this, line => own.Add(line.Msg));
        var hall = client.Server.Play((OnlinePlayers online) => online.Find(PlayerData.Inst.id)!);
        using var isHeld = new ManualResetEventSlim();
        using var isSaid = new ManualResetEventSlim();
        // The server deals with nothing until his words are on their way, and then his line has ended.
        var end = Task.Run(() => client.Server.Play((GatewayPlayers gateway) =>
        {
            isHeld.Set();
            isSaid.Wait(stop);
            gateway.End(hall);
        }), stop);
        isHeld.Wait(stop);
        GamblingLogic.Inst.SendGameChatMsg("Good luck!", true);
        isSaid.Set();
        TestApp.Until(() => end.IsCompleted && own.Count > 0, TestApp.Standstill);
        TestClient.Settle();
        Assert.Equal(["Good luck!"], own);
    }

    static GameStatus Phase => GamblingLogic.Inst.RoomData!.gameStatus.Status;

    [Theory]
    [InlineData(GameLanguageId.English)]
    [InlineData(GameLanguageId.Arabic)]
    public void Boxes_fly_from_the_jackpot_to_the_fields_that_share_it_and_the_luckiest_is_celebrated(GameLanguageId language)
    {
        LanguageManager.Inst.UpdateLanguage(language);
        // Every hand that beats the dealer's is good enough.
        client.Server.Play((CardPlan plan) => plan.Odds = plan.Odds with { JackpotHand = Enum.GetValues<PokerStyle>().Max() });
        Enter();
        TestApp.Until(static () => Phase == GameStatus.GameResult && GamblingLogic.Inst.RoomData!.Result.luckyAreas.Count > 0, 100);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIGambling, "vfxWinner") || Hand.Shows(UIDataMgr.UIGambling, "vfxBigWinner"));
        TestApp.Run(1.2);
        Hand.Draw("winner");
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIGambling, "vfx_lucky_box(Clone)"));
        TestApp.Run(0.6);
        Hand.Draw("shares of the jackpot");
        var fields = Hand.Part(UIDataMgr.UIGambling, "fields")!;
        var boxes = Hand.Part(UIDataMgr.UIGambling, "node_num")!.Children.Where(static box => box is { Name: "vfx_lucky_box(Clone)", ActiveSelf: true });
        Assert.Equal(GamblingLogic.Inst.RoomData!.Result.luckyAreas.Select(area => fields[area - AreaFlagEnum.LeftOne].Position.X > 0), boxes.Select(static box => box.Position.X > 0));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIGambling, "vfxStarPlayer"));
        TestApp.Run(2.4);
        Hand.Draw("jackpot");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_jackpot_leads_to_its_own_rules()
    {
        Enter();
        Hand.Tap(UIDataMgr.UIGambling, "node_jackpot");
        var rules = UIDataMgr.UIH5RulePopUp;
        TestApp.Until(() => UIManager.Inst.GetUI(rules)?.Node.FindBelow("blocks") is { Children.Count: > 1 });
        TestApp.Run(0.6);
        Hand.Draw("rules of the jackpot");
        Assert.StartsWith("Jackpot", UIManager.Inst.GetUI(rules)!.Node.FindBelow("blocks")![0].GetComponentInChildren<Text>()!.Content);
    }

    [Fact]
    public void A_tap_on_what_somebody_writes_leads_to_the_button_that_silences_him()
    {
        Enter();
        TestApp.Until(static () => GamblingLogic.Inst.RoomData!.seatPlayers.Count > 0);
        var writer = GamblingLogic.Inst.RoomData!.seatPlayers[0].playerInfo;
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDMsgGambling);
        Write("one");
        TestApp.Until(static () => HasRead("one"));
        TestApp.Run(0.5);
        Hand.Tap(UIDataMgr.UILDMsgGambling, "m_headButton");
        Hand.Tap(UIDataMgr.UIGamePlayerInfo, "btnMute");
        TestApp.Run(0.4);
        Hand.Draw("silenced");
        Write("two");
        TestClient.Settle();
        Assert.False(HasRead("two"));

        static bool HasRead(string text) => GameData.Inst.m_chatDataMgr.GetChatmsgList().Any(line => line.msg == text);

        void Write(string text)
        {
            var news = new ChatToAllTotalResponse();
            news.chatMessages.Add(new ChatMessage { Idx = writer.Idx, Msg = text, sendPlayerInfo = writer });
            client.Server.Play((GatewayPlayers gateway) => gateway.Send(PlayerData.Inst.id, news));
        }
    }

    [Fact]
    public void A_line_that_was_begun_waits_for_the_next_time_and_one_that_was_said_does_not()
    {
        Enter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDMsgGambling);
        Hand.Type(UIDataMgr.UILDMsgGambling, "m_input", "Good luck!");
        Hand.Tap(UIDataMgr.UILDMsgGambling, "Panel/Close");
        Assert.Equal("Good luck!", WrittenNextTime());
        Keys.Press("Return");
        Assert.Equal("", WrittenNextTime());

        static string WrittenNextTime()
        {
            TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UILDMsgGambling));
            UIManager.Inst.ShowUIForms(UIDataMgr.UILDMsgGambling);
            TestApp.Run(0.5);
            return Hand.Part(UIDataMgr.UILDMsgGambling, "m_input")!.GetComponent<InputField>()!.Content;
        }
    }

    [Fact]
    public void Whoever_has_spent_his_coins_when_it_is_his_turn_reads_what_a_dealer_brings()
    {
        Enter();
        GamblingLogic.RequestBankUp(Riches);
        TestApp.Until(static () => GamblingLogic.Inst.BankUpInfo.BankUpStatus == BankUpStatus.WattingToBankUp);
        client.Server.Play((Purse purse) => _ = purse.Take(PlayerData.Inst.id, Reason.Shop, Amount.Coins(Riches)));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox), TestApp.GameSpeed);
        Assert.Equal($"A dealer brings at least {GamblingLogic.Inst.GameConfig!.dealerMinMoney:N0} coins.", Hand.Text(UIDataMgr.UIMsgBox, "txt_content"));
        Assert.Equal(BankUpStatus.None, GamblingLogic.Inst.BankUpInfo.BankUpStatus);
    }

    [Fact]
    public void What_he_has_thrown_is_no_longer_his_at_once_and_is_so_again_when_nobody_was_there()
    {
        const int rose = 40003;
        Enter();
        TestClient.Settle();
        var roses = LDGiftManager.Inst.GetGiftInventory(rose);
        Assert.True(GamblingLogic.SendUserToGifts(LDGiftManager.Inst.GiftConfigs.Find(static gift => gift.Id == rose)!, [PlayerData.Inst.id + 1], []));
        Assert.Equal(roses - 1, LDGiftManager.Inst.GetGiftInventory(rose));
        TestApp.Until(() => LDGiftManager.Inst.GetGiftInventory(rose) == roses);
    }

    [Fact]
    public void Whoever_offers_all_he_has_while_his_chips_are_repeated_offers_what_is_left()
    {
        Enter();
        Hand.Tap(UIDataMgr.UIGambling, "btn_bankup");
        Hand.See(UIDataMgr.UIGamblingBankupTip, "btn_continue");
        client.Server.Play((Purse purse) => _ = purse.Take(PlayerData.Inst.id, Reason.Shop, Amount.Coins(Riches / 2)));
        TestApp.Until(static () => PlayerData.Inst.gold < Riches);
        // He has not read the new sum yet.
        TapPlaceOf(Hand.Part(UIDataMgr.UIGamblingBankupTip, "btn_continue")!);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIGamblingBankupTip));
        Hand.Tap(UIDataMgr.UIGamblingBankupTip, "btn_continue");
        TestClient.Settle();
        Assert.Equal(BankUpStatus.WattingToBankUp, GamblingLogic.Inst.BankUpInfo.BankUpStatus);
    }

    [Fact]
    public void Whoever_wins_while_he_chooses_what_he_brings_as_dealer_brings_no_more_than_he_has_read()
    {
        Enter();
        Hand.Tap(UIDataMgr.UIGambling, "btn_bankup");
        Hand.See(UIDataMgr.UIGamblingBankupTip, "btn_continue");
        Hand.Part(UIDataMgr.UIGamblingBankupTip, "Slider")!.GetComponent<Slider>()!.Value = 0.5f;
        var sum = Hand.Text(UIDataMgr.UIGamblingBankupTip, "txt_num");
        var coins = PlayerData.Inst.gold;
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "won", Reason.Welcome, Amount.Coins(Riches)));
        HallNet.Inst.SendFlushCurrency();
        TestApp.Until(() => PlayerData.Inst.gold > coins);
        Assert.Equal(sum, Hand.Text(UIDataMgr.UIGamblingBankupTip, "txt_num"));
    }

    [Fact]
    public void A_dealer_whose_line_was_broken_reads_how_many_rounds_are_still_his()
    {
        Enter();
        GamblingLogic.RequestBankUp(Riches);
        TestApp.Until(static () => GamblingLogic.Inst.BankUpInfo is { BankUpStatus: BankUpStatus.BankUping, leftBankupNum: > 0 }, TestApp.GameSpeed);
        TestClient.Settle();
        var rounds = Hand.Text(UIDataMgr.UIGambling, "btn_bankdown/txt_tip");
        var hall = client.Server.Play((OnlinePlayers online) => online.Find(PlayerData.Inst.id)!);
        var isBack = false;
        EventManager.Inst.GatewayConnected += () => isBack = true;
        client.Server.Play((GatewayPlayers gateway) => gateway.End(hall));
        TestApp.Until(() => isBack, TestApp.Standstill);
        TestClient.Settle();
        Assert.Equal(rounds, Hand.Text(UIDataMgr.UIGambling, "btn_bankdown/txt_tip"));
    }

    [Fact]
    public void Whoever_reads_another_page_stays_the_dealer()
    {
        Enter();
        GamblingLogic.RequestBankUp(Riches);
        TestApp.Until(static () => GamblingLogic.Inst.BankUpInfo is { BankUpStatus: BankUpStatus.BankUping, leftBankupNum: > 0 }, TestApp.GameSpeed);
        var rounds = GamblingLogic.Inst.BankUpInfo.leftBankupNum;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        for (var second = 0; second < 80; second += 2)
            TestApp.Run(2, frame: 0.25);
        Assert.Equal(BankUpStatus.BankUping, GamblingLogic.Inst.BankUpInfo.BankUpStatus);
        Assert.InRange(GamblingLogic.Inst.BankUpInfo.leftBankupNum, 1, rounds - 1);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Before_the_last_rounds_have_come_nobody_reads_that_there_were_none()
    {
        TestClient.LogIn();
        TestClient.Settle();
        HallNet.Inst.DisConnect(0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITrendChart);
        TestApp.Run(1);
        Assert.False(Hand.Shows(UIDataMgr.UITrendChart, "goEmpty"));
        HallNet.Inst.Reconnect();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITrendChart, "goEmpty"));
    }

    [Fact]
    public void A_table_that_has_closed_behind_another_page_does_not_come_back()
    {
        Enter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        client.Server.Play(static (GatewayPlayers gateway) => gateway.Send(PlayerData.Inst.id, new LoginResponse { Result = Common.OperateResult.Failed, Code = Common.ErrorCode.MinibetNotOpen }));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGambling));
    }
}

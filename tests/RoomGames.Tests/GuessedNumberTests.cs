using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>The player puts chips on the fields of the wheel that turns for all rooms.</summary>
public sealed class GuessedNumberTests() : EveningInRoom(areSeated: false)
{
    static GuessedNumberData Data => GuessedNumberLogic.Inst.LogicData;

    long Diamonds => client.Server.Play((Purse purse) => purse.CountOf(PlayerData.Inst.id, GoodsKind.Diamonds));

    /// <summary>Betting has just begun, and the client knows it.</summary>
    void BeginRound()
    {
        // He has just asked for the server's time. An answer from before the leap would leave him seconds behind, and his tap come before the betting.
        TestClient.Settle();
        var now = client.Server.Play((ServerClock clock) => clock.Milliseconds);
        client.Server.Advance(TimeSpan.FromMilliseconds(GuessWheel.BeginOf(GuessWheel.RoundAt(now) + 1) - now + 500));
    }

    [Fact]
    public void A_bet_is_paid_once_the_wheel_has_stopped()
    {
        BeginRound();
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnGuessedNumber");
        TestApp.Until(() => Data.GameMode.Value is { Areas.Count: GuessWheel.Areas } game && game.bureauId == GuessWheel.RoundAt(TimeHelper.ServerMilliseconds));
        Hand.See(UIDataMgr.UIGuessedNumber, "BetList");
        var before = Diamonds;
        var fields = UIManager.Inst.GetUI(UIDataMgr.UIGuessedNumber)!.Node.FindBelow("BetList")!;
        foreach (var area in (int[])[7, 8])
        {
            Pointer.Tap(fields.Children[area - 1]);
            Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
            TestApp.Until(() => Data.GameMode.Value!.Areas[area - 1].userBetDiamond == GuessWheel.Chips[0]);
        }
        Assert.Equal(before - 2 * GuessWheel.Chips[0], Diamonds);
        var round = Data.GameMode.Value!.bureauId;
        Assert.Equal(Code.ParamErrorFail, (Code)Wait(() => ben.Ask<GuessGameBetRes>(Pck.RecreationGuessBet, new GuessGameBetReq { bureauId = round, areaId = 7, Diamond = 7 })).Code);
        Assert.Equal(1607, Wait(() => ben.Ask<GuessGameLotteryResultRes>(Pck.RecreationGuessLotteryResult, new GuessGameLotteryResultReq { bureauId = round })).Code);
        Hand.Draw("bets");

        TestApp.Until(() => Data.LotteryResult.Value?.bureauId == round);
        var won = Data.LotteryResult.Value!.totalWinDiamond;
        Assert.Equal(Data.LotteryResult.Value.Result.Number == 0 ? 0 : 2 * GuessWheel.Chips[0], won);
        TestApp.Until(() => GuessWheel.PhaseAt(TimeHelper.ServerMilliseconds).Phase == GuessGameState.Step4);
        TestApp.Run(1);
        Hand.Draw("came");
        TestApp.Until(() => Diamonds == before - 2 * GuessWheel.Chips[0] + won);
        Assert.Equal(Code.ROOMBINGONotBetPhase, (Code)Wait(() => ben.Ask<GuessGameBetRes>(Pck.RecreationGuessBet, new GuessGameBetReq { bureauId = round, areaId = 7, Diamond = 10 })).Code);

        Hand.Tap(UIDataMgr.UIGuessedNumber, "btn_record");
        Hand.See(UIDataMgr.UIGuessedNumberGameRecord, "Item");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGuessedNumberGameRecord);
        Hand.Tap(UIDataMgr.UIGuessedNumber, "btn_rank");
        Hand.See(UIDataMgr.UIGuessedNumberRank, "podium");
        Hand.Tap(UIDataMgr.UIGuessedNumberRank, "btn_close");
        Hand.See(UIDataMgr.UIGuessedNumber, "BetList");
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_back_key_and_a_tap_beside_put_the_last_numbers_away_and_leave_the_game_open(bool isTap)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGuessedNumber);
        Hand.Tap(UIDataMgr.UIGuessedNumber, "btn_lotteryRecord");
        Hand.See(UIDataMgr.UIGuessedNumber, "Record");
        if (isTap)
            Pointer.Tap(new System.Numerics.Vector2(0, Scene.Current.Root.Size.Y / 2 - 100));
        else
            Keys.Press("Escape");
        TestApp.Run(0.5);
        Assert.Equal((true, false), (UIManager.Inst.ExistUI(UIDataMgr.UIGuessedNumber), Hand.Shows(UIDataMgr.UIGuessedNumber, "Record")));
    }

    [Fact]
    public void Who_puts_his_clock_forward_can_bet_too()
    {
        BeginRound();
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnGuessedNumber");
        TestApp.Until(static () => Data.GameMode.Value != null);
        Device.Clock = new SetTime(Device.Clock, TimeSpan.FromSeconds(3));
        var next = Data.GameMode.Value!.bureauId + 1;
        TestApp.Until(() => Data.GameMode.Value.bureauId >= next);
        Assert.Equal(next, Data.GameMode.Value.bureauId);
    }

    [Theory]
    [InlineData(10, false, false)]
    [InlineData(500, false, true)]
    [InlineData(500, true, false)]
    public void A_small_win_is_told_in_its_room_and_a_great_one_in_all_unless_he_wants_no_messages_there(int stake, bool hides, bool isTold)
    {
        client.Server.Play((Profiles profiles) => profiles.Keep(ben.Id, profiles.MoreOf(ben.Id) with { HidesBroadcasts = hides }));
        using var zoe = Wait(() => LocalServer.Tests.RoomClient.Open(client.Server, "device of Zoe"));
        Wait(() => zoe.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 }));
        BeginRound();
        var round = GuessWheel.RoundAt(client.Server.Play((ServerClock clock) => clock.Milliseconds));
        client.Server.Play((Purse purse) => purse.Give(ben.Id, "for a bet", Reason.Welcome, Amount.Diamonds(stake)));
        Assert.Equal(Code.Succ, (Code)Asks<GuessGameBetRes>(Pck.RecreationGuessBet, new GuessGameBetReq { bureauId = round, areaId = 7, Diamond = stake }).Code);
        client.Server.Play((Database database) => database.Execute($"INSERT INTO guess_numbers VALUES ({round}, 1)"));
        client.Server.Advance(TimeSpan.FromSeconds(GuessWheel.Cycle));
        Assert.Equal(2 * stake, Hears<NotifyGuessGameReward>(Pck.RecreationGuessNotifyReward).Users.Single(winner => winner.userId == ben.Id).Diamond);
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIChatRoom, "news") != null);
        TestApp.Run(1);
        Hand.Draw("won");
        // Its answer comes after whatever was told before.
        Wait(() => zoe.Ask<GuessGameUserRankRes>(Pck.RecreationGuessUserRank, new GuessGameUserRankReq()));
        Assert.Equal(isTold, zoe.Heard.Contains(Pck.RecreationGuessNotifyReward));
    }

    [Fact]
    public void Whoever_has_vouchers_needs_no_diamonds()
    {
        var all = Diamonds;
        client.Server.Play((Purse purse) => purse.Trade(PlayerData.Inst.id, Reason.Bought, [Amount.Diamonds(all)], new Amount(GoodsKind.Vouchers, Count: 2 * GuessWheel.Chips[0])));
        TestApp.Until(static () => PlayerData.Inst.diamond == 0);
        BeginRound();
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnGuessedNumber");
        TestApp.Until(() => Data.GameMode.Value is { Areas.Count: GuessWheel.Areas } game && game.bureauId == GuessWheel.RoundAt(TimeHelper.ServerMilliseconds) && GameVoucherManager.Inst.value > 0);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIGuessedNumber)!.Node.FindBelow("BetList")!.Children[0]);
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(static () => GameVoucherManager.Inst.value == GuessWheel.Chips[0]);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_wants_to_be_asked_no_more_while_his_vouchers_pay_is_asked_before_his_diamonds_do()
    {
        client.Server.Play((Purse purse) => purse.Trade(PlayerData.Inst.id, Reason.Event, [], new Amount(GoodsKind.Vouchers, Count: GuessWheel.Chips[0])));
        OpenWheel();
        TestApp.Until(static () => GameVoucherManager.Inst.value > 0);
        var (diamonds, fields) = (Diamonds, UIManager.Inst.GetUI(UIDataMgr.UIGuessedNumber)!.Node.FindBelow("BetList")!);
        Hand.Tap(() => fields.Children[0]);
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "dontPromptAgainToggle");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(static () => GameVoucherManager.Inst.value == 0 && !UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
        Hand.Tap(() => fields.Children[0]);
        TestClient.Settle();
        Assert.Equal(diamonds, Diamonds);
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(() => Diamonds == diamonds - GuessWheel.Chips[0]);
    }

    [Fact]
    public void Whoever_bets_his_last_voucher_and_taps_on_at_once_is_asked_before_his_diamonds_pay()
    {
        client.Server.Play((Purse purse) => purse.Trade(PlayerData.Inst.id, Reason.Event, [], new Amount(GoodsKind.Vouchers, Count: GuessWheel.Chips[0])));
        OpenWheel();
        TestApp.Until(static () => GameVoucherManager.Inst.value > 0);
        GameVoucherManager.KeepAnswer("Bet", paysVouchers: true);
        var (diamonds, fields) = (Diamonds, UIManager.Inst.GetUI(UIDataMgr.UIGuessedNumber)!.Node.FindBelow("BetList")!);
        Pointer.Tap(fields.Children[0]);
        Pointer.Tap(fields.Children[0]);
        Hand.See(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestClient.Settle();
        Assert.Equal((diamonds, 0, 0L), (Diamonds, GameVoucherManager.Inst.value, 0L));
    }

    [Fact]
    public void Whoever_opens_the_wheel_can_bet_as_soon_as_he_sees_its_fields()
    {
        OpenWheel();
        TestApp.Run(0.3);
        var field = UIManager.Inst.GetUI(UIDataMgr.UIGuessedNumber)!.Node.FindBelow("BetList")!.Children[0];
        Pointer.Tap(field.LocalToWorld(field.Rect.Centre));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
    }

    /// <summary>He wants to be asked no more today. A field lies where the upper rim of the button was.</summary>
    [Fact]
    public void Whoever_taps_twice_to_open_the_wheel_lays_no_chip()
    {
        OpenWheel();
        GameVoucherManager.KeepAnswer("Bet", paysVouchers: false);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGuessedNumber);
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.See(UIDataMgr.UICRJoyCenter, "btnGuessedNumber");
        var (before, button) = (Diamonds, Hand.Part(UIDataMgr.UICRJoyCenter, "btnGuessedNumber")!);
        var place = button.LocalToWorld(new(button.Rect.Centre.X, button.Rect.Max.Y - 4));
        Pointer.Tap(place);
        TestApp.Run(0.35);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.Equal(before, Diamonds);
        TestApp.Run(0.3);
        Pointer.Tap(place);
        TestApp.Until(() => Diamonds == before - GuessWheel.Chips[0]);
    }

    [Fact]
    public void What_the_rules_promise_comes_back_in_the_long_run()
    {
        var back = Enumerable.Range(1, GuessWheel.Areas).Select(static area => Enumerable.Range(0, GuessWheel.Numbers).Count(number => GuessWheel.Wins(area, number)) * GuessWheel.MultipleOf(area));
        Assert.All(back, static sum => Assert.Equal(GuessWheel.Numbers - 1, sum));
        Assert.All(GuessWheel.Order.Skip(1).Zip(GuessWheel.Order.Skip(2)), static pair => Assert.NotEqual(GuessWheel.ColourOf(pair.First), GuessWheel.ColourOf(pair.Second)));
        for (var time = 0L; time < GuessWheel.Cycle * GuessWheel.Second; time += 100)
            Assert.InRange(GuessWheel.PhaseAt(time).Left, 1, GuessWheel.BetTime);
    }

    void OpenWheel()
    {
        BeginRound();
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnGuessedNumber");
        TestApp.Until(static () => Data.GameMode.Value is { Areas.Count: GuessWheel.Areas } game && game.bureauId == GuessWheel.RoundAt(TimeHelper.ServerMilliseconds));
    }

    /// <summary>The number will be 1.</summary>
    void PutOn(int area)
    {
        GuessedNumberLogic.Inst.RequestBet(area, GuessWheel.Chips[0]);
        TestApp.Until(() => Data.GameMode.Value!.Areas[area - 1].userBetDiamond > 0);
        client.Server.Play((Database database) => database.Execute($"INSERT INTO guess_numbers VALUES ({Data.GameMode.Value!.bureauId}, 1)"));
    }

    [Fact]
    public void Nothing_takes_from_him_what_the_wheel_brings_but_the_way_out_of_the_room()
    {
        OpenWheel();
        PutOn(7);
        WaitFor(GuessGameState.Step2);
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "notice")!);
        TestApp.Run(1);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIGuessedNumber));
        Hand.See(UIDataMgr.UIGuessedNumber, "text_winCount");
        Hand.Draw("won");
        Hand.Tap(UIDataMgr.UIGuessedNumber, "btn_winOK");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIGuessedNumber, "text_winCount"));
        WaitFor(GuessGameState.Step2);
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "minify")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIRoomMinify) && !UIManager.Inst.ExistUI(UIDataMgr.UIGuessedNumber));
        client.AssertNothingFailed();

        static void WaitFor(GuessGameState phase)
        {
            TestApp.Until(() => GuessWheel.PhaseAt(TimeHelper.ServerMilliseconds).Phase == phase);
            TestApp.Run(0.5);
        }
    }

    [Fact]
    public void The_number_that_has_just_come_is_the_first_of_the_last_ones()
    {
        OpenWheel();
        PutOn(7);
        TestApp.Until(static () => GuessWheel.PhaseAt(TimeHelper.ServerMilliseconds).Phase == GuessGameState.Step5);
        Hand.Tap(UIDataMgr.UIGuessedNumber, "btn_lotteryRecord");
        TestApp.Until(static () => Data.Histories.Value != null);
        GuessedNumberLogic.RequestGame();
        TestClient.Settle();
        Assert.Equal((1, 1), (Data.Histories.Value![0].Number, Data.GameMode.Value!.lastResult.Number));
    }

    [Fact]
    public void Whoever_is_named_as_a_winner_on_the_page_of_vouchers_stands_in_the_ranking()
    {
        var named = client.Server.Play((Vouchers vouchers) => vouchers.TellWinners(PlayerData.Inst.id, new())).Winners.Where(static won => won.GameType == Web.GamblingGameType.GuessNumber).ToArray();
        var ranked = Asks<GuessGameUserRankRes>(Pck.RecreationGuessUserRank, new GuessGameUserRankReq()).Ranks;
        Assert.NotEmpty(named);
        Assert.All(named, won => Assert.Contains(ranked, place => place.userId == won.UserInfo.UserId && place.winDiamond >= won.Diamond));
    }

    [Fact]
    public void Who_has_won_is_seen_also_when_it_was_told_behind_another_page()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGuessedNumberRank);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestClient.Settle();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIGuessedNumberRank, "text_updateTime") != "");
    }

    [Fact]
    public void Whoever_asks_for_his_rounds_as_the_line_breaks_reads_them_when_it_is_back()
    {
        OpenWheel();
        PutOn(8);
        client.Server.Advance(TimeSpan.FromSeconds(GuessWheel.Cycle));
        AskAsTheLineBreaks("btn_record");
        Hand.See(UIDataMgr.UIGuessedNumberGameRecord, "Item");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGuessedNumberGameRecord);
        AskAsTheLineBreaks("btn_rank");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIGuessedNumberRank, "text_updateTime") != "");

        static void AskAsTheLineBreaks(string button)
        {
            Hand.See(UIDataMgr.UIGuessedNumber, button);
            RoomNet.Inst.Reconnect();
            Pointer.Tap(Hand.Part(UIDataMgr.UIGuessedNumber, button)!);
        }
    }

    /// <summary>On a slow line there is time for it between the moment in which the line opens and that in which his room knows him again.</summary>
    [Fact]
    public void Whoever_asks_for_his_rounds_before_he_is_back_in_his_room_reads_them()
    {
        HavePlayed(1, 3);
        EventManager.Inst.RoomNetConnected += static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGuessedNumberGameRecord);
        RoomNet.Inst.Reconnect();
        Hand.See(UIDataMgr.UIGuessedNumberGameRecord, "Item");
        client.AssertNothingFailed();
    }

    [Fact]
    public void All_his_rounds_come_as_he_scrolls_and_then_no_sign_turns()
    {
        const int Rounds = 45;
        HavePlayed(1, Rounds);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGuessedNumberGameRecord);
        Hand.See(UIDataMgr.UIGuessedNumberGameRecord, "Item");
        var rows = Hand.Part(UIDataMgr.UIGuessedNumberGameRecord, "view")!.GetComponent<List>()!;
        for (var page = 1; page <= 5; page++)
        {
            rows.MoveTo(rows.Count - 1);
            TestClient.Settle();
        }
        Assert.Equal(Rounds, Data.GameUserHistoryPageData.list.Count);
        Assert.False(Hand.Shows(UIDataMgr.UIGuessedNumberGameRecord, "loading"));
    }

    [Fact]
    public void None_of_his_rounds_stands_there_twice_when_another_ends_while_he_reads()
    {
        HavePlayed(2, 15);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGuessedNumberGameRecord);
        Hand.See(UIDataMgr.UIGuessedNumberGameRecord, "Item");
        HavePlayed(1, 1);
        var rows = Hand.Part(UIDataMgr.UIGuessedNumberGameRecord, "view")!.GetComponent<List>()!;
        rows.MoveTo(rows.Count - 1);
        TestApp.Until(static () => Data.GameUserHistory.Value is { Page: 2 });
        Assert.Equal(14, Data.GameUserHistoryPageData.list.Count);
        Assert.Distinct(Data.GameUserHistoryPageData.list.Select(static round => round.bureauAt));
    }

    /// <summary>So many rounds ago he had a chip on the table.</summary>
    void HavePlayed(int last, int first)
    {
        var now = GuessWheel.RoundAt(client.Server.Play((ServerClock clock) => clock.Milliseconds));
        client.Server.Play((Database database) =>
        {
            for (var ago = last; ago <= first; ago++)
                database.Execute($"INSERT INTO guess_bets VALUES ({now - ago}, {PlayerData.Inst.id}, 7, {room}, 10, 0)");
        });
    }
}

using System.Text.Json;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;
using State = Xclient.BingoLotteryModel.State;

namespace Vorna.Tests;

/// <summary>The player fills and buys two cards, sees the balls, and gets what they have won.</summary>
public sealed class BingoDrawTests() : EveningInRoom(areSeated: false)
{
    static BingoLotteryModel? Game => RoomBingoLotteryLogic.Inst.LogicData.gameModel.Value;

    long Diamonds => client.Server.Play((Purse purse) => purse.CountOf(PlayerData.Inst.id, GoodsKind.Diamonds));

    /// <summary>A second of the next draw.</summary>
    void GoTo(int second) => GoTo(second, later: 1);

    void OpenAt(int second)
    {
        GoTo(second);
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btn_bingoLottery");
    }

    void GoOnTo(int second) => GoTo(second, later: 0);

    void GoTo(int second, int later)
    {
        var now = client.Server.Play((ServerClock clock) => clock.Milliseconds);
        client.Server.Advance(TimeSpan.FromMilliseconds(BingoDraw.BeginOf(BingoDraw.RoundAt(now) + later) + second * BingoDraw.Second - now));
    }

    [Fact]
    public void Two_cards_are_bought_once_and_pay_when_the_draw_is_over()
    {
        OpenAt(12);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_charge");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "cards/one/edit");
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_random");
        TestApp.Until(static () => Game!.User.GetCard(0) is { IsFilled: true, randCnt: 1 });
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_conform");
        var before = Diamonds;
        Pointer.Tap(Hand.Part(UIDataMgr.UIRoomBingoLottery, "betTabs")!.Children[1]);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_prepare");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(static () => Game is { User.betDiamond: > 0 });
        var (round, stake) = (Game!.bingoId, Game.User.betDiamond);
        Hand.Draw("bought");
        Assert.Equal(before - stake, Diamonds);
        Assert.Equal(Code.ParamErrorFail, (Code)Wait(() => ben.Ask<BingoLotteryBuyCardRes>(Pck.RECREATIONBINGOBuy, new BingoLotteryBuyCardReq { bingoId = round, betDiamond = 11 })).Code);

        TestApp.Until(static () => Game is { Stage: State.Running }, TestApp.GameSpeed);
        Assert.Equal(Code.ROOMBINGONotBetPhase, (Code)Wait(() => ben.Ask<BingoLotteryBuyCardRes>(Pck.RECREATIONBINGOBuy, new BingoLotteryBuyCardReq { bingoId = round, betDiamond = 10 })).Code);
        TestApp.Run(30);
        Hand.Draw("balls");
        Assert.Contains("×5", Hand.Text(UIDataMgr.UIRoomBingoLottery, "text_watch"));
        TestApp.Until(static () => Game is { Stage: State.Result }, TestApp.GameSpeed);
        TestApp.Run(1);
        Hand.Draw("result");
        var won = Game!.User.totalReward;
        Assert.Equal(before - stake, Diamonds);
        TestApp.Until(() => Game.bingoId != round, TestApp.GameSpeed);
        Assert.Equal(before - stake + won, Diamonds);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_record");
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "item");
        Hand.See(UIDataMgr.UIRoomBingoLottery, "detail");
        client.AssertNothingFailed();
    }

    /// <summary>The window asks for them with its first look at the clock.</summary>
    [Fact]
    public void Whoever_opens_the_draw_can_buy_his_cards_as_soon_as_he_sees_them()
    {
        OpenAt(12);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomBingoLottery, "btn_prepare"), TestApp.Standstill);
        Assert.False(Surprise.IsAt(Hand.Part(UIDataMgr.UIRoomBingoLottery, "btn_prepare")));
    }

    [Fact]
    public void Whoever_thinks_too_long_about_his_cards_buys_none_of_the_next_draw()
    {
        OpenAt(12);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_prepare");
        Hand.See(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        GoOnTo(BingoDraw.BallsFrom + 1);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
    }

    /// <summary>He would read the stake that he has chosen last, and the first one would count.</summary>
    [Fact]
    public void Whoever_has_bought_his_cards_chooses_no_other_stake_before_he_is_answered()
    {
        OpenAt(12);
        Pointer.Tap(Hand.Part(UIDataMgr.UIRoomBingoLottery, "betTabs")!.Children[1]);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_prepare");
        Hand.See(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Room}"));
        Pointer.Tap(Hand.Part(UIDataMgr.UIYesAndNoTips2, "btn_yes")!);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
        Pointer.Tap(Hand.Part(UIDataMgr.UIRoomBingoLottery, "betTabs")!.Children[0]);
        Assert.Equal((false, true), (Hand.Part(UIDataMgr.UIRoomBingoLottery, "btn_prepare")!.GetComponent<Button>()!.Interactable, IsChosen(1)));
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Room}"));
        TestApp.Until(static () => Game!.User.betDiamond == BingoDraw.Chips[1]);
    }

    static bool IsChosen(int stake) => Hand.Part(UIDataMgr.UIRoomBingoLottery, "betTabs")!.Children[stake].FindBelow("chosen")!.ActiveSelf;

    [Fact]
    public void Whoever_taps_the_balls_of_one_draw_buys_no_cards_for_the_next()
    {
        OpenAt(BingoDraw.BallsFrom + 1);
        Hand.See(UIDataMgr.UIRoomBingoLottery, "running");
        GoTo(1);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomBingoLottery, "btn_prepare"));
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UIRoomBingoLottery, "btn_prepare")));
        TestApp.Run(0.7);
        Assert.False(Surprise.IsAt(Hand.Part(UIDataMgr.UIRoomBingoLottery, "btn_prepare")));
    }

    [Fact]
    public void The_numbers_of_one_card_can_be_taken_for_the_other()
    {
        OpenAt(12);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "cards/one/edit");
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_random");
        TestApp.Until(static () => Game!.User.GetCard(0) is { IsFilled: true });
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_conform");

        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "cards/two/edit");
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_history");
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "lastCards/Button");
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_conform");
        TestApp.Until(static () => Game!.User.GetCard(1) is { IsFilled: true });
        Assert.Equal(Game!.User.GetCard(0)!.Numbers, Game.User.GetCard(1)!.Numbers);

        // Whoever changes a full card begins with its first cell.
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "cards/two/edit");
        Hand.See(UIDataMgr.UIRoomBingoLottery, "editor/card");
        Assert.True(Hand.Part(UIDataMgr.UIRoomBingoLottery, "editor/card")!.Children[0].Find("select")!.ActiveSelf);

        // A tap beside it puts only the numbers away.
        Pointer.Tap(new System.Numerics.Vector2(0, Scene.Current.Root.Size.Y / 2 - 100));
        TestApp.Run(0.5);
        Assert.Equal((true, false), (UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingoLottery), Hand.Shows(UIDataMgr.UIRoomBingoLottery, "editor")));
        client.AssertNothingFailed();
    }

    /// <summary>Another draw is in the same phase then.</summary>
    [Fact]
    public void Whoever_wakes_his_computer_sees_the_draw_that_is_on_now()
    {
        OpenAt(BingoDraw.BallsFrom + 5);
        TestApp.Until(static () => Game is { Stage: State.Running });
        var later = Game!.bingoId + 10;
        client.Server.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromSeconds(10 * BingoDraw.Cycle)));
        EventManager.Inst.onApplicationResume.Invoke(10 * BingoDraw.Cycle);
        TestClient.Settle();
        TestApp.Run(1);
        Assert.Equal(later, Game.bingoId);
    }

    /// <summary>One of his cards will be full.</summary>
    void BuyWinningCards()
    {
        TestApp.Until(static () => Game is { Stage: State.Settings });
        RoomBingoLotteryLogic.Inst.BuyCard(BingoDraw.Chips[0]);
        TestApp.Until(static () => Game is { User: { betDiamond: > 0, Cards.Count: 2 } });
        var (round, card) = (Game!.bingoId, Game.User.Cards[0].Numbers);
        int[] balls = [.. card, .. Enumerable.Range(1, 75).Except(card).Take(BingoDraw.Balls - card.Length)];
        client.Server.Play((Database database) => database.Execute($"INSERT INTO bingo_draws VALUES ({round}, {JsonSerializer.Serialize(balls)}, {balls[0]})"));
    }

    [Fact]
    public void What_he_has_won_flies_to_his_diamonds_also_after_a_draw_that_ended_as_he_looked()
    {
        OpenAt(12);
        BuyWinningCards();
        GoOnTo(BingoDraw.Cycle - 1);
        TestApp.Until(static () => Game is { Stage: State.Result });
        TestApp.Until(static () => Game is { Stage: State.Countdown });
        TestApp.Run(2);
        GoOnTo(12);
        BuyWinningCards();
        GoOnTo(BingoDraw.BallsFrom + 2 * BingoDraw.Balls + 1);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomBingoLottery, "moneyEffect"));
    }

    [Fact]
    public void What_he_has_won_flies_to_his_diamonds_once()
    {
        OpenAt(12);
        BuyWinningCards();
        GoOnTo(BingoDraw.BallsFrom + 2 * BingoDraw.Balls + 1);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomBingoLottery, "moneyEffect"));
        TestApp.Run(0.5);
        Hand.Draw("flies");
        var before = Hand.Text(UIDataMgr.UIRoomBingoLottery, "balanceAfter");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIRoomBingoLottery, "moneyEffect"));
        var after = Hand.Text(UIDataMgr.UIRoomBingoLottery, "balanceAfter");
        Assert.Equal($"{Game!.User.totalReward}", $"{int.Parse(after) - int.Parse(before)}");
        RoomBingoLotteryLogic.Inst.LogicData.gameModel.ForceUpdate();
        TestApp.Run(1);
        Assert.Equal((false, after), (Hand.Shows(UIDataMgr.UIRoomBingoLottery, "moneyEffect"), Hand.Text(UIDataMgr.UIRoomBingoLottery, "balanceAfter")));
        Hand.Draw("paid-out");
        GoOnTo(BingoDraw.Cycle - 1);
        TestApp.Until(static () => Game is { Stage: State.Countdown });
        Assert.Equal(after, Hand.Text(UIDataMgr.UIRoomBingoLottery, "text_balance"));
    }

    [Fact]
    public void Whoever_has_said_what_he_buys_is_not_asked_again_that_day()
    {
        OpenAt(12);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_prepare");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(static () => Game is { User.betDiamond: > 0 });
        GoTo(12);
        TestApp.Until(static () => Game is { Stage: State.Settings, User.betDiamond: 0 });
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_prepare");
        TestApp.Until(static () => Game is { User.betDiamond: > 0 });
    }

    [Fact]
    public void Numbers_that_got_lost_with_the_line_can_be_confirmed_again()
    {
        OpenAt(12);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "cards/one/edit");
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_random");
        TestApp.Until(static () => Game!.User.GetCard(0) is { IsFilled: true });
        Hand.See(UIDataMgr.UIRoomBingoLottery, "btn_conform");
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Room}"));
        Pointer.Tap(Hand.Part(UIDataMgr.UIRoomBingoLottery, "btn_conform")!);
        RoomNet.Inst.Reconnect();
        TestApp.Until(static () => !RoomLogic.Inst.LogicData.roomLogined.Value);
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Room}"));
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        Hand.Tap(UIDataMgr.UIRoomBingoLottery, "btn_conform");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIRoomBingoLottery, "btn_conform"));
    }

    [Fact]
    public void Who_puts_his_clock_forward_can_buy_too()
    {
        OpenAt(1);
        TestApp.Until(static () => Game is { Stage: State.Countdown });
        Device.Clock = new SetTime(Device.Clock, TimeSpan.FromSeconds(3));
        var round = Game!.bingoId;
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIRoomBingoLottery, "btn_prepare")!.GetComponent<Button>()!.Interactable);
        Assert.Equal(round, Game.bingoId);
    }

    [Fact]
    public void That_he_should_buy_is_not_said_for_a_moment_as_the_draw_opens()
    {
        OpenAt(1);
        TestApp.Until(static () => Game is { Stage: State.Countdown });
        TestApp.Run(5.5);
        GoOnTo(12);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomBingoLottery, "betTips"));
        Assert.False(Hand.Shows(UIDataMgr.UIRoomBingoLottery, "btn_tips_close"));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomBingoLottery, "btn_tips_close"));
    }

    [Fact]
    public void Whoever_only_looks_on_does_not_read_that_he_has_won()
    {
        OpenAt(BingoDraw.BallsFrom + 2 * BingoDraw.Balls + 1);
        TestApp.Until(static () => Game is { Stage: State.Result });
        var full = BingoGameCard.Of(0, Game!.Cells.Take(BingoGameCard.Size).Select(static cell => cell.Number));
        Game.User.UpdateCard(full);
        RoomBingoLotteryLogic.Inst.LogicData.gameModel.ForceUpdate();
        Hand.See(UIDataMgr.UIRoomBingoLottery, "text_watch");
        TestApp.Run(0.5);
        Hand.Draw("looks-on");
        Assert.NotEqual(LocalizationManager.GetLocalizationData("draw_won"), Hand.Text(UIDataMgr.UIRoomBingoLottery, "wonText"));
    }

    /// <summary>As the rules promise.</summary>
    [Fact]
    public void Of_a_hundred_diamonds_almost_all_come_back()
    {
        const int rounds = 100_000, stake = 10;
        var (chance, won) = (new Random(7), 0L);
        for (var round = 0; round < rounds; round++)
        {
            var balls = BingoNumbers.Draw(chance)[..BingoDraw.Balls];
            var (drawn, lucky) = (balls.ToHashSet(), balls[chance.Next(balls.Length)]);
            for (var card = 0; card < 2; card++)
                won += BingoDraw.Won(BingoNumbers.Fill(chance), drawn, lucky, stake).Sum(static detail => detail.rewardDiamond);
        }
        Assert.InRange(100.0 * won / (rounds * stake), BingoDraws.Back - 1.5, BingoDraws.Back + 1.5);
    }
}

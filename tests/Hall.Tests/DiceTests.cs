using System.Numerics;
using SkiaSharp;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.PrizeDice;
using VornaSwagger;

namespace Vorna.Tests;

public sealed class DiceTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static PrizeQuizData Data => PrizeQuizLogic.Inst.LogicData;

    static bool HasStaked => Data.PrizeQuizModel?.isWager == true;

    static bool CanReset => Hand.Part(UIDataMgr.UIPrizeQuiz, "m_btnReset")!.GetComponent<Button>()!.Interactable;

    void Choose()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        GuideManager.Inst.FinishGuide(GuideType.DIC_GAME_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuiz);
        TestApp.Until(static () => Data is { GetActivitySettleTime: <= 0, GetActivityStakeTime: > 20 }, 100);
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrizeQuiz, "m_nodeStake")!.Children[3]);
    }

    void Stake()
    {
        Choose();
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "m_btnConfirm");
        TestApp.Until(static () => HasStaked && !Hand.Shows(UIDataMgr.UIPrizeQuiz, "Close"));
    }

    [Fact]
    public void Whoever_has_his_stake_back_since_the_server_died_can_stake_again_or_go()
    {
        Stake();
        client.KillServer();
        client.StartServer();
        ServerTime.Follow(client);
        TestApp.Until(static () => HallNet.Inst.IsOpen() && PlayerData.Inst.IsLogined);
        TestApp.Run(1);
        Assert.Equal((false, 0, true), (HasStaked, Data.GetWagerType, Hand.Shows(UIDataMgr.UIPrizeQuiz, "Close")));
    }

    /// <summary>Only what a thing says it covers is drawn again while it moves.</summary>
    [Fact]
    public void A_large_die_is_seen_whole_while_it_flies()
    {
        var place = new Node("place", Scene.Current.Root) { SizeDelta = new Vector2(700, 700) };
        var die = new Node("die", place) { SizeDelta = new Vector2(300, 300) }.AddComponent<TumblingDie>();
        const int Edges = 200;
        using var screen = SKSurface.Create(new SKImageInfo(700, 700, SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter { Background = SKColors.Transparent };
        die.Toss(1);
        for (var frame = 0; frame < 80; frame++)
        {
            if (frame == 54)
                die.ComeToRest(6, 0.4f);
            Scene.Current.Step();
            painter.Draw(screen.Canvas, place, 1);
            using var shown = SKBitmap.FromImage(screen.Snapshot());
            using var whole = SKBitmap.FromImage(Painter.Picture(place));
            Assert.InRange(Covered(whole) - Covered(shown), -Edges, Edges);
        }

        static int Covered(SKBitmap picture) => picture.Pixels.Count(static pixel => pixel.Alpha > 0);
    }

    [Fact]
    public void Reset_takes_the_chips_back_and_offers_itself_only_while_some_lie_there()
    {
        Choose();
        Assert.True(CanReset);
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "m_btnReset");
        TestApp.Until(static () => Data.GetWagerType == 0);
        Assert.False(CanReset);
        client.AssertNothingFailed();
    }

    /// <summary>What the button costs has changed by his own hand.</summary>
    [Fact]
    public void Whoever_has_just_made_his_chips_dearer_can_stake_them_at_once()
    {
        Choose();
        TestApp.Run(1);
        Pointer.Tap(CentreOf("m_btnAdd"));
        TestApp.Run(0.5);
        Pointer.Tap(CentreOf("m_btnConfirm"));
        TestClient.Settle();
        Assert.Equal((500, true), (Data.GetRatioSpend, HasStaked));

        static Vector2 CentreOf(string button)
        {
            var node = Hand.Part(UIDataMgr.UIPrizeQuiz, button)!;
            return node.LocalToWorld(node.Rect.Centre);
        }
    }

    [Fact]
    public void A_stake_that_is_on_its_way_is_neither_changed_nor_sent_twice()
    {
        const string Wager = VornaSwaggerProtocal.PrizeQuizWager;
        Choose();
        client.Server.Play(static (LateAnswers late) => late.Hold(Wager));
        var confirm = Hand.Part(UIDataMgr.UIPrizeQuiz, "m_btnConfirm")!;
        Pointer.Tap(confirm);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        var later = Clock.RealTime + 0.5;
        TestApp.Until(() => Clock.RealTime > later);
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrizeQuiz, "m_nodeStake")!.Children[3]);
        Pointer.Tap(confirm);
        client.Server.Play(static (LateAnswers late) => late.Release(Wager));
        TestClient.Settle();
        Assert.True(HasStaked);
        Assert.Equal(1, Data.GetWagerNum(4));
    }

    [Fact]
    public void Whoever_is_never_asked_again_whether_his_stake_is_repeated_reads_no_word_of_today()
    {
        Stake();
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "m_btnBet");
        Hand.See(UIDataMgr.UIMsgBox, "DontPromptAgain");
        Assert.Equal("Don't ask again", Hand.Text(UIDataMgr.UIMsgBox, "DontPromptAgain/Text"));
    }

    [Fact]
    public void Chips_that_were_paid_lie_there_also_when_the_answer_got_lost()
    {
        Choose();
        client.Server.Play(static (DiceRounds rounds) => _ = rounds.Stake(new(PlayerData.Inst.id, Data.GetRatioSpend, [new(4, 1)])));
        EventManager.Inst.OnPrizeWager.Invoke(false);
        TestApp.Until(static () => HasStaked);
        Assert.Equal(1, Data.GetWagerNum(4));
    }

    [Fact]
    public void Whoever_repeats_his_stake_and_confirms_it_too_early_plays_all_the_same()
    {
        Stake();
        Hand.Part(UIDataMgr.UIPrizeQuiz, "m_btnBet")!.GetComponent<Toggle>()!.SetWithoutEvent(true);
        TestApp.Until(static () => Data is { GetActivitySettleTime: > 1, GetWagerType: > 0 } && !HasStaked, 100);
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrizeQuiz, "m_btnConfirm")!);
        TestApp.Until(static () => Data.GetActivityStakeTime < 1, 100);
        Assert.True(HasStaked);
    }

    [Fact]
    public void His_coins_tell_nothing_before_the_dice_have_fallen()
    {
        Stake();
        TestApp.Until(static () => Data.GetActivityStakeTime <= 1, 100);
        TestApp.Run(0.6);
        var (me, before) = (PlayerData.Inst.id, Coins);
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Event, Amount.Coins(1_000_000)));
        TestApp.Run(1.2);
        Assert.Equal((true, before), (PlayerData.Inst.gold > 1_000_000, Coins));
        TestApp.Until(() => Coins == RollingMoney.Write(client.CoinsOf(me)));
    }

    static string Coins => Hand.Text(UIDataMgr.UIPrizeQuiz, "currency/text");

    [Fact]
    public void What_he_has_staked_lies_there_also_when_the_line_was_dead_as_he_came_back()
    {
        const string State = VornaSwaggerProtocal.AccountPrizeQuiz;
        Stake();
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "currency/btn_add");
        TestApp.Run(0.5, 0.1);
        client.Server.Play(static (LateAnswers late) => late.Hold(State));
        var isLost = false;
        EventManager.AddEvent<string>(State + "Error", this, _ => isLost = true);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Until(() => isLost);
        client.Server.Play(static (LateAnswers late) => late.Release(State));
        var isBack = false;
        EventManager.AddEvent<AccountPrizeQuizModel?>(State, this, _ => isBack = true);
        TestApp.Until(() => isBack);
        TestClient.Settle();
        Assert.True(HasStaked);
        Assert.Equal(1, Data.GetWagerNum(4));
    }

    [Fact]
    public void Chips_that_he_left_for_the_shop_are_not_staked_beside_the_next_ones()
    {
        Choose();
        var repeat = Hand.Part(UIDataMgr.UIPrizeQuiz, "m_btnBet")!.GetComponent<Toggle>()!;
        repeat.SetWithoutEvent(true);
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "currency/btn_add");
        TestApp.Run(1, 0.1);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Run(1, 0.1);
        Assert.True(repeat.IsOn);
        repeat.SetWithoutEvent(false);
        TestApp.Until(static () => Data is { GetActivitySettleTime: <= 0, GetActivityStakeTime: > 5 }, 100);
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrizeQuiz, "m_nodeStake")!.Children[3]);
        Data.AutoWagerParams();
        Assert.Equal(1, Data.GetWagerNum(4));

        // Whoever is led elsewhere doesn't go on staking by himself when he comes again.
        repeat.SetWithoutEvent(true);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrizeQuiz);
        Assert.False(repeat.IsOn);
    }

    [Fact]
    public void Whoever_confirms_what_he_left_for_the_shop_before_the_round_is_there_can_stake_all_the_same()
    {
        const string State = VornaSwaggerProtocal.AccountPrizeQuiz;
        Choose();
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "currency/btn_add");
        TestApp.Run(0.5, 0.1);
        client.Server.Play(static (LateAnswers late) => late.Hold(State));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIStoreNew);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1, TestApp.Standstill);
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrizeQuiz, "m_btnConfirm")!);
        client.Server.Play(static (LateAnswers late) => late.Release(State));
        TestClient.Settle();
        TestApp.Until(static () => Data is { GetActivitySettleTime: <= 0, GetActivityStakeTime: > 8 }, 100);
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrizeQuiz, "m_nodeStake")!.Children[3]);
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "m_btnConfirm");
        TestClient.Settle();
        Assert.True(HasStaked);
    }

    [Fact]
    public void That_chips_can_be_placed_is_called_out_also_when_the_new_round_comes_late()
    {
        const string State = VornaSwaggerProtocal.AccountPrizeQuiz;
        Choose();
        TestApp.Until(static () => Data.GetActivityStakeTime < 1, 100);
        client.Server.Play(static (LateAnswers late) => late.Hold(State));
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1, 100);
        var begun = Clock.RealTime + client.Server.Play(static (DicePlan plan) => plan.Odds.Pause);
        TestApp.Until(() => Clock.RealTime > begun, 100);
        client.Server.Play(static (LateAnswers late) => late.Release(State));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPrizeQuiz, "call/text") == LocalizationManager.GetLocalizationData("gambling_start"), 10);
    }

    static string[] LastResults => [.. Hand.Part(UIDataMgr.UIPrizeQuiz, "m_results")!.GetComponentsInChildren<Text>().Select(static result => result.Content)];

    string[] Thrown
    {
        get
        {
            var odds = client.Server.Play(static (DicePlan plan) => plan.Odds);
            return client.Server.Play((DiceRounds rounds) => rounds.Now.Thrown.Take(3).Reverse().Select(one => odds.Ranges[odds.RangeOf(one.Sum) - 1].Name).ToArray());
        }
    }

    [Fact]
    public void Whoever_looks_at_the_last_rounds_while_the_dice_fall_does_not_see_the_new_one_twice()
    {
        Choose();
        TestApp.Until(static () => Data.GetActivityStakeTime < 0, 100);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITossResult);
        TestClient.Settle();
        UIManager.Inst.CloseUIForms(UIDataMgr.UITossResult);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPrizeQuiz, "m_drawed"));
        Hand.Draw("last results");
        Assert.Equal(Thrown, LastResults);
    }

    [Fact]
    public void When_chips_can_be_placed_and_when_the_dice_fall_is_called_out()
    {
        Choose();
        // Whoever came late in a round has chosen in the next one, whose beginning is still being called out.
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPrizeQuiz, "call/text") == LocalizationManager.GetLocalizationData("dice_fall"));
        TestApp.Run(0.4);
        Hand.Draw("dice called");
        Assert.Equal(LocalizationManager.GetLocalizationData("dice_fall"), Hand.Text(UIDataMgr.UIPrizeQuiz, "call/text"));
        // Between them he may read that he has won nothing.
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPrizeQuiz, "call/text") == LocalizationManager.GetLocalizationData("gambling_start"));
        Assert.True(Hand.Shows(UIDataMgr.UIPrizeQuiz, "call"));
        Assert.InRange(Data.GetActivityStakeTime, 28, 30);
    }

    [Fact]
    public void Whoever_opens_the_last_rounds_at_once_reads_them()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuiz);
        TestApp.Until(static () => Data.PrizeQuizModel != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITossResult);
        TestClient.Settle();
        Assert.Equal("0", Hand.Text(UIDataMgr.UITossResult, "m_rewardNum"));
        TestApp.Run(0.5);
        Assert.Equal(Thrown, LastResults);
    }

    [Fact]
    public void His_last_win_is_known_also_to_the_next_server()
    {
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => _ = purse.Give(me, "a rich aunt", Reason.Event, Amount.Coins(1_000_000)));
        TestClient.Close();
        var won = 0L;
        while (won == 0)
        {
            client.Server.Play((DiceRounds rounds) => _ = rounds.Stake(new(me, 1000, [new(4, 1), new(5, 1), new(6, 1)])));
            client.Server.Advance(TimeSpan.FromSeconds(40));
            won = client.Server.Play((DiceRounds rounds) => rounds.Now.Thrown.First().Prizes.GetValueOrDefault(me));
        }
        client.StopServer();
        client.StartServer();
        client.Open("first");
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuiz);
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITossResult);
        TestClient.Settle();
        Assert.Equal($"{won:N0}", Hand.Text(UIDataMgr.UITossResult, "m_rewardNum"));
    }

    [Fact]
    public void Whoever_comes_again_reads_soon_who_has_won()
    {
        TestClient.LogIn();
        GuideManager.Inst.FinishGuide(GuideType.DIC_GAME_GUIDE);
        var news = 0;
        EventManager.Inst.BroadcastInfoCallBackByGame += _ => news++;
        for (var visit = 1; visit <= 2; visit++)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuiz);
            TestApp.Run(12);
            Assert.Equal(visit, news);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIPrizeQuiz);
            TestApp.Run(1);
        }
    }

    [Fact]
    public void While_the_friends_are_on_their_way_nobody_else_stands_in_their_list()
    {
        TestClient.LogIn();
        var winner = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((DayWinners winners) => winners.Count("dice", winner, 500));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuizRank);
        TestApp.Until(static () => Listed > 0);
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.PrizeQuizFriendRankList));
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrizeQuizRank, "togFriends")!);
        Scene.Current.Step();
        Assert.Equal(0, Listed);
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.PrizeQuizFriendRankList));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPrizeQuizRank, "empty"));
    }

    /// <summary>A tap beside his face leads to him, too.</summary>
    [Fact]
    public void Whoever_stands_in_a_ranking_himself_finds_his_line_at_once()
    {
        TestClient.LogIn();
        var other = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((DayWinners winners) => winners.Count("dice", other, 500));
        client.Server.Play((DayWinners winners) => winners.Count("dice", PlayerData.Inst.id, 400));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuizRank);
        TestApp.Until(static () => Listed == 2);
        Assert.Equal(["row", "row self"], Lines.Select(static line => line.GetComponent<Image>()!.Style));
        Hand.Tap(static () => Lines[0].FindBelow("m_name"));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp));
    }

    static Node[] Lines => [.. Hand.Part(UIDataMgr.UIPrizeQuizRank, "rows")!.GetComponentsInChildren<PrizeQuizRankItem>().Select(static row => row.Node)];

    static int Listed => Hand.Part(UIDataMgr.UIPrizeQuizRank, "rows")!.GetComponent<List>()!.Shown.Count;

    /// <param name="seconds">For so long he is in the shop: until the dice have fallen, or only for a moment.</param>
    [Theory]
    [InlineData(2)]
    [InlineData(30)]
    public void Whoever_comes_from_the_shop_sees_the_round_go_on_and_can_leave(int seconds)
    {
        Stake();
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "currency/btn_add");
        for (var second = 0; second < seconds; second++)
            TestApp.Run(1, 0.1);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Until(static () => !HasStaked, 100);
        Hand.Tap(UIDataMgr.UIPrizeQuiz, "Close");
        client.AssertNothingFailed();
    }
}

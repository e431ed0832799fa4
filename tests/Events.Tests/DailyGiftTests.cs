using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>A gift for each day.</summary>
public sealed class DailyGiftTests : IDisposable
{
    readonly TestClient client = new();

    public DailyGiftTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Todays_gift_comes_once_and_the_next_one_tomorrow()
    {
        var coins = client.CoinsOf(PlayerData.Inst.id);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day1");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal(coins + 500, client.CoinsOf(PlayerData.Inst.id));
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day1");
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day2");
        TestClient.Settle();
        Assert.Equal(coins + 500, client.CoinsOf(PlayerData.Inst.id));

        client.Server.Advance(TimeSpan.FromDays(1));
        Assert.Equal(Refusal.GiftTaken, Take(0));
        Assert.Null(Take(1));
        Assert.Equal(Refusal.GiftToCome, Take(2));
        Assert.Equal(coins + 1300, client.CoinsOf(PlayerData.Inst.id));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Its_coins_fly_over_the_calendar_to_the_balance_which_counts_them_when_they_arrive()
    {
        var before = Balance;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day1");
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Run(2);
        Assert.Equal(before, Balance);
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        var drawn = Scene.Current.Root.All().ToList();
        Assert.InRange(drawn.FindIndex(static node => node.Name == "money"), drawn.IndexOf(UIManager.Inst.GetUI(UIDataMgr.UIDailyBonus_14)!.Node), drawn.Count);
        TestApp.Run(2);
        Assert.NotEqual(before, Balance);
        Assert.Equal(RollingMoney.Write(PlayerData.Inst.gold), Balance);
    }

    static string Balance => Hand.Text(UIDataMgr.UIMain, "Gold/text");

    [Theory]
    [InlineData(nameof(UIDataMgr.UIDailyBonus_14), "grid/day1", VornaSwaggerProtocal.SignInRecordAdd)]
    [InlineData(nameof(UIDataMgr.UILevelReward), "collectBtn", VornaSwaggerProtocal.LevelRewardReceive)]
    public void A_present_is_asked_for_once_however_slow_the_line_is(string name, string present, string request)
    {
        // Over an idle hall the new level would be celebrated, which hands out its presents.
        var window = (UIData)typeof(UIDataMgr).GetField(name)!.GetValue(null)!;
        UIManager.Inst.ShowUIForms(window);
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1000));
        HallNet.Inst.SendFlushCurrency();
        TestApp.Until(static () => PlayerData.Inst.level > 1);
        Hand.See(window, present);
        TestClient.Settle();
        client.Server.Play((LateAnswers late) => late.Hold(request));
        var button = Hand.Part(window, present)!.GetComponent<Button>()!;
        Pointer.Tap(button.Node);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        Assert.False(button.CanUse);
        client.Server.Play((LateAnswers late) => late.Release(request));
        TestClient.Settle();
        Assert.True(button.CanUse);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_missed_gift_is_caught_up_for_a_film_or_for_diamonds()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day1");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        client.StayAway(TimeSpan.FromDays(4));
        client.Open("first");
        TestClient.LogIn();
        var (coins, diamonds) = (client.CoinsOf(PlayerData.Inst.id), PlayerData.Inst.diamond);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day2");
        Hand.See(UIDataMgr.UIAdMsgBox, "btn_ok");
        TestClient.Settle();
        Hand.Draw("catch-up");
        Assert.Same(Hand.Part(UIDataMgr.UIDailyBonus_14, "grid/day2/reward/icon")!.GetComponent<Image>()!.Sprite, Hand.Part(UIDataMgr.UIAdMsgBox, "Picture")!.GetComponent<Image>()!.Sprite);
        Assert.DoesNotContain(UIManager.Inst.GetUI(UIDataMgr.UIAdMsgBox)!.Node.GetComponentsInChildren<Text>(), static text => text.Content.Contains('_'));
        // On a slow line he sees that the film comes.
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.FilmBegin));
        Pointer.Tap(Hand.Part(UIDataMgr.UIAdMsgBox, "btn_ok")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UILoading));
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.FilmBegin));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.True(client.CoinsOf(PlayerData.Inst.id) > coins);
        Assert.Equal(diamonds, PlayerData.Inst.diamond);
        Assert.Equal(Refusal.FilmNotWatched, Take(2, film: "none"));

        // Parts of a skin, no money: what he has paid is seen all the same.
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day4");
        Hand.Tap(UIDataMgr.UIAdMsgBox, "btn_cancel");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestClient.Settle();
        Assert.Equal(diamonds - 5, PlayerData.Inst.diamond);
        SignLogic.Inst.RequestSignInfos(true, false);
        TestClient.Settle();
        Assert.Equal([1, 2, 0, 2], SignLogic.Inst.LogicData.PlayerInfos!.rewardInfos!.Take(4).Select(static day => day.daySignInType));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_calendar_whose_days_are_still_to_come_says_so()
    {
        const string days = VornaSwaggerProtocal.AccountSignInTimeInfoV2;
        client.Server.Play(static (LateAnswers late) => late.Hold(days));
        client.Open("second");
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIDailyBonus_14, "Panel/loading"));
        Assert.False(Hand.Shows(UIDataMgr.UIDailyBonus_14, "grid"));
        client.Server.Play(static (LateAnswers late) => late.Release(days));
        Hand.See(UIDataMgr.UIDailyBonus_14, "grid/day14");
        Assert.False(Hand.Shows(UIDataMgr.UIDailyBonus_14, "Panel/loading"));
    }

    [Fact]
    public void Whoever_waits_for_the_film_of_a_missed_gift_sees_that_it_comes()
    {
        const string films = VornaSwaggerProtocal.AdConfigNew;
        SignLogic.Inst.RequestSignInfos(true, false);
        TestClient.Settle();
        client.StayAway(TimeSpan.FromDays(4));
        client.Server.Play(static (LateAnswers late) => late.Hold(films));
        client.Open("first");
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.Tap(static () => Hand.Part(UIDataMgr.UIDailyBonus_14, "grid/day2"));
        Hand.Tap(static () => Hand.Part(UIDataMgr.UIAdMsgBox, "btn_ok"));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UILoading));
        client.Server.Play(static (LateAnswers late) => late.Release(films));
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILoading));
    }

    [Fact]
    public void Whoever_taps_on_a_gift_that_can_no_longer_be_had_reads_why()
    {
        client.StayAway(TimeSpan.FromDays(15));
        client.Open("first");
        TestClient.LogIn();
        ServerTime.Follow(client);
        SignLogic.Inst.RequestSignInfos(true, false);
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromDays(1));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_7);
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UIDailyBonus_7, "grid/day1");
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "This gift was for another day");
        Hand.Draw("missed");
    }

    [Fact]
    public void A_present_for_many_gifts_together_says_what_it_will_be()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.See(UIDataMgr.UIDailyBonus_14, "rewards/group");
        Pointer.Tap(Hand.Part(UIDataMgr.UIDailyBonus_14, "rewards/group")!.Children[^1]);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIDailyBonus_14, "uiRewardDes/text") == "A frame for your picture: 30\u00A0days");
        TestApp.Run(0.2);
        Hand.Draw("present");
    }

    [Fact]
    public void Three_gifts_together_bring_a_prize_once_in_their_calendar()
    {
        SignLogic.Inst.RequestSignInfos(true, false);
        TestClient.Settle();
        for (var day = 0; day < 3; day++)
        {
            Assert.Null(Take(day));
            client.Server.Advance(TimeSpan.FromDays(1));
        }
        var coins = client.CoinsOf(PlayerData.Inst.id);
        for (var day = 0; day < 2; day++)
        {
            SignLogic.Inst.AccumulateSignInRecord(3);
            TestClient.Settle();
            Assert.Equal(coins + 1000, client.CoinsOf(PlayerData.Inst.id));
            client.Server.Advance(TimeSpan.FromDays(1));
        }
    }

    /// <summary>There are presents for three and for five gifts.</summary>
    [Fact]
    public void After_four_gifts_the_bar_has_come_half_the_way_to_the_next_present()
    {
        SignLogic.Inst.RequestSignInfos(true, false);
        TestClient.Settle();
        for (var day = 0; day < 4; day++, client.Server.Advance(TimeSpan.FromDays(1)))
            Assert.Null(Take(day));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.See(UIDataMgr.UIDailyBonus_14, "rewards");
        Node[] presents = [.. Hand.Part(UIDataMgr.UIDailyBonus_14, "rewards")!.GetComponentsInChildren<UICumulationEffect>().Select(static cell => cell.Node.Find("card")!)];
        var bar = Hand.Part(UIDataMgr.UIDailyBonus_14, "process")!;
        var (from, to) = (XOf(presents[0], 1), XOf(presents[1], 0));
        Assert.Equal(0.5, (XOf(bar, bar.GetComponent<Image>()!.FillAmount) - from) / (to - from), 0.1);

        static float XOf(Node node, float share) => node.LocalToWorld(new(node.Rect.X + share * node.Rect.Width, 0)).X;
    }

    [Fact]
    public void The_last_gift_of_a_calendar_is_there_for_whoever_takes_it_as_its_day_ends()
    {
        SignLogic.Inst.RequestSignInfos(true, false);
        TestClient.Settle();
        var begin = GameDay.OfSeconds(SignLogic.Inst.LogicData.PlayerInfos!.rewardInfos![0].dayTimeSpan);
        client.Server.Advance(begin.AddDays(14).Start.AddMinutes(5) - client.Server.Play((ServerClock clock) => clock.Now));
        Assert.Null(Take(13));
        Assert.Equal(Refusal.GiftTaken, Take(13));

        SignLogic.Inst.RequestSignInfos(true, false);
        TestClient.Settle();
        Assert.Equal(SignType.SIGN_30, SignLogic.Inst.LogicData.PlayerInfos!.SignType);
        Assert.Null(Take(0));
    }

    [Fact]
    public void Whoever_looks_at_his_calendar_when_it_ends_sees_the_next_one_whole()
    {
        SignLogic.Inst.RequestSignInfos(true, false);
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromDays(13));
        HallNet.Inst.SendTimeSync();
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.See(UIDataMgr.UIDailyBonus_14, "grid/day14");
        client.Server.Advance(TimeSpan.FromDays(1));
        HallNet.Inst.SendTimeSync();
        TestClient.Settle();
        EventManager.Inst.DayBegan.Invoke();
        Hand.See(UIDataMgr.UIDailyBonus_30, "grid");
        Assert.Equal(30, Hand.Part(UIDataMgr.UIDailyBonus_30, "grid")!.Children.Count(static day => day.ActiveSelf));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIDailyBonus_14));
    }

    [Fact]
    public void A_frame_among_the_gifts_is_not_the_one_that_he_wears()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        HeadFrameCtrl? gift = null;
        TestApp.Until(() => (gift = UIManager.Inst.GetUI(UIDataMgr.UIDailyBonus_14)!.Node.GetComponentsInChildren<HeadInfo>().Select(static head => head.Frame).FirstOrDefault(static frame => frame.HasFrame)) != null);
        SkinLogic.Inst.SendOrnamentsRequest(FrameOp.UnWear, PlayerData.Inst.faceId);
        TestClient.Settle();
        Assert.False(PlayerData.Inst.faceId > 0);
        Assert.True(gift!.HasFrame);
    }

    [Fact]
    public void A_calendar_that_was_open_over_night_takes_no_diamonds_for_yesterday()
    {
        ServerTime.Follow(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
        TestClient.Settle();
        var before = client.Server.Play((Purse purse) => purse.BalanceOf(PlayerData.Inst.id));
        client.Server.Advance(TimeSpan.FromDays(1));
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day1");
        TestClient.Settle();
        Assert.Equal(before, client.Server.Play((Purse purse) => purse.BalanceOf(PlayerData.Inst.id)));
        Hand.Tap(UIDataMgr.UIDailyBonus_14, "grid/day2");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal(before with { Coins = before.Coins + 800 }, client.Server.Play((Purse purse) => purse.BalanceOf(PlayerData.Inst.id)));
    }

    /// <summary>Asks for the gift of a day of his calendar, as any client could.</summary>
    Refusal? Take(int place, string film = "")
    {
        var begin = SignLogic.Inst.LogicData.PlayerInfos!.rewardInfos![0].dayTimeSpan;
        Refusal? refusal = null;
        var isOver = false;
        VornaSwaggerApi.SignInRecordAdd(new SignV2ParamModel { signInTimeSpan = begin + place * 86_400, isAd = film.Length > 0, adUuid = film }).Catch(error => refusal = new(int.Parse(error.Message))).Finally(() => isOver = true);
        TestApp.Until(() => isOver);
        return refusal;
    }
}

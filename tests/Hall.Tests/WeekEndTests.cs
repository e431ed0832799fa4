using Game.Hall;
using GameHallV2;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using Vorna.LocalServer.Medals;

namespace Vorna.Tests;

/// <summary>A week or a month ends before somebody's eyes, or behind the window that he looks at.</summary>
public sealed class WeekEndTests : IDisposable
{
    const int Events = 3;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static GameRankMgr Ranks => Game.GameHallMgr.Inst!.GameRankMgr;

    void GoToHall()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    DateTimeOffset End => client.Server.Play(static (Weeks weeks) => weeks.End);

    void GoTo(DateTimeOffset time)
    {
        // The hall looks every ten seconds which day it is.
        TestApp.Run(11, 0.1);
        client.Server.Advance(time - client.Server.Play(static (ServerClock clock) => clock.Now));
        TestApp.Run(0.1);
    }

    void EndWeek() => GoTo(End.AddSeconds(1));

    void Win(int prize) => client.Server.Play((Happenings happenings) =>
        happenings.Tell(new GameEnded(PlayerData.Inst.id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, []), 1, true, prize)));

    static string Time(UIData ranking) => Hand.Text(ranking, "m_timeText");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_next_week_of_a_ranking_begins_also_behind_another_page_and_closes_no_box(bool isCovered)
    {
        GoToHall();
        Ranks.EnterSubRankPanel((int)RankBoard.Global);
        TestApp.Until(static () => Time(UIDataMgr.UIRankGlobalJoy).StartsWith("Ends in 4", StringComparison.Ordinal));
        if (isCovered)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        else
            Hand.Tap(UIDataMgr.UIRankGlobalJoy, "rule");
        EndWeek();
        TestApp.Run(5);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(static () => Time(UIDataMgr.UIRankGlobalJoy).StartsWith("Ends in 6", StringComparison.Ordinal));
        Assert.Equal(!isCovered, UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp));
    }

    [Fact]
    public void What_somebody_has_won_in_a_week_stands_among_his_friends_until_it_ends()
    {
        GoToHall();
        Win(5_000);
        HallNet.Inst.SendFlushCurrency();
        TestClient.Settle();
        Ranks.EnterSubRankPanel((int)RankBoard.Friend);
        TestApp.Until(static () => Own == "5,000");
        EndWeek();
        TestApp.Until(static () => Own == "0");
    }

    static string Own => Hand.Text(UIDataMgr.UIRankFriend, "m_myrankItem/amount/number");

    [Fact]
    public void A_challenge_that_is_over_says_so_and_its_result_goes_without_a_word_to_whoever_looks_at_something_else()
    {
        GoToHall();
        Ranks.EnterSubRankPanel((int)RankBoard.Activity);
        TestApp.Until(static () => Time(UIDataMgr.UIRankActivity).StartsWith("Ends in", StringComparison.Ordinal));
        EndWeek();
        TestApp.Run(5);
        Assert.Equal("It is over", Time(UIDataMgr.UIRankActivity));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        GoTo(DateTimeOffset.FromUnixTimeSeconds(Ranks.ActivityShowTime).AddSeconds(1));
        TestApp.Run(5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMedalRank));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIRankEnterNew));
    }

    [Fact]
    public void What_a_challenge_has_brought_is_told_though_the_line_breaks_before_the_answer()
    {
        const string End = VornaSwagger.VornaSwaggerProtocal.ActivitySeasonRewardReceived;
        GoToHall();
        TestClient.Settle();
        client.Server.Play(static (RankEnds ends) => ends.Keep(PlayerData.Inst.id, new RankEnd(Contest.Challenge, 1, 7) { Gifts = [new Gift { Kind = GoodsKind.Coins, Count = 900 }] }));
        client.Server.Play(static (LateAnswers late) => late.Hold(End));
        Ranks.ActivityRankReward(0);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        EventManager.Inst.lostNet.Invoke();
        client.Server.Play(static (LateAnswers late) => late.Release(End));
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
    }

    /// <summary>The cards, each with the first letter of its time.</summary>
    static string Cards => string.Join(", ", (UIManager.Inst.GetUI(UIDataMgr.UIRankEnterNew)?.Node.GetComponentsInChildren<RankEnterItemNew>() ?? []).Select(static card =>
        $"{Said(card, "titletext")} {(card.Node.FindBelow("timeLimit")!.ActiveSelf ? Said(card, "txt")[..1] : "")}"));

    static string Said(RankEnterItemNew card, string part) => card.Node.FindBelow(part)!.GetComponent<Text>()!.Content;

    [Fact]
    public void The_way_to_the_rankings_tells_what_is_on_also_to_whoever_is_quick_and_to_whoever_stays()
    {
        GoToHall();
        Ranks.EnterRankPanel();
        TestApp.Until(static () => Cards.StartsWith("Challenge of the season 4, World ranking ,", StringComparison.Ordinal));
        EndWeek();
        TestApp.Until(static () => Cards.StartsWith("Super stars 6, Challenge of the season I, World", StringComparison.Ordinal));
        GoTo(End.AddDays(-4).AddSeconds(1));
        TestApp.Until(static () => Cards.StartsWith("Super stars 3, World", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hall_waits_with_its_news_of_the_super_stars_until_he_is_there(bool isCovered)
    {
        GoToHall();
        TestApp.Run(15);
        if (isCovered)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        else
            UIManager.Inst.GetUI<UIMain>()!.UpdateTab(MainType.SOCIAL);
        EndWeek();
        TestApp.Run(40, 0.1);
        if (isCovered)
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        else
            UIManager.Inst.GetUI<UIMain>()!.UpdateTab(MainType.BATTLE);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMain, "global/bubble/text") == "The super stars are back!");
    }

    /// <summary>The computer's clock is ahead of the server's.</summary>
    void EndWeekTooEarly(int ahead)
    {
        GoTo(End.AddSeconds(-ahead + 0.5));
        TimeHelper.SyncServerTime(TimeHelper.NowTimeStampMillisecond + ahead * 1000);
    }

    [Fact]
    public void What_was_reached_among_the_super_stars_is_not_offered_once_they_are_over()
    {
        GoToHall();
        EndWeek();
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 300));
        Ranks.EnterSubRankPanel((int)RankBoard.SuperStar);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRankSupernova, "stages/effect"));
        EndWeekTooEarly(ahead: 2);
        TestApp.Run(5);
        Assert.False(Hand.Shows(UIDataMgr.UIRankSupernova, "stages/effect"));
    }

    [Theory]
    [InlineData(GameLanguageId.English)]
    [InlineData(GameLanguageId.Arabic)]
    public void What_is_in_a_prize_of_the_super_stars_stands_over_that_prize(GameLanguageId language)
    {
        LanguageManager.Inst.UpdateLanguage(language);
        GoToHall();
        EndWeek();
        Ranks.EnterSubRankPanel((int)RankBoard.SuperStar);
        Hand.See(UIDataMgr.UIRankSupernova, "stages/needed");
        foreach (var prize in Hand.Part(UIDataMgr.UIRankSupernova, "stages")!.Children.ToArray())
        {
            Hand.Tap(() => prize);
            TestApp.Run(0.1);
            var tip = Hand.Part(UIDataMgr.UIRankSupernova, "_rewardTips")!.WorldCorners();
            Assert.InRange(prize.Position.X, tip.Min(static corner => corner.X), tip.Max(static corner => corner.X));
        }
    }

    [Fact]
    public void A_race_that_ends_is_asked_for_now_and_then_and_not_all_the_time()
    {
        GoToHall();
        do
        {
            EndWeek();
            LdActivityLogic.Inst.RequestActivityConfig(forceUpdate: true);
            TestClient.Settle();
        }
        while (LdActivityLogic.Inst.ActivityConfig.Value!.gameRankConfig == null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDActivity);
        TestApp.Until(static () => LdActivityLogic.Inst.ActivityData.Value is { teamId: > 0 });
        EndWeekTooEarly(ahead: 3);
        var (told, rounds) = (0, 0);
        EventManager.AddEvent<GameRankConfigResponse>(nameof(MessageTypeV2.GameRankConfigCmd), this, _ => told++);
        LdActivityLogic.Inst.RequestActivityConfig(forceUpdate: true);
        TestApp.Until(() => rounds++ > 300, TestApp.Standstill);
        Assert.InRange(told, 0, 2);
    }

    [Fact]
    public void The_medals_of_the_next_month_come_to_the_wall_that_he_looks_at()
    {
        GoToHall();
        UIManager.Inst.ShowUIMedal(PlayerData.Inst.id, false);
        TestApp.Until(static () => OfThisMonth > 0);
        var before = OfThisMonth;
        GoTo(client.Server.Play(static (ServerClock clock) => clock.Today.Month.AddMonths(1).Start).AddSeconds(1));
        TestApp.Until(() => OfThisMonth == before + 1000);
    }

    static int OfThisMonth => MedalLogic.Inst.GetMedalList(PlayerData.Inst.id)?.GetTypeList(Events) is [var first, ..] ? first.medalConfigId : 0;

    [Fact]
    public void A_medal_that_was_won_before_this_login_is_marked_on_his_page_at_once()
    {
        GoToHall();
        client.Server.Play((Deeds deeds) => deeds.Count(PlayerData.Inst.id, Deed.LikesGiven, 1000));
        client.Open("first");
        GoToHall();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.See(UIDataMgr.UIPlayerInfoPage, "news/dot");
    }

    [Fact]
    public void Whoever_reads_the_prizes_of_his_league_when_he_moves_up_reads_those_of_the_next()
    {
        TestClient.LogIn();
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1_000));
        client.Open("first");
        GoToHall();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILeague);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UILeague, "own"));
        Win(3_000_000);
        Hand.Tap(UIDataMgr.UILeague, "prizes");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILeagueRule, "dimnum") == "6,000");
        EndWeek();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILeagueRule, "dimnum") == "12,000");
    }
}

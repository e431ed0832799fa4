using System.Globalization;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>The gold pass, from the first game of a season to its end.</summary>
public sealed class GoldPassTests : IDisposable
{
    readonly TestClient client = new();

    public GoldPassTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    static AccountGoldPass Pass => GoldPassInfoModel.Instance.accountGoldPass;

    [Theory]
    [InlineData(nameof(UIDataMgr.UIBuyGoldPass), "m_buyButton")]
    [InlineData(nameof(UIDataMgr.UIEventPass), "m_time")]
    public void Nobody_reads_of_a_season_without_levels_before_it_is_known(string name, string part)
    {
        var window = (UIData)typeof(UIDataMgr).GetField(name)!.GetValue(null)!;
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.AccountGoldPassDetail));
        UIManager.Inst.ShowUIForms(window);
        TestApp.Until(() => Hand.Shows(window, "waiting"));
        Assert.False(Hand.Shows(window, part));
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.AccountGoldPassDetail));
        Hand.See(window, part);
        Assert.False(Hand.Shows(window, "waiting"));
    }

    [Fact]
    public void Games_fill_it_and_each_prize_comes_once()
    {
        for (var day = 0; day < 4; day++)
        {
            client.PlayGame(hasWon: true);
            client.Server.Advance(TimeSpan.FromDays(1));
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        TestApp.Until(static () => Pass.level.Value == 1);
        Hand.See(UIDataMgr.UIEventPass, "freeItem/collect");
        Assert.Equal("200", Hand.Text(UIDataMgr.UIEventPass, "freeItem/collect/amount"));
        Hand.Tap(UIDataMgr.UIEventPass, "freeItem/collect");
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        TestApp.Until(static () => Pass.FindFreeCollectIndex() == 1);
        Hand.See(UIDataMgr.UIEventPass, "m_uplevelBtn");
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    public void The_great_prize_that_is_promised_below_is_seen_after_a_tap_however_far_he_is(int level)
    {
        client.PlayGame();
        client.Server.Play((Database database) => database.Execute($"UPDATE passes SET experience = {level * 1_000} WHERE player = {PlayerData.Inst.id}"));
        for (var taken = 0; taken <= level; taken++)
            client.Server.Play((Database database) => database.Execute($"INSERT INTO pass_prizes SELECT player, season, {taken}, 0 FROM passes"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        Hand.See(UIDataMgr.UIEventPass, "m_showReward/show");
        var promised = int.Parse(Hand.Text(UIDataMgr.UIEventPass, "m_showReward/level").Split(' ')[1], CultureInfo.InvariantCulture);
        Hand.Tap(UIDataMgr.UIEventPass, "m_showReward/show");
        TestApp.Run(1.5);
        Hand.Draw("promised prize");
        Assert.True(Hand.Part(UIDataMgr.UIEventPass, "rewardlist")!.GetComponent<List>()!.ShownItem(promised) is { } row && Pointer.Reaches(row.Node.FindBelow("passItem")!));
    }

    [Fact]
    public void What_yesterday_s_tasks_still_gave_is_seen_also_when_the_page_stays_open()
    {
        ServerTime.Follow(client);
        HallNet.Inst.AskForDailyTasks();
        TestClient.Settle();
        client.PlayGame(hasWon: true);
        client.PlayGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        // The hall looks every ten seconds which day it is.
        TestApp.Run(11);
        var before = Pass.totalExperience.Value;
        client.Server.Advance(TimeSpan.FromDays(1));
        TestApp.Until(() => Pass.totalExperience.Value > before);
    }

    [Fact]
    public void A_picture_that_comes_late_does_not_lie_over_the_frame_that_has_taken_its_place()
    {
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        TestApp.Until(static () => Pass.accountRewardModels.GetList().Count > 0);
        var (parts, frame) = (Pass.GetAccountRewardModelsByLevel(2)!, Pass.GetAccountRewardModelsByLevel(0)!);
        var picture = new Uri(parts.passRewardUrl.Value).AbsolutePath;
        client.Server.Play((LateAnswers late) => late.Hold(picture));
        var cell = Templates.Create("Blueprints/UI/Plaza/GoldPass/Cell", Scene.Current.Root)!.GetComponent<PassRewardItem>()!;
        cell.SetInfo(true, parts, Pass, 1);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        cell.SetInfo(true, frame, Pass, 1);
        client.Server.Play((LateAnswers late) => late.Release(picture));
        TestClient.Settle();
        Assert.True(cell.Node.Find("prize/m_head")!.ActiveSelf);
        Assert.False(cell.Node.Find("prize/m_reward")!.ActiveSelf);
    }

    [Fact]
    public void Whoever_comes_back_from_his_games_sees_the_prize_that_they_brought_and_can_open_the_pass_at_once()
    {
        TestApp.Until(static () => GoldPassMode.Instance.State != GoldPassState.None);
        for (var day = 0; day < 4; day++)
        {
            client.PlayGame(hasWon: true);
            client.Server.Advance(TimeSpan.FromDays(1));
        }
        ComeBack();
        TestApp.Until(static () => Scene.FindComponent<UIBattle>()!.GetEventPassRT().FindBelow("badge")!.ActiveSelf);
        ComeBack().GetComponent<Button>()!.onClick.Invoke();
        Hand.See(UIDataMgr.UIEventPass, "freeItem/collect");

        static Node ComeBack()
        {
            SceneLoader.Inst.LoadPlaza();
            return Scene.FindComponent<UIBattle>()!.GetEventPassRT();
        }
    }

    [Fact]
    public void Whoever_thinks_of_buying_it_reads_for_how_long_the_frame_is_his()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBuyGoldPass);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIBuyGoldPass, "atOnce").Contains("30"));
        TestClient.Settle();
        Hand.Draw("gold-pass");
        Assert.Equal("Yours at once, for 30 days", Hand.Text(UIDataMgr.UIBuyGoldPass, "atOnce"));
    }

    [Fact]
    public void Who_buys_it_gets_the_other_prizes_too_and_a_level_for_diamonds()
    {
        client.LinkPhone();
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBuyGoldPass);
        Hand.Tap(UIDataMgr.UIBuyGoldPass, "m_buyButton");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UICashier, "left").Contains('$'));
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.See(UIDataMgr.UIBuyGoldPass, "btnGoEventPass");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.Tap(UIDataMgr.UIBuyGoldPass, "btnGoEventPass");
        Hand.Tap(UIDataMgr.UIEventPass, "passItem/collect");
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        TestApp.Until(static () => Pass.FindEventCollectIndex() == -1);

        Assert.True(client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Bought, Amount.Diamonds(15))));
        HallNet.Inst.SendFlushCurrency();
        TestApp.Until(static () => PlayerData.Inst.diamond >= 15);
        Hand.Tap(UIDataMgr.UIEventPass, "m_uplevelBtn");
        Hand.Tap(UIDataMgr.UIPassLvUpTips, "m_Confrim");
        Hand.See(UIDataMgr.UIEventPassLevelLock, "moment/skip");
        TestApp.Until(static () => Pass.level.Value == 1 && !UIManager.Inst.ExistUI(UIDataMgr.UIEventPassLevelLock));
        Hand.See(UIDataMgr.UIEventPass, "passItem/collect");
        client.AssertNothingFailed();
    }

    /// <summary>Every newcomer has two boards and two frames that are the prizes of some season.</summary>
    [Fact]
    public void Nobody_pays_for_the_board_or_the_frame_that_is_his_already()
    {
        var (id, last) = (PlayerData.Inst.id, 30);
        Ask();
        Own(new(GoodsKind.Boards, Prize(last)), new(GoodsKind.Frames, Prize(0)));
        Ask();
        var (board, frame, picture) = (Prize(last), Prize(0), GoldPassInfoModel.Instance.goldPassConfig.payImageUrl.Value);
        Assert.False(Has(GoodsKind.Boards, board));
        Assert.False(Has(GoodsKind.Frames, frame));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBuyGoldPass);
        TestApp.Run(2);
        Hand.Draw("pass-for-owner");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBuyGoldPass);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        TestApp.Run(3);
        Hand.Draw("levels-for-owner");

        // What he was shown is what he gets, and what stands there then.
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO passes (player, season, experience, is_bought) VALUES ({id}, {GoldPassInfoModel.Instance.goldPassConfig.id.Value}, 30000, 1)"));
        PlazaHttpRequest.Inst.GetGoldPassReceiveReward(last, true, GoldPassInfoModel.Instance.goldPassConfig.id.Value);
        TestApp.Until(() => Has(GoodsKind.Boards, board));
        Ask();
        Assert.Equal((board, picture), (Prize(last), GoldPassInfoModel.Instance.goldPassConfig.payImageUrl.Value));
        client.Server.Advance(TimeSpan.FromDays(40));
        var letter = client.Server.Play((Database database) => database.Read($"SELECT gifts FROM mail WHERE player = {id} AND letter LIKE 'season over%'", static row => row.GetString(0)));
        Assert.Contains($"\"Id\":{frame},", Assert.Single(letter));

        // Who has every board gets diamonds, and sees them.
        Own([.. client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Boards).Select(static board => new Amount(board.Kind, board.Id)).ToArray())]);
        Ask();
        Assert.Equal((int)GoldPassRewardType.Dia, Pass.GetAccountRewardModelsByLevel(last)!.passRewardType.Value);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBuyGoldPass);
        TestApp.Run(2);
        Hand.Draw("pass-for-owner-of-all");

        void Ask()
        {
            PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
            TestClient.Settle();
        }

        static int Prize(int level) => Pass.GetAccountRewardModelsByLevel(level)!.passRewardSourceId.Value;

        void Own(params Amount[] things) => Assert.True(client.Server.Play((Purse purse) => purse.Give(id, $"test {things.Length}", Reason.Bought, things)));

        bool Has(GoodsKind kind, int thing) => client.Server.Play((Purse purse) => purse.Find(id, kind, thing) is { Until: null });
    }

    [Fact]
    public void An_offer_that_is_open_when_a_season_begins_sells_the_new_one()
    {
        ServerTime.Follow(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBuyGoldPass);
        TestApp.Run(11);
        var before = Hand.Text(UIDataMgr.UIBuyGoldPass, "m_seaonText");
        client.Server.Advance(TimeSpan.FromDays(28));
        TestApp.Until(() => Hand.Text(UIDataMgr.UIBuyGoldPass, "m_seaonText") != before && !Hand.Text(UIDataMgr.UIBuyGoldPass, "m_leftTimeText").StartsWith('0'));
    }

    [Fact]
    public void The_tab_of_events_names_the_season_that_begins_while_it_is_open()
    {
        ServerTime.Follow(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMain, "2011/season").Length > 0);
        var before = Hand.Text(UIDataMgr.UIMain, "2011/season");
        client.Server.Advance(TimeSpan.FromDays(28));
        TestApp.Until(() => Hand.Text(UIDataMgr.UIMain, "2011/season") != before);
    }

    [Fact]
    public void The_tab_of_events_names_the_season_in_the_language_that_was_chosen_since()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMain, "2011/season").StartsWith("Season", StringComparison.Ordinal));
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Spanish);
        Assert.StartsWith("Temporada", Hand.Text(UIDataMgr.UIMain, "2011/season"), StringComparison.Ordinal);
    }

    [Fact]
    public void Whoever_looks_at_the_levels_while_the_season_ends_goes_on_in_the_next_one()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        TestClient.Settle();
        var (season, last) = (Hand.Text(UIDataMgr.UIEventPass, "m_seasonID"), LastPrize());
        GoToEnd(secondsBefore: 90);
        TestApp.Run(1);
        Hand.Draw("season-ends");
        var left = Hand.Text(UIDataMgr.UIEventPass, "m_time");
        TestApp.Run(1);
        Assert.NotEqual(left, Hand.Text(UIDataMgr.UIEventPass, "m_time"));
        TestApp.Until(() => Hand.Text(UIDataMgr.UIEventPass, "m_seasonID") != season && Hand.Shows(UIDataMgr.UIEventPass, "rewardlist"));
        TestClient.Settle();
        Assert.NotEqual(last, LastPrize());

        // The next one ends while he has no line.
        season = Hand.Text(UIDataMgr.UIEventPass, "m_seasonID");
        GoToEnd(secondsBefore: 10);
        client.StopServer();
        TestApp.Run(20);
        client.StartServer();
        client.Server.Advance(TimeSpan.FromSeconds(20));
        TestApp.Until(() => Hand.Text(UIDataMgr.UIEventPass, "m_seasonID") != season && Hand.Shows(UIDataMgr.UIEventPass, "rewardlist"));

        static string LastPrize()
        {
            UIManager.Inst.GetUI(UIDataMgr.UIEventPass)!.Node.FindBelow("rewardlist")!.GetComponent<List>()!.MoveTo(22);
            TestApp.Run(0.5);
            return Hand.Text(UIDataMgr.UIEventPass, "m_showReward/name");
        }
    }

    void GoToEnd(int secondsBefore, int ahead = 0)
    {
        client.Server.Advance(TimeSpan.FromSeconds(GoldPassInfoModel.Instance.goldPassConfig.endTimeSpan.Value - secondsBefore - client.Server.Play((ServerClock clock) => clock.Seconds)));
        TimeHelper.SyncServerTime(client.Server.Play((ServerClock clock) => clock.Milliseconds) + ahead * 1000);
    }

    [Fact]
    public void The_tab_of_events_waits_in_peace_for_a_season_that_it_expects_too_early()
    {
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMain, "2011/season").Length > 0);
        TestClient.Settle();
        var season = Hand.Text(UIDataMgr.UIMain, "2011/season");
        GoToEnd(secondsBefore: 20, ahead: 18);
        TestApp.Run(5);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIMain, "2011/season") != season);
    }

    [Fact]
    public void The_hall_shows_no_way_to_the_next_pass_beside_that_to_this_one()
    {
        client.PlayGame();
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        TestClient.Settle();
        GoToEnd(secondsBefore: 60 * 60);
        client.Open("first");
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.GoldPassNoticeConfig));
        TestClient.LogIn();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMain, "Left/EventPass"));
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.GoldPassNoticeConfig));
        TestApp.Until(static () => GoldPassNoticeModel.Instance.IsTime);
        Assert.False(Hand.Shows(UIDataMgr.UIMain, "Left/PassNotice(Clone)"));
    }

    [Fact]
    public void The_notice_names_the_season_that_comes_next_also_when_one_begins_before_his_eyes()
    {
        TestClient.Settle();
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGoldPassNotice);
        TestClient.Settle();
        var next = GoldPassMode.Instance.isBuyPass.fSeasonId.Value + 1;
        Assert.Equal($"Season {next}", Hand.Text(UIDataMgr.UIGoldPassNotice, "title"));
        // The hall looks every ten seconds which day it is.
        GoToEnd(secondsBefore: 15);
        TestApp.Run(11);
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.AccountIsBuyPass));
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        TestApp.Until(static () => GoldPassNoticeModel.Instance.noticeEndTimeSpan.Value > GoldPassInfoModel.Instance.goldPassConfig.endTimeSpan.Value);
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.AccountIsBuyPass));
        TestClient.Settle();
        Assert.Equal($"Season {next + 1}", Hand.Text(UIDataMgr.UIGoldPassNotice, "title"));
    }

    [Fact]
    public void Each_level_beyond_the_last_brings_its_coins_once()
    {
        client.PlayGame();
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        TestApp.Until(static () => Pass.accountRewardModels.GetList().Count > 0);
        Assert.Equal([900, 0, 300], ((int[])[33_000, 33_000, 34_000]).Select(experience =>
        {
            client.Server.Play((Database database) => database.Execute($"UPDATE passes SET experience = {experience} WHERE player = {PlayerData.Inst.id}"));
            var before = client.CoinsOf(PlayerData.Inst.id);
            PlazaHttpRequest.Inst.GoldPassReceiveGolds(0, GoldPassInfoModel.Instance.goldPassConfig.id.Value);
            TestClient.Settle();
            return client.CoinsOf(PlayerData.Inst.id) - before;
        }));
    }

    [Fact]
    public void Coins_for_what_comes_after_the_last_level_are_counted_once_he_is_there()
    {
        client.PlayGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        TestApp.Until(static () => Pass.accountRewardModels.GetList().Count > 0);
        Hand.Part(UIDataMgr.UIEventPass, "rewardlist")!.GetComponent<List>()!.MoveTo(31);
        Hand.See(UIDataMgr.UIEventPass, "bonus/m_bounsdec");
        Assert.False(Hand.Shows(UIDataMgr.UIEventPass, "bonus/m_goldnum"));
        client.Server.Play((Database database) => database.Execute($"UPDATE passes SET experience = 31500 WHERE player = {PlayerData.Inst.id}"));
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIEventPass, "bonus/m_goldnum") == "300");
    }

    [Theory]
    [InlineData(1, 6, 12)]
    [InlineData(5, 19, 30)]
    public void A_season_is_long_enough_for_whoever_plays_each_day(int games, int tasksInFiveDays, int least)
    {
        const int taskExperience = 75;
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        TestApp.Until(static () => GoldPassInfoModel.Instance.goldPassConfig.endTimeSpan.Value > 0);
        client.Server.Advance(TimeSpan.FromSeconds(GoldPassInfoModel.Instance.goldPassConfig.endTimeSpan.Value - TimeHelper.ServerSeconds) + TimeSpan.FromHours(12));
        for (var day = 0; day < 28; day++)
        {
            for (var game = 0; game < games; game++)
                client.PlayGame(hasWon: (day + game) % 2 == 0);
            for (var task = tasksInFiveDays * day / 5; task < tasksInFiveDays * (day + 1) / 5; task++)
                client.Server.Play((Database database) => database.Execute($"UPDATE passes SET experience = experience + {taskExperience} WHERE player = {PlayerData.Inst.id} AND is_over = 0"));
            if (day < 27)
                client.Server.Advance(TimeSpan.FromDays(1));
        }
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        TestApp.Until(() => Pass.level.Value >= least);
        Assert.InRange(Pass.level.Value, least, 30);
    }

    [Fact]
    public void What_nobody_collected_comes_once_by_letter()
    {
        client.PlayGame(hasWon: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        Hand.Tap(UIDataMgr.UIEventPass, "top/Close");
        client.Server.Advance(TimeSpan.FromDays(40));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        Hand.See(UIDataMgr.UIEventPass, "newSeason/skip");
        TestApp.Run(0.9);
        Hand.Draw("new-season");
        Hand.Tap(UIDataMgr.UIEventPass, "newSeason/skip");
        var letters = client.Server.Play((Database database) => database.Read($"SELECT letter FROM mail WHERE player = {PlayerData.Inst.id} AND gifts IS NOT NULL", static row => row.GetString(0)));
        Assert.StartsWith("season over", Assert.Single(letters));
        client.Server.Advance(TimeSpan.FromDays(40));
        Assert.Single(client.Server.Play((Database database) => database.Read($"SELECT letter FROM mail WHERE player = {PlayerData.Inst.id} AND gifts IS NOT NULL", static row => row.GetString(0))));
        client.AssertNothingFailed();
    }
}

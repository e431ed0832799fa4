using System.Numerics;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Somebody who comes every day, and then into the next season.</summary>
public sealed class SeasonTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static int Season => GoldPassInfoModel.Instance.goldPassConfig.seasonNo.Value;

    [Fact]
    public void Seven_days_bring_a_gift_each_and_the_next_season_begins_by_itself()
    {
        TestClient.LogInAfterFirstGame();
        for (var day = 1; day <= 7; day++)
        {
            var coins = client.CoinsOf(PlayerData.Inst.id);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyBonus_14);
            TestApp.Until(() => SignLogic.Inst.LogicData.PlayerInfos is { IsSignAvaliable: true } own && own.CurSignDay == day);
            Hand.Tap(UIDataMgr.UIDailyBonus_14, $"grid/day{day}");
            Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
            UIManager.Inst.CloseUIForms(UIDataMgr.UIDailyBonus_14);
            client.PlayGame(hasWon: true);
            client.PlayGame();
            Assert.True(client.CoinsOf(PlayerData.Inst.id) >= coins);
            NextDay();
        }
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        TestApp.Until(static () => GoldPassInfoModel.Instance.accountGoldPass.level.Value >= 2);
        var season = Season;
        client.Server.Advance(TimeSpan.FromDays(28));
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
        TestApp.Until(() => Season == season + 1 && GoldPassInfoModel.Instance.accountGoldPass.level.Value == 0);
        client.AssertNothingFailed();
    }

    /// <summary>The clock of the device goes on like that of the server.</summary>
    void NextDay()
    {
        client.Server.Advance(TimeSpan.FromDays(1));
        TimeHelper.SyncServerTime(client.Server.Play((ServerClock clock) => clock.Now).ToUnixTimeMilliseconds());
    }

    [Fact]
    public void The_hall_leads_to_the_pass_also_when_the_next_season_has_begun_before_the_players_eyes()
    {
        ServerTime.Follow(client);
        TestClient.LogInAfterFirstGame();
        client.PlayGame();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        Hand.See(UIDataMgr.UIMain, "Left/EventPass");
        var season = GoldPassMode.Instance.isBuyPass.fSeasonId.Value;
        // The hall looks every ten seconds which day it is.
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromDays(28));
        TestApp.Until(() => GoldPassMode.Instance.isBuyPass.fSeasonId.Value == season + 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Hand.See(UIDataMgr.UIMain, "Left/EventPass");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_way_to_the_pass_comes_when_the_hall_hears_late_of_his_first_game()
    {
        TestClient.LogInAfterFirstGame();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        Hand.See(UIDataMgr.UIMain, "Left");
        TestClient.Settle();
        TestApp.Run(5);
        Assert.False(Hand.Shows(UIDataMgr.UIMain, "Left/EventPass"));
        PlayerData.Inst.SetLudoWins(0, 1);
        Hand.See(UIDataMgr.UIMain, "Left/EventPass");
    }

    [Theory]
    [InlineData(GameLanguageId.English)]
    [InlineData(GameLanguageId.Arabic)]
    public void The_offer_of_the_pass_flies_to_where_it_can_be_found_again(GameLanguageId language)
    {
        LanguageManager.Inst.UpdateLanguage(language);
        TestClient.LogInAfterFirstGame();
        client.PlayGame(hasWon: true);
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        Hand.See(UIDataMgr.UIMain, "Left/EventPass");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBuyGoldPass);
        Hand.See(UIDataMgr.UIBuyGoldPass, "m_buyButton");
        var offer = Hand.Part(UIDataMgr.UIBuyGoldPass, "Panel")!;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBuyGoldPass);
        TestApp.Run(0.4);
        Assert.InRange(Vector2.Distance(offer.Position, Hand.Part(UIDataMgr.UIMain, "Left/EventPass")!.Position), 0, 100);
    }

    [Fact]
    public void Everything_is_there_in_Arabic_too()
    {
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Arabic);
        TestClient.LogInAfterFirstGame();
        client.PlayGame(hasWon: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        Hand.See(UIDataMgr.UIMain, "2022/title");
        foreach (var window in new[] { UIDataMgr.UIEventPass, UIDataMgr.UIBuyGoldPass, UIDataMgr.UIGoldPassNotice, UIDataMgr.UIDailyBonus_7, UIDataMgr.UIDailyBonus_30, UIDataMgr.UIDailyTask, UIDataMgr.UILevelReward, UIDataMgr.UIPullNewUsersInputCode, UIDataMgr.UIPullNewUsersMore, UIDataMgr.UIPullNewUsers })
        {
            UIManager.Inst.ShowUIForms(window);
            TestClient.Settle();
            Hand.See(window, "Panel");
            TestApp.Run(WindowMotion.EnterTime * 2);
            Assert.Equal(1, UIManager.Inst.GetUI(window)!.Node.Find("Panel")!.Scale.X, 3);
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIPullNewUsersSelect);
            UIManager.Inst.DestoryUIForms(window);
        }
        client.AssertNothingFailed();
    }
}

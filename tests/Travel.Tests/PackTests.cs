using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

namespace Vorna.Tests;

/// <summary>The packs of the journey, bought by tapping, with play money, diamonds and for nothing.</summary>
public sealed class PackTests : OnTheRoad
{
    static GiftInfo? Find(GiftPackType kind) => TravelPayLogic.Inst.GiftPacks.AvailableList?.Find(pack => pack.giftPackType == kind);

    /// <summary>Packs come and go by the day.</summary>
    void SetOutOn(int day)
    {
        client.Server.Advance(TimeSpan.FromDays(day));
        SetOut(stop: 5, car: 3);
        client.LinkPhone();
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
    }

    static void Open(GiftInfo pack) => UIManager.Inst.ShowUIForms(UIDataMgr.PackUIMap[pack.giftPackType], new PackPopInfo(pack, TravelPopSeason.None));

    static void PayAndCollect()
    {
        TestApp.Until(static () => Hand.Text(UIDataMgr.UICashier, "left").Contains('$'));
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Collect();
    }

    /// <summary>The very first purchase brings a gift of its own.</summary>
    static void Collect()
    {
        do
        {
            Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
            TestClient.Settle();
            TestApp.Run(1);
        }
        while (UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
    }

    /// <summary>The contest's pack can be bought from the moment on in which he first sees it.</summary>
    [Fact]
    public void Packs_open_by_themselves_once_a_day_and_that_of_the_contest_when_the_energy_is_gone()
    {
        client.Server.Advance(TimeSpan.FromDays(1));
        TestClient.LogIn();
        Place(5, 3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        Hand.See(UIDataMgr.UITravelPack, "btn_purchase");
        CloseOffers();
        Hand.Tap(UIDataMgr.UITravel, "btn_close");
        TestApp.Until(static () => !VornaTravelLogic.Inst.IsInTravel);
        SetOut();
        Assert.Equal(1, new TravelPackPopCache().TodayPopCount(Find(GiftPackType.RestrictedType)!.giftKpId));
        Assert.Null(Find(GiftPackType.ActivityType));

        _ = client.Server.Play((Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Journey, Travellers.Energy(client.Server.Play((Travellers travellers) => travellers.EnergyOf(PlayerData.Inst.id)))));
        VornaTravelLogic.Inst.RequestRestoreStrength();
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
        Hand.See(UIDataMgr.UIEnergyPack, "btn_puchase");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UITravelStepPack));
        for (var left = 5; left > 0 && !UIManager.Inst.ExistUI(UIDataMgr.UITravelStepPack); left--)
        {
            Keys.Press("Escape");
            TestApp.Run(1);
        }
        TestApp.Until(static () => Find(GiftPackType.ActivityType) != null);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_pack_for_money_is_there_as_often_as_it_says()
    {
        SetOutOn(day: 1);
        var pack = Find(GiftPackType.RestrictedType)!;
        Open(pack);
        for (var left = pack.maxBuyCount; left > 0; left--)
        {
            Assert.StartsWith($"{left} ", Hand.Text(UIDataMgr.UITravelPack, "txt_left_times"));
            var before = Data.TravelEnergy.current;
            Hand.Tap(UIDataMgr.UITravelPack, "btn_purchase");
            PayAndCollect();
            Assert.Equal(before + 300, Data.TravelEnergy.current);
        }
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UITravelPack));
        Assert.Null(Find(GiftPackType.RestrictedType));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Each_pack_of_a_chain_opens_the_next_one()
    {
        SetOutOn(day: 4);
        Open(Find(GiftPackType.LinkType)!);
        Hand.Tap(UIDataMgr.UITravelLinkPack, "btnPurchase");
        Collect();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UITravelLinkPack, "btnPurchase/txtPrice").Contains('$'));
        Hand.Tap(UIDataMgr.UITravelLinkPack, "btnPurchase");
        PayAndCollect();
        TestApp.Until(static () => Find(GiftPackType.LinkType)!.giftInfoLinks.Count(static link => link.Status == GiftStatus.Purchased) == 2);
        client.AssertNothingFailed();
    }

    /// <summary>The window is kept, and its chain is there at once when it opens again.</summary>
    [Fact]
    public void A_chain_can_be_left_at_once_however_often_he_looks_at_it()
    {
        SetOutOn(day: 4);
        for (var time = 0; time < 2; time++)
        {
            Open(Find(GiftPackType.LinkType)!);
            TestApp.Run(1);
            Assert.True(Hand.Shows(UIDataMgr.UITravelLinkPack, "Close"));
            Keys.Press("Escape");
            TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelLinkPack));
        }
    }

    [Fact]
    public void A_chain_that_begins_while_he_is_on_the_road_is_there_at_once()
    {
        SetOutOn(day: 2);
        Assert.Null(Find(GiftPackType.LinkType));
        ServerTime.Follow(client);
        client.Server.Advance(TimeSpan.FromDays(1));
        Hand.See(UIDataMgr.UITravelLinkPack, "btnPurchase");
        Assert.NotNull(Find(GiftPackType.LinkType));
        client.AssertNothingFailed();
    }

    /// <summary>There is one a day for whoever has run out.</summary>
    [Fact]
    public void Energy_for_an_empty_tank_comes_again_on_the_next_day()
    {
        SetOutOn(day: 0);
        var (sales, before) = (TravelPayLogic.Inst, Data.TravelEnergy.current);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEnergyPack, sales.FindEnergyPack(1)!);
        Hand.Tap(UIDataMgr.UIEnergyPack, "btn_puchase");
        PayAndCollect();
        Assert.Equal((before + 100, null), (Data.TravelEnergy.current, sales.FindEnergyPack(1)));
        ServerTime.Follow(client);
        client.Server.Advance(TimeSpan.FromDays(1));
        sales.RequestEnergyPacks(false);
        TestApp.Until(() => sales.FindEnergyPack(1) != null);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_travels_on_into_the_next_day_finds_its_energy_when_he_runs_out()
    {
        SetOutOn(day: 0);
        var sales = TravelPayLogic.Inst;
        // He has bought all that there was today.
        sales.EnergyPacks.Value = [];
        ServerTime.Follow(client);
        // The hall looks every ten seconds which day it is.
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromDays(1));
        TestApp.Until(() => sales.FindEnergyPack(1) != null);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData("btnBingo", nameof(UIDataMgr.UIBingoMatching))]
    [InlineData("btnPelmar", nameof(UIDataMgr.UISelectLudoPublic))]
    public void Whoever_has_no_energy_is_led_to_a_game_that_brings_some(string button, string window)
    {
        SetOutOn(day: 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPowerLackJump);
        Hand.Tap(UIDataMgr.UITravelPowerLackJump, button);
        TestApp.Until(() => UIManager.Inst.OpenNames.Contains(window));
        Assert.False(VornaTravelLogic.Inst.IsInTravel || UIManager.Inst.ExistUI(UIDataMgr.UITravel));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_buys_no_energy_reads_which_games_bring_some()
    {
        SetOutOn(day: 0);
        _ = client.Server.Play((Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Journey, Travellers.Energy(client.Server.Play((Travellers travellers) => travellers.EnergyOf(PlayerData.Inst.id)))));
        VornaTravelLogic.Inst.RequestRestoreStrength();
        TestClient.Settle();
        // He sees what else is offered only once.
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
        Hand.Tap(UIDataMgr.UIEnergyPack, "Close");
        Hand.See(UIDataMgr.UITravelStepPack, "Close");
        Assert.False(IsTold);
        Hand.Tap(UIDataMgr.UITravelStepPack, "Close");
        TestApp.Until(static () => IsTold);
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
        Hand.Tap(UIDataMgr.UIEnergyPack, "Close");
        Hand.See(UIDataMgr.UITravelPowerLackJump, "btnBingo");

        // After the last game that brings some nobody is sent to another one.
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelPowerLackJump);
        VornaTravelData.AreGamesSpent = true;
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
        Hand.Tap(UIDataMgr.UIEnergyPack, "Close");
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == LocalizationManager.GetLocalizationToastData("ids_toast_travel_power_waits"));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UITravelPowerLackJump));
    }

    /// <summary>In words that would lie over a pack.</summary>
    static bool IsTold => Scene.FindComponent<Toast>() is { Node.ActiveInHierarchy: true };

    [Fact]
    public void Who_says_yes_when_a_pack_has_just_ended_keeps_his_diamonds()
    {
        SetOutOn(day: 4);
        _ = client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Diamonds(500)));
        TestApp.Until(static () => PlayerData.Inst.diamond >= 500);
        var diamonds = PlayerData.Inst.diamond;
        Open(Find(GiftPackType.RestrictedType)!);
        Hand.Tap(UIDataMgr.UITravelPack, "btn_purchase");
        Hand.See(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        client.Server.Advance(TimeSpan.FromDays(1));
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestClient.Settle();
        TestApp.Run(1);
        Assert.Equal((diamonds, false), (PlayerData.Inst.diamond, UIManager.Inst.ExistUI(UIDataMgr.UIGetObject)));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(false, "Buy this pack?", "Confirm")]
    [InlineData(true, "You don't have enough diamonds. Get some in the shop?", "To the shop")]
    public void Whoever_wants_a_pack_for_diamonds_is_asked_in_words(bool isTooDear, string question, string yes)
    {
        SetOutOn(day: 4);
        _ = client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Diamonds(500)));
        TestApp.Until(static () => PlayerData.Inst.diamond >= 500);
        var pack = Find(GiftPackType.RestrictedType)!;
        if (isTooDear)
            pack.payNum = (int)PlayerData.Inst.diamond + 1;
        Open(pack);
        Hand.Tap(UIDataMgr.UITravelPack, "btn_purchase");
        Hand.See(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Run(1);
        Hand.Draw(question);
        Assert.Equal((question, yes), (Hand.Text(UIDataMgr.UIYesAndNoTips2, "text_content"), Hand.Text(UIDataMgr.UIYesAndNoTips2, "btn_yes/Label/Text")));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_pack_whose_price_the_client_does_not_know_is_not_taken_for_nothing()
    {
        SetOutOn(day: 4);
        _ = client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Diamonds(500)));
        TestApp.Until(static () => PlayerData.Inst.diamond >= 500);
        var (diamonds, pack) = (PlayerData.Inst.diamond, Find(GiftPackType.RestrictedType)!);
        pack.payType = 9;
        Open(pack);
        Hand.Tap(UIDataMgr.UITravelPack, "btn_purchase");
        TestClient.Settle();
        TestApp.Run(1);
        Assert.Equal((diamonds, 0, false), (PlayerData.Inst.diamond, pack.buyCount, UIManager.Inst.ExistUI(UIDataMgr.UIGetObject)));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_comes_back_after_a_month_finds_what_is_on_offer_now()
    {
        ServerTime.Follow(client);
        SetOutOn(day: 1);
        Hand.Tap(UIDataMgr.UITravel, "btn_close");
        TestApp.Until(static () => !VornaTravelLogic.Inst.IsInTravel);
        client.Server.Advance(TimeSpan.FromDays(30));
        TestClient.Settle();
        client.Open("first");
        SetOut();
        Assert.Equal(Data.TravelEnergy.limit, Data.TravelEnergy.current);
        Assert.All(TravelPayLogic.Inst.GiftPacks.Value!, static pack => Assert.True(pack.endTime > TimeHelper.ServerMilliseconds));
        client.AssertNothingFailed();
    }
}

using System.Numerics;
using PelmarStore;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Packs, cards and offers, as a player who has played before finds them.</summary>
public sealed class PackTests : IDisposable
{
    /// <summary>In so many seconds the hall sees that a new day has begun.</summary>
    const double Glance = 11;

    static readonly string[] cards = [VornaSwaggerProtocal.AccountUndocard, VornaSwaggerProtocal.AccountWeekcard];

    readonly TestClient client = new();

    public PackTests()
    {
        Buyer.LogInAgain(client);
        // Whoever looks at an offer goes on looking at it when one comes that stands before it.
        TestApp.Until(static () => StoreActivityPackCollectionLogic.Inst.Packs is [AccountShopActivityModel, ..]);
    }

    public void Dispose() => client.Dispose();

    static void Open(DiscountTab tab) => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(tab));

    static bool IsUsable(string path) => Hand.Part(UIDataMgr.UIStoreNew, path)?.GetComponent<Button>() is { Interactable: true };

    [Fact]
    public void A_pack_without_a_background_does_not_get_that_of_the_one_before()
    {
        using var pictures = new PictureServer();
        Open(DiscountTab.Basic);
        Hand.See(UIDataMgr.UIStoreNew, "item_draw/buy");
        var place = Hand.Part(UIDataMgr.UIStoreNew, "item_draw")!.GetComponent<DrawPackItem>()!;
        place.UpdateInfo(new AccountShopGiftPackModel { backgroundUrl = pictures.AddPicture("/late.png", 40, 40) });
        place.UpdateInfo(new AccountShopGiftPackModel());
        TestClient.Settle();
        Assert.False(place.Node.Find("background")!.ActiveSelf);
    }

    [Fact]
    public void What_is_sold_out_stays_grey_and_the_next_in_its_place_has_its_own_colour()
    {
        const int Diamonds = 2, Money = 3;
        Open(DiscountTab.Basic);
        Hand.See(UIDataMgr.UIStoreNew, "item_normal/buy");
        var place = Hand.Part(UIDataMgr.UIStoreNew, "item_normal")!.GetComponent<NormalPack>()!;
        var plate = place.Node.Find("buy")!.GetComponent<Image>()!;
        string Colour(int spentType, int bought)
        {
            place.UpdateInfo(new AccountShopGiftPackModel { spentType = spentType, buyNum = bought, limitNum = 1 });
            return plate.Style;
        }
        Assert.Equal(["btn green", "btn grey", "btn grey", "btn white"], [Colour(Money, 0), Colour(Money, 1), Colour(Money, 1), Colour(Diamonds, 0)]);
    }

    [Fact]
    public void Parts_of_a_skin_in_a_pack_say_at_a_tap_how_many_it_takes()
    {
        Open(DiscountTab.Basic);
        Hand.See(UIDataMgr.UIStoreNew, "item_normal/rewards");
        Hand.Tap(static () => Hand.Part(UIDataMgr.UIStoreNew, "item_normal/rewards")!.Children[1]);
        Hand.See(UIDataMgr.UIChooseTheme, "Panel");
        TestClient.Settle();
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_sign_of_double_experience_says_what_it_is()
    {
        var me = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Give(me, "a present", Reason.Event, new Amount(GoodsKind.DoubleExperience, For: TimeSpan.FromHours(30))));
        Open(DiscountTab.Basic);
        PlazaHttpRequest.Inst.SendExperienceAdd();
        Hand.Tap(UIDataMgr.UIStoreNew, "Exp");
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "Games bring twice the experience");
        Hand.Draw("double experience");
    }

    [Fact]
    public void The_surprise_of_the_day_comes_once_a_day()
    {
        Open(DiscountTab.Basic);
        Hand.Tap(UIDataMgr.UIStoreNew, "item_draw/buy");
        Buyer.Collect();
        TestApp.Until(static () => !IsUsable("item_draw/buy"));
        client.Server.Advance(TimeSpan.FromDays(1));
        StoreLogic.Inst.RequestStoreGifts(true);
        TestApp.Until(static () => IsUsable("item_draw/buy"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_surprise_whose_answer_got_lost_on_the_way_is_there_all_the_same_and_once()
    {
        const string Draw = VornaSwaggerProtocal.AccountShopDailydraw;
        Open(DiscountTab.Basic);
        Hand.See(UIDataMgr.UIStoreNew, "item_draw/buy");
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LateAnswers late) => late.Hold(Draw));
        StoreLogic.Inst.RequestDailyDraw(StoreLogic.Inst.Packs.Value!.Find(static pack => pack is { type: 1, spentType: 1 })!.configId);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        // So long nothing comes before an exchange has failed.
        Clock.Advance(30);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 1);
        client.Server.Play(static (LateAnswers late) => late.Release(Draw));
        Buyer.Collect();
        TestApp.Until(static () => !IsUsable("item_draw/buy"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_name_of_the_surprise_covers_nothing_that_celebrates_it()
    {
        StoreLogic.Inst.RequestStoreGifts(true);
        TestApp.Until(static () => StoreLogic.Inst.Packs.Value is { Count: > 0 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UISurprise, StoreLogic.Inst.Packs.Value!.Find(static pack => pack is { type: 1, spentType: 1 })!);
        Hand.See(UIDataMgr.UISurprise, "title");
        TestApp.Run(1);
        Hand.Draw("surprise of the day");
        var name = Hand.Part(UIDataMgr.UISurprise, "title")!.WorldCorners();
        var (least, most) = (name.Aggregate(Vector2.Min), name.Aggregate(Vector2.Max));
        // The first is the light behind it all.
        var things = Hand.Part(UIDataMgr.UISurprise, "Panel")!.Children[0].GetComponentsInChildren<Image>().Skip(1);
        Assert.DoesNotContain(things, thing => thing.Node.WorldCorners() is var corners && corners.Aggregate(Vector2.Min) is var from && corners.Aggregate(Vector2.Max) is var to
            && from.X < most.X && least.X < to.X && from.Y < most.Y && least.Y < to.Y);
    }

    [Theory]
    [InlineData("open")]
    [InlineData("btn_open")]
    public void The_surprise_that_greets_is_opened_by_its_picture_and_by_its_button(string part)
    {
        StoreLogic.Inst.RequestStoreGifts(true);
        TestApp.Until(static () => StoreLogic.Inst.Packs.Value is { Count: > 0 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UISurprise, StoreLogic.Inst.Packs.Value!.Find(static pack => pack is { type: 1, spentType: 1 })!);
        Hand.Tap(UIDataMgr.UISurprise, part);
        Buyer.Collect();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISurprise));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_surprise_that_stays_open_over_night_has_greeted_on_the_new_day_too(int nights)
    {
        WaitForSurprise();
        PassNights(nights);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISurprise);
        TestApp.Run(3);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISurprise));

        CloseOthers();
        PassNights(1);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISurprise), meanwhile: CloseOthers);
    }

    [Fact]
    public void The_surprise_of_a_new_day_takes_the_place_of_the_old_one_and_of_nothing_else()
    {
        WaitForSurprise();
        UIManager.Inst.ClearPopSequence();
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIDailyBonus_30, PopIndex.SigIn);
        PassNights(2);
        Assert.Equal(1, UIManager.Inst.GetPopSequenceCount(static waiting => waiting.uiData == UIDataMgr.UISurprise));
        Assert.Equal(1, UIManager.Inst.GetPopSequenceCount(static waiting => waiting.uiData == UIDataMgr.UIDailyBonus_30));
    }

    /// <summary>It comes on the second day, to those who have played.</summary>
    void WaitForSurprise()
    {
        PlayerPrefsUtil.SetBoolWithID("play_game_flag", true, "_");
        GuidedGame.Finish();
        ServerTime.Follow(client);
        TestApp.Run(Glance);
        PassNights(1);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISurprise), meanwhile: CloseOthers);
    }

    void PassNights(int nights)
    {
        for (var night = 0; night < nights; night++)
        {
            client.Server.Advance(TimeSpan.FromDays(1));
            TestApp.Run(Glance);
        }
    }

    /// <summary>After each invitation he is left in peace for a while.</summary>
    void CloseOthers()
    {
        foreach (var name in UIManager.Inst.OpenNames.Except([nameof(UIMain), nameof(UINavBar), nameof(UISurprise)]).ToArray())
        {
            client.Server.Advance(TimeSpan.FromMinutes(20));
            UIManager.Inst.GetUI(name)!.CloseUIForm();
        }
    }

    [Fact]
    public void The_page_of_cards_says_that_they_are_on_their_way_until_they_are_there()
    {
        // He is here before the hall has asked for anything.
        TestClient.Settle();
        EventManager.Inst.OnSwitchAccount.Invoke();
        client.Server.Play(static (LateAnswers late) => Array.ForEach(cards, late.Hold));
        Open(DiscountTab.Card);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIStoreNew, "nodeCards/loading"));
        Hand.Draw("cards on their way");
        client.Server.Play(static (LateAnswers late) => Array.ForEach(cards, late.Release));
        Hand.See(UIDataMgr.UIStoreNew, "weeklyCard/buy");
        Assert.False(Hand.Shows(UIDataMgr.UIStoreNew, "nodeCards/loading"));
    }

    [Fact]
    public void The_week_card_pays_on_each_day()
    {
        Open(DiscountTab.Card);
        var before = Buyer.CoinsOf(client);
        Hand.Tap(UIDataMgr.UIStoreNew, "weeklyCard/buy");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Hand.Tap(UIDataMgr.UIStoreNew, "weeklyCard/collect");
        Buyer.Collect();
        Assert.Equal(before + 3000, Buyer.CoinsOf(client));
        Assert.False(IsUsable("weeklyCard/collect"));
        var second = new Purchase(PlayerData.Inst.id, client.Server.Play((Products products) => products.Find(StoreLogic.Inst.WeeklyCardInfo!.configModel!.productId))!, null, Waiting: 0);
        client.Server.Play((Happenings happenings) => happenings.Tell(second));
        Assert.NotNull(second.Refusal);

        ServerTime.Follow(client);
        client.Server.Advance(TimeSpan.FromDays(1));
        TestApp.Until(static () => IsUsable("weeklyCard/collect"));
        Hand.Tap(UIDataMgr.UIStoreNew, "weeklyCard/collect");
        Buyer.Collect();

        // Nobody looks at it when the next day begins.
        UIManager.Inst.CloseUIForms(UIDataMgr.UIStoreNew);
        Assert.False(StoreLogic.Inst.HasGift(DiscountTab.Card));
        client.Server.Advance(TimeSpan.FromDays(1));
        Hand.See(UIDataMgr.UINavBar, "shop/dot/dot");
        TestApp.Until(static () => StoreLogic.Inst.HasGift(DiscountTab.Card));
        Open(DiscountTab.Basic);
        Hand.See(UIDataMgr.UIStoreNew, "tabCard/mark/dot");
        Hand.Tap(UIDataMgr.UIStoreNew, "tabCard");
        Hand.Tap(UIDataMgr.UIStoreNew, "weeklyCard/collect");
        Buyer.Collect();
        Assert.False(Hand.Shows(UIDataMgr.UIStoreNew, "tabCard/mark/dot"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void On_the_last_day_of_a_week_card_no_further_gift_is_announced()
    {
        ServerTime.Follow(client);
        Open(DiscountTab.Card);
        Hand.Tap(UIDataMgr.UIStoreNew, "weeklyCard/buy");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Hand.See(UIDataMgr.UIStoreNew, "weeklyCard/collect");
        client.Server.Advance(TimeSpan.FromDays(6));
        Hand.Tap(UIDataMgr.UIStoreNew, "weeklyCard/collect");
        Buyer.Collect();
        Assert.EndsWith(" left", Hand.Text(UIDataMgr.UIStoreNew, "weeklyCard/remaining"));
    }

    [Fact]
    public void Whoever_looks_at_his_used_up_week_card_when_its_week_ends_can_buy_the_next_one()
    {
        ServerTime.Follow(client);
        Open(DiscountTab.Card);
        Hand.Tap(UIDataMgr.UIStoreNew, "weeklyCard/buy");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Hand.See(UIDataMgr.UIStoreNew, "weeklyCard/collect");
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, "week card days", 7));
        StoreLogic.Inst.RequestWeeklyCardInfo();
        Hand.See(UIDataMgr.UIStoreNew, "weeklyCard/expired");
        TestApp.Run(Glance);
        client.Server.Advance(TimeSpan.FromDays(7));
        Hand.See(UIDataMgr.UIStoreNew, "weeklyCard/buy");
    }

    [Theory]
    [InlineData(DiscountTab.Card, "weeklyCard/buy", "weeklyCard/collect", VornaSwaggerProtocal.WeekcardRewardReceived)]
    [InlineData(DiscountTab.Event, "newplayer_pack_body/btnPurchase", "btn_collect", VornaSwaggerProtocal.AccountSigninGiftPackReceived)]
    public void Todays_gift_is_asked_for_once_however_slow_the_line_is(DiscountTab tab, string buy, string collect, string request)
    {
        Open(tab);
        Hand.Tap(UIDataMgr.UIStoreNew, buy);
        Hand.Tap(UIDataMgr.UICashier, "buy");
        if (tab == DiscountTab.Event)
            Buyer.Collect();
        client.Server.Play((LateAnswers late) => late.Hold(request));
        Hand.See(UIDataMgr.UIStoreNew, collect);
        Pointer.Tap(Hand.Part(UIDataMgr.UIStoreNew, collect)!);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        Assert.False(IsUsable(collect));
        client.Server.Play((LateAnswers late) => late.Release(request));
        Buyer.Collect();
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_welcome_pack_gives_its_frame_at_once_and_its_first_gift_today()
    {
        Open(DiscountTab.Event);
        var before = Buyer.CoinsOf(client);
        Hand.Tap(UIDataMgr.UIStoreNew, "newplayer_pack_body/btnPurchase");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Buyer.Collect();
        Assert.NotNull(client.Server.Play((Purse purse) => purse.Find(PlayerData.Inst.id, GoodsKind.Frames, 100002)));
        Hand.Tap(UIDataMgr.UIStoreNew, "btn_collect");
        Buyer.Collect();
        Assert.Equal(before + 8_000, Buyer.CoinsOf(client));
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIStoreNew, "btn_collect"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Gifts_of_a_welcome_pack_wait_in_the_shop_also_when_its_offer_is_over()
    {
        Open(DiscountTab.Event);
        Hand.Tap(UIDataMgr.UIStoreNew, "newplayer_pack_body/btnPurchase");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Buyer.Collect();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIStoreNew);
        ServerTime.Follow(client);
        client.Server.Advance(TimeSpan.FromDays(8));
        StoreLogic.Inst.RequestStoreActivity(true);
        TestApp.Until(static () => StoreLogic.Inst.StoreActivityPacks.Value is [{ PackInfo.IsAllUnlock: true }]);
        Open(DiscountTab.Event);
        Hand.Tap(UIDataMgr.UIStoreNew, "btn_collect");
        Buyer.Collect();
        Assert.Equal(LocalizationManager.GetLocalizationData("newplayerpack_unlockall_f"), Hand.Text(UIDataMgr.UIStoreNew, "newplayer_pack_body/clock"));
    }

    [Fact]
    public void A_welcome_pack_of_which_every_gift_was_taken_waits_for_nothing_more()
    {
        StoreLogic.Inst.RequestUpdateNewplayerPacks();
        TestApp.Until(static () => StoreLogic.Inst.NewplayerPacks.Value is { Count: 1 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UINewPlayerPack, null);
        Hand.Tap(UIDataMgr.UINewPlayerPack, "btnPurchase");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Buyer.Collect();
        client.Server.Advance(TimeSpan.FromDays(8));
        StoreLogic.Inst.RequestUpdateNewplayerPacks();
        TestApp.Until(static () => StoreLogic.Inst.NewplayerPacks.Value is [{ IsAllUnlock: true }]);
        Hand.See(UIDataMgr.UINewPlayerPack, "clock");
        for (var days = StoreLogic.Inst.NewplayerPacks.Value![0].dayRewardConfig!.Count; days > 0; days--)
        {
            Hand.Tap(UIDataMgr.UINewPlayerPack, "btn_collect");
            Buyer.Collect();
        }
        Assert.False(Hand.Shows(UIDataMgr.UINewPlayerPack, "clock"));
        Hand.Draw("welcome pack of which all was taken");
    }

    [Fact]
    public void Whoever_has_turned_to_the_chain_in_the_shop_can_read_it()
    {
        TurnToChain();
        TestApp.Run(3.5);
        Assert.True(SeesChain);
    }

    [Fact]
    public void Whoever_looks_at_the_chain_in_the_shop_goes_on_looking_at_it_when_a_day_begins()
    {
        TurnToChain();
        EventManager.Inst.DayBegan.Invoke();
        TestClient.Settle();
        Assert.True(SeesChain);
    }

    /// <summary>Before it stands the welcome pack.</summary>
    static void TurnToChain()
    {
        TestApp.Until(static () => StoreActivityPackCollectionLogic.Inst.Packs is [AccountShopActivityModel, AccountLinkGiftPackModel]);
        Open(DiscountTab.Event);
        Hand.See(UIDataMgr.UIStoreNew, "newplayer_pack_body");
        var pack = Hand.Part(UIDataMgr.UIStoreNew, "newplayer_pack_body")!;
        Hand.Drag(pack.LocalToWorld(pack.Rect.Centre) + new Vector2(350, 0), new Vector2(-700, 0));
        TestApp.Run(1);
        Assert.True(SeesChain);
    }

    static bool SeesChain => Hand.Part(UIDataMgr.UIStoreNew, "nodeEvents/pages")!.GetComponent<List>() is { } pages
        && pages.ShownItem(pages.NearestIndex)!.Node.GetComponentInChildren<HallLinkPackWidget>(true) != null;

    [Fact]
    public void What_the_only_chain_in_the_shop_gives_is_shown_once()
    {
        ServerTime.Follow(client);
        client.Server.Advance(TimeSpan.FromDays(7));
        StoreLogic.Inst.RequestStoreActivity(true);
        StoreLogic.Inst.RequestHallLinkGiftPacks(0, true);
        TestApp.Until(static () => StoreActivityPackCollectionLogic.Inst.Packs is [AccountLinkGiftPackModel { IsInTime: true }]);
        Open(DiscountTab.Event);
        Hand.Tap(UIDataMgr.UIStoreNew, "btnPurchase");
        Buyer.Collect();
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_chain_opens_step_by_step()
    {
        StoreLogic.Inst.RequestHallLinkGiftPacks(0, true);
        TestApp.Until(static () => StoreLogic.Inst.LinkPacks.Value is { Count: > 0 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHallLinkPack, 1L);
        Hand.Tap(UIDataMgr.UIHallLinkPack, "btnPurchase");
        Buyer.Collect();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIHallLinkPack, "txtPrice").Contains('$'));
        Hand.Tap(UIDataMgr.UIHallLinkPack, "btnPurchase");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Buyer.Collect();
        TestApp.Run(2);
        Hand.See(UIDataMgr.UIHallLinkPack, "btnPurchase");
        Assert.Equal(2, StoreLogic.Inst.LinkPacks.GetPackByConfigId(1)!.giftPackLinkModels!.Count(static link => link.status == 1));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_taps_the_last_pack_that_is_seen_of_a_chain_reads_that_others_come_first()
    {
        const int Seen = 6;
        StoreLogic.Inst.RequestHallLinkGiftPacks(0, true);
        TestApp.Until(static () => StoreLogic.Inst.LinkPacks.Value is { Count: > 0 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHallLinkPack, 1L);
        Hand.See(UIDataMgr.UIHallLinkPack, "btnPurchase");
        var packs = UIManager.Inst.GetUI(UIDataMgr.UIHallLinkPack)!.Node.GetComponentsInChildren<HallLinkPackItem>().ToList();
        Assert.True(packs.Count > Seen);
        var price = packs[Seen - 1].Node.FindBelow("lockPrice")!;
        Pointer.Tap(price.LocalToWorld(price.Rect.Centre));
        TestApp.Run(0.5);
        Assert.Equal(LocalizationManager.GetLocalizationToastData("ids_toast_travel_link_node_unavailable"), Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content);
    }

    [Fact]
    public void Whoever_has_all_packs_of_a_chain_is_led_there_no_more()
    {
        ActivityLogic.Inst.RequestEventActivitys(true);
        TestApp.Until(IsLedThere);
        var chain = StoreLogic.Inst.LinkPacks.Value![0];
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, $"chain {chain.giftPackId}", chain.giftPackLinkModels!.Count));
        ActivityLogic.Inst.RequestEventActivitys(true);
        TestApp.Until(static () => !IsLedThere());

        static bool IsLedThere() => ActivityLogic.Inst.LogicData.EventActivity.ExistEvent(ActType.EVENT_TYPE_HALL_LINK_PACK);
    }

    [Fact]
    public void Whoever_is_led_to_a_chain_that_has_ended_reads_it_and_is_back()
    {
        ServerTime.Follow(client);
        StoreLogic.Inst.RequestHallLinkGiftPacks(0, true);
        TestApp.Until(static () => StoreLogic.Inst.LinkPacks.Value is { Count: > 0 });
        client.Server.Advance(TimeSpan.FromSeconds(StoreLogic.Inst.LinkPacks.GetPackByConfigId(1)!.endTime - TimeHelper.ServerSeconds + 1));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHallLinkPack, 1L);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIHallLinkPack));
        Assert.Equal(LocalizationManager.GetLocalizationToastData("ids_toast_activity_expired"), Scene.FindComponent<Toast>()!.GetComponentInChildren<Text>()!.Content);
    }

    [Fact]
    public void A_chain_that_ends_while_somebody_looks_at_it_says_so()
    {
        ServerTime.Follow(client);
        StoreLogic.Inst.RequestHallLinkGiftPacks(0, true);
        TestApp.Until(static () => StoreLogic.Inst.LinkPacks.Value is { Count: > 0 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHallLinkPack, 1L);
        Hand.See(UIDataMgr.UIHallLinkPack, "btnPurchase");
        client.Server.Advance(TimeSpan.FromSeconds(StoreLogic.Inst.LinkPacks.GetPackByConfigId(1)!.endTime - TimeHelper.ServerSeconds + 1));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIHallLinkPack, "clock") == LocalizationManager.GetLocalizationData("expired"));
    }
}

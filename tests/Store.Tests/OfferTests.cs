using System.Numerics;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>What opens beside the shop: piggy bank, lucky draw, and the small shop at the table.</summary>
public sealed class OfferTests : IDisposable
{
    readonly TestClient client = new();

    public OfferTests() => Buyer.LogInAgain(client);

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_full_piggy_bank_is_broken_open_once()
    {
        var id = PlayerData.Inst.id;
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO piggy_banks VALUES ({id}, 1, 20000)"));
        var before = Buyer.CoinsOf(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPiggyBank);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPiggyBank, "txtCurrent") == "20,000");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIThemeStore);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIThemeStore);
        TestApp.Run(1);
        Hand.Tap(UIDataMgr.UIPiggyBank, "btnPurchase");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Buyer.Collect();
        Assert.Equal(before + 20_000, Buyer.CoinsOf(client));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPiggyBank, "txtCurrent") == "0");
        client.AssertNothingFailed();
    }

    /// <summary>The cashier's button lies over the one that calls him.</summary>
    [Fact]
    public void Whoever_taps_a_price_twice_has_bought_nothing_yet()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, GameStoreType.DIAMOND);
        Hand.See(UIDataMgr.UIGameStore, "layout");
        Hand.Tap(UIDataMgr.UIGameStore, "TabGroup/Undo");
        Hand.See(UIDataMgr.UIGameStore, "undo_card/buy");
        var price = Hand.Part(UIDataMgr.UIGameStore, "undo_card/buy")!;
        var place = price.LocalToWorld(price.Rect.Centre) - new Vector2(0, price.Rect.Height / 4);
        Pointer.Tap(place);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UICashier));
        TestApp.Run(0.4);
        Pointer.Tap(place);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UICashier));
        TestApp.Run(0.3);
        Pointer.Tap(place);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICashier));
    }

    [Fact]
    public void There_are_three_small_packs_of_coins_a_week()
    {
        var before = Buyer.CoinsOf(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingPack, true);
        for (var bought = 1; bought <= 3; bought++)
        {
            TestApp.Until(() => Hand.Text(UIDataMgr.UIGamblingPack, "txtPackNum") == $"{4 - bought} of 3 left");
            Hand.Tap(UIDataMgr.UIGamblingPack, "btnPurchase");
            Hand.Tap(UIDataMgr.UICashier, "buy");
            Buyer.Collect();
            Assert.Equal(before + 6_000 * bought, Buyer.CoinsOf(client));
        }
        TestApp.Until(static () => !CanBuy());
        client.Server.Advance(TimeSpan.FromDays(7));
        StoreLogic.Inst.RequestStoreGamblingPack(true);
        TestApp.Until(static () => CanBuy());
        client.AssertNothingFailed();

        static bool CanBuy() => Hand.Part(UIDataMgr.UIGamblingPack, "btnPurchase")!.GetComponent<Button>()!.Interactable;
    }

    [Fact]
    public void One_of_the_packs_of_coins_is_the_best_and_says_so()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingPack, true);
        Hand.See(UIDataMgr.UIGamblingPack, "spineTag");
        Assert.Equal([false, false, true], Hand.Part(UIDataMgr.UIGamblingPack, "packs")!.Children.Select(static pack => pack.FindBelow("spineTag")!.ActiveSelf));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_lucky_draw_stops_where_the_server_said()
    {
        GoToLuckyDraw();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILuckyDraw);
        // Before he pays he can look at the skin whose parts he could win.
        Hand.See(UIDataMgr.UILuckyDraw, "btnPurchase");
        Hand.Tap(static () => Buyer.PartsIn(UIDataMgr.UILuckyDraw, "nodeItems"));
        Hand.Tap(UIDataMgr.UIChooseTheme, "Close");
        Hand.Tap(UIDataMgr.UILuckyDraw, "btnPurchase");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILuckyDraw, "txtDrawLeftTimes") == "3");
        Hand.Tap(UIDataMgr.UILuckyDraw, "btnDraw");
        Assert.False(Hand.Part(UIDataMgr.UILuckyDraw, "btnPurchase")!.GetComponent<Button>()!.Interactable);
        // The balance behind it says nothing before the light does.
        var (me, before) = (PlayerData.Inst.id, PlayerData.Inst.gold);
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Event, Amount.Coins(1_000_000)));
        TestApp.Run(2);
        Assert.Equal(before, PlayerData.Inst.gold);
        // It stays until he has seen what he wins.
        Hand.Tap(UIDataMgr.UILuckyDraw, "Close");
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIGetObject, "btn_close"));
        var cell = Hand.Part(UIDataMgr.UILuckyDraw, "nodeItems")!.Children.Single(static cell => cell.FindBelow("selector")!.ActiveSelf);
        Assert.Equal(Buyer.FirstReward.Trim('+'), cell.FindBelow("txtNum")!.GetComponent<Text>()!.Content.Trim('×'));
        TestApp.Until(() => PlayerData.Inst.gold >= before + 1_000_000);
        TestApp.Run(2.5);
        Assert.True(cell.FindBelow("selector")!.ActiveSelf);
        Buyer.Collect();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILuckyDraw, "txtDrawLeftTimes") == "2");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_open_lucky_draw_has_new_packs_with_the_next_day_and_says_at_its_end_that_paid_draws_stay()
    {
        GoToLuckyDraw();
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, $"lucky draw purchases {client.Server.Play((ServerClock clock) => clock.Today)}", 5));
        UIManager.Inst.ShowUIForms(UIDataMgr.UILuckyDraw);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILuckyDraw, "txtLeftPurchaseTimes").StartsWith('0'));
        // The hall has looked at the day.
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromDays(1));
        HallNet.Inst.SendTimeSync();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILuckyDraw, "txtLeftPurchaseTimes").StartsWith('5'));
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, "lucky draws", 3));
        LuckyDrawLogic.Inst.RequestLuckyDrawInfo();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILuckyDraw, "txtDrawLeftTimes") == "3");
        // He hears of the end when the light has come to rest.
        Hand.Tap(UIDataMgr.UILuckyDraw, "btnDraw");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILuckyDraw, "txtDrawLeftTimes") == "2");
        client.Server.Advance(TimeSpan.FromDays(7));
        LuckyDrawLogic.Inst.RequestLuckyDrawInfo();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIGetObject, "btn_close"));
        // What he has drawn he has waited for.
        Assert.False(Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UIGetObject)!.Node));
        Buyer.Collect();
        TestApp.Run(1);
        Assert.Contains("Your draws wait", Hand.Text(UIDataMgr.UILuckyDraw, "txtTip"));
        Hand.Draw("lucky-draw-over");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_opens_the_lucky_draw_after_a_purchase_that_came_late_never_reads_that_it_is_over()
    {
        const string Wheel = VornaSwaggerProtocal.AccountLuckydrawActivity;
        GoToLuckyDraw();
        IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(StoreLogic.Inst.GetStoreItem(350)?.goods));
        Hand.Tap(UIDataMgr.UICashier, "buy");
        TestApp.Until(() => client.Server.Play((Claims claims) => claims.CountOf(PlayerData.Inst.id, "lucky draws")) == 3);
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => late.Hold(Wheel));
        UIManager.Inst.ShowUIForms(UIDataMgr.UILuckyDraw);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        Assert.False(Hand.Shows(UIDataMgr.UILuckyDraw, "clock"));
        client.Server.Play(static (LateAnswers late) => late.Release(Wheel));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UILuckyDraw, "txtDrawLeftTimes") == "3");
    }

    void GoToLuckyDraw() => client.Server.Advance(TimeSpan.FromDays(7 * (GameDay.Of(client.Server.Play((ServerClock clock) => clock.Now)).DayNumber / 7 % 2)));

    [Theory]
    [InlineData(0, 3, 12)]
    [InlineData(11, 11, 12)]
    [InlineData(2, 5, 8)]
    public void The_light_of_the_lucky_draw_ends_on_the_cell_that_was_won(int from, int to, int cells) =>
        Assert.Equal(to, (from + UILuckyDraw.StepsTo(from, to, cells).Count) % cells);

    [Fact]
    public void Whoever_lacks_coins_for_a_stake_is_offered_some()
    {
        Assert.False(PlayerData.Inst.CostMoney(MoneyType.GOLD, 1_000_000));
        Hand.Tap(UIDataMgr.UIQuickBuy, "buy");
        Hand.Tap(UIDataMgr.UICashier, "cancel");
        Assert.False(PlayerData.Inst.CostMoney(MoneyType.GOLD, 1_000_000));
        Hand.Tap(UIDataMgr.UIQuickBuy, "more");
        Hand.See(UIDataMgr.UIStoreNew, "listRoot");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_undo_card_is_bought_at_the_table()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, GameStoreType.DIAMOND);
        Hand.See(UIDataMgr.UIGameStore, "layout");
        Hand.Tap(UIDataMgr.UIGameStore, "TabGroup/Undo");
        Hand.Tap(UIDataMgr.UIGameStore, "undo_card/buy");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        TestApp.Until(() => client.Server.Play((Purse purse) => purse.CountOf(PlayerData.Inst.id, GoodsKind.UndoCards)) == 30);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIGameStore, "undos") == "30 of 30");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_undo_card_is_worth_what_it_says_also_with_one_undo_in_each_game()
    {
        StoreLogic.Inst.RequestUndoCardInfo(false);
        TestApp.Until(static () => StoreLogic.Inst.UndoCardInfo != null);
        var card = StoreLogic.Inst.UndoCardInfo!.configModel!;
        var (cents, diamonds) = client.Server.Play((Products products) => (products.Find(card.productId)!.Cents, products.All.First(static product => product.Type == GameHall.GoodsType.Jewel)));
        var cheapest = GameRules.Of(ChessGame.RoomType.Quick).UndoPrices.First(static price => price > 0);
        Assert.InRange(card.discount, 101, 100 * card.undoNum * cheapest * diamonds.Cents / diamonds.Count / cents);
    }

    [Fact]
    public void A_late_undo_card_covers_no_other_goods_at_the_table()
    {
        const string Card = VornaSwaggerProtocal.AccountUndocard;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, GameStoreType.DIAMOND);
        Hand.See(UIDataMgr.UIGameStore, "layout");
        client.Server.Play(static (LateAnswers late) => late.Hold(Card));
        Pointer.Tap(Hand.Part(UIDataMgr.UIGameStore, "TabGroup/Undo")!);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        Pointer.Tap(Hand.Part(UIDataMgr.UIGameStore, "TabGroup/Diamond")!);
        client.Server.Play(static (LateAnswers late) => late.Release(Card));
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UIGameStore, "undo_card"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_undo_card_is_offered_to_nobody_who_has_bought_it_while_the_offer_waited(bool hasBought)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        GuidedGame.Finish();
        UndoCardPurchaseLogic.Inst.SetLudoUndoNum(UndoCardPurchaseLogic.FirstUndoPopNum, 2, ChessGame.RoomType.Normal, 500, 0);
        StoreLogic.Inst.RequestUndoCardInfo(true);
        TestApp.Until(static () => UIManager.Inst.GetPopSequenceCount(IsOffer) == 1);
        if (hasBought)
        {
            IapLogic.Inst.StartPayOrder(StoreLogic.Inst.GetStoreItem(StoreLogic.Inst.UndoCardInfo!.configModel!.productId)?.goods);
            Hand.Tap(UIDataMgr.UICashier, "buy");
            TestApp.Until(static () => StoreLogic.Inst.UndoCardInfo is { Available: true });
        }
        TestClient.Settle();
        UIManager.Inst.RemovePopSequence(static waiting => !IsOffer(waiting));
        UIManager.Inst.CloseUIForms(UIDataMgr.UISetting);
        TestApp.Until(static () => UIManager.Inst.GetPopSequenceCount(IsOffer) == 0);
        Assert.Equal(!hasBought, UIManager.Inst.ExistUI(UIDataMgr.UIUndoCardPurchase));

        static bool IsOffer(UIPopSession waiting) => waiting.index == PopIndex.UndoCardPurchase;
    }

    void GoToDiscounts()
    {
        client.Server.Advance(TimeSpan.FromDays(10 - client.Server.Play((ServerClock clock) => clock.Today).DayNumber % 10));
        DiscountGiftLogic.Inst.RequestDiscountInfo(false);
        TestApp.Until(static () => DiscountGiftLogic.Inst.LogicData.GetActivePacks() is [_, ..]);
    }

    [Fact]
    public void Whoever_would_buy_when_his_line_breaks_can_tap_again_as_soon_as_it_is_back()
    {
        GoToDiscounts();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDiscountGift, DiscountGiftLogic.Inst.LogicData.GetActivePacks()![0]);
        Hand.See(UIDataMgr.UIDiscountGift, "btnPurchase");
        HallNet.Inst.DisConnect(0);
        Pointer.Tap(Hand.Part(UIDataMgr.UIDiscountGift, "btnPurchase")!);
        HallNet.Inst.Reconnect();
        // An answer about the offers can let him tap before, when nobody hears it yet.
        TestApp.Until(HallNet.Inst.IsOpen);
        Hand.Tap(UIDataMgr.UIDiscountGift, "btnPurchase");
        Hand.See(UIDataMgr.UICashier, "buy");
    }

    [Fact]
    public void Whoever_closes_an_offer_before_it_is_known_whether_he_may_buy_is_not_asked_to_pay()
    {
        GoToDiscounts();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDiscountGift, DiscountGiftLogic.Inst.LogicData.GetActivePacks()![0]);
        Hand.See(UIDataMgr.UIDiscountGift, "btnPurchase");
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Hall)));
        Pointer.Tap(Hand.Part(UIDataMgr.UIDiscountGift, "btnPurchase")!);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIDiscountGift);
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Hall)));
        TestClient.Settle();
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICashier));
    }

    [Fact]
    public void An_offer_for_less_that_ends_while_somebody_looks_at_it_can_no_longer_be_bought()
    {
        ServerTime.Follow(client);
        GoToDiscounts();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(PelmarStore.DiscountTab.Basic));
        Hand.Tap(UIDataMgr.UIStoreNew, "Discount/card");
        Hand.See(UIDataMgr.UIDiscountGift, "btnPurchase");
        client.Server.Advance(TimeSpan.FromDays(4));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIDiscountGift));
    }

    [Fact]
    public void Offers_for_less_and_for_undos_can_be_bought()
    {
        GoToDiscounts();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(PelmarStore.DiscountTab.Basic));
        Hand.Tap(UIDataMgr.UIStoreNew, "Discount/card");
        Hand.Tap(UIDataMgr.UIDiscountGift, "btnPurchase");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Buyer.Collect();
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIDiscountGift));

        StoreLogic.Inst.RequestUndoCardInfo(false);
        TestApp.Until(static () => StoreLogic.Inst.UndoCardInfo != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIUndoCardPurchase, StoreLogic.Inst.UndoCardInfo);
        Hand.Tap(UIDataMgr.UIUndoCardPurchase, "btnBuy");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIUndoCardPurchase, "btnBuy"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIQuickBuy, null);
        Hand.See(UIDataMgr.UIQuickBuy, "buy");
        client.AssertNothingFailed();
    }
}

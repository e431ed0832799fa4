using PelmarStore;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class ShopTests : IDisposable
{
    const int Coins = 24_000;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Coins_are_bought_from_the_tap_to_the_reward()
    {
        Buyer.LogIn(client);
        var before = Buyer.CoinsOf(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        Assert.True(Hand.Shows(UIDataMgr.UIStoreNew, "firstPurchase"));
        Buyer.Order("24,000", "buy");

        TestApp.Until(static () => Buyer.FirstReward == "+15,000");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(static () => Buyer.FirstReward == "+24,000");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal(before + Coins + GameDefine.firstCoinReward, Buyer.CoinsOf(client));
        TestApp.Until(() => PlayerData.Inst.gold == Buyer.CoinsOf(client));
        TestApp.Run(2);
        Assert.Equal(RollingMoney.Write(PlayerData.Inst.gold), Hand.Text(UIDataMgr.UIStoreNew, "Gold/text"));
        Assert.False(Hand.Shows(UIDataMgr.UIStoreNew, "firstPurchase"));

        // He has seen them arrive.
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Assert.Equal(RollingMoney.Write(PlayerData.Inst.gold), Hand.Text(UIDataMgr.UIMain, "Gold/text"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Coins_have_landed_when_he_reads_of_the_royal_level_that_came_with_them()
    {
        Buyer.LogIn(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        Buyer.Order("140,000", "buy");
        foreach (var coins in (string[])["+15,000", "+140,000"])
        {
            TestApp.Until(() => Buyer.FirstReward == coins);
            Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        }
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIRoyalLevelNotice));
        Assert.DoesNotContain(UIManager.Inst.Layer(UIFormType.TopFixed).Children, static node => node.Name == "money");
    }

    [Fact]
    public void Whoever_begins_with_a_pack_of_parts_sees_them_first_and_then_what_comes_with_a_first_purchase()
    {
        Buyer.LogIn(client);
        var market = TimeLimitedActivitiesLogic.Inst;
        market.SendSkinGiftPackConfing();
        TestApp.Until(() => market.LogicData.Packs.Count > 0);
        market.Buy(market.LogicData.Packs.Find(static pack => pack.productId > 0)!);
        Hand.Tap(UIDataMgr.UICashier, "buy");
        TestApp.Until(static () => Buyer.FirstReward == "+10");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(static () => Buyer.FirstReward == "+15,000");
    }

    [Fact]
    public void What_was_paid_comes_once_after_the_game_was_killed_and_the_server_too()
    {
        Buyer.LogIn(client);
        var before = Buyer.CoinsOf(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        Buyer.Order("24,000", "later");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIShopLoading));
        Assert.Equal(before, Buyer.CoinsOf(client));

        client.StopServer();
        client.StartServer();
        client.Server.Advance(TimeSpan.FromMinutes(2));
        for (var start = 0; start < 2; start++)
        {
            client.Open("first");
            TestClient.LogIn();
            TestApp.Until(() => PlayerData.Inst.gold == before + Coins + GameDefine.firstCoinReward);
            TestApp.Run(3);
            Assert.Equal(before + Coins + GameDefine.firstCoinReward, Buyer.CoinsOf(client));
        }
    }

    [Fact]
    public void What_is_paid_while_the_line_is_down_comes_when_it_is_back()
    {
        Buyer.LogIn(client);
        var before = Buyer.CoinsOf(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        Buyer.Order("24,000", "later");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIShopLoading));
        client.StopServer();
        TestApp.Run(70);

        client.StartServer();
        client.Server.Advance(TimeSpan.FromMinutes(2));
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestApp.Run(70);
        Assert.Equal(before + Coins + GameDefine.firstCoinReward, Buyer.CoinsOf(client));
    }

    [Fact]
    public void What_is_paid_only_after_the_game_was_started_anew_does_not_wait_for_another_start()
    {
        Buyer.LogIn(client);
        var before = Buyer.CoinsOf(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        Buyer.Order("24,000", "later");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIShopLoading));
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
        TestClient.Settle();
        Assert.Equal(before, Buyer.CoinsOf(client));

        client.Server.Advance(TimeSpan.FromMinutes(2));
        TestApp.Run(70);
        Assert.Equal(before + Coins + GameDefine.firstCoinReward, Buyer.CoinsOf(client));
    }

    [Fact]
    public void What_was_bought_is_told_to_its_buyer_and_not_to_who_plays_next()
    {
        const string Validate = VornaSwagger.VornaSwaggerProtocal.GooglePayValidate;
        Buyer.LogIn(client);
        var (buyer, before) = (PlayerData.Inst.id, Buyer.CoinsOf(client));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        Buyer.Choose("24,000");
        Hand.See(UIDataMgr.UICashier, "buy");
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold(Validate));
        Pointer.Tap(Hand.Part(UIDataMgr.UICashier, "buy")!);
        TestApp.Until(() => client.Server.Play(static (LocalServer.LateAnswers late) => late.Waiting) == 1);

        LoginHttpRequest.Inst.LoginOut();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIStart));
        GameData.Inst.m_deviceId = "another device";
        TestClient.LogIn();
        Assert.NotEqual(buyer, PlayerData.Inst.id);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release(Validate));
        TestClient.Settle();
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        Assert.False(PlayerData.Inst.IapRecharged);
        Assert.False(IAPTools.Inst.InPurchasing);
        Assert.Equal(before + Coins + GameDefine.firstCoinReward, client.CoinsOf(buyer));
    }

    [Fact]
    public void Whoever_changes_his_mind_pays_nothing_and_can_buy_again()
    {
        Buyer.LogIn(client);
        var before = Buyer.CoinsOf(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        Buyer.Order("2,000", "cancel");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIShopLoading) && !IAPTools.Inst.InPurchasing);
        Assert.Equal(before, Buyer.CoinsOf(client));
        Buyer.Order("2,000", "buy");
        TestApp.Until(() => Buyer.CoinsOf(client) > before);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_was_called_away_from_the_cashier_can_buy_later(bool toGame)
    {
        Buyer.LogIn(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        Buyer.Choose("2,000");
        Hand.See(UIDataMgr.UICashier, "buy");
        if (toGame)
        {
            LDGameManager.CheckAndShowBoard();
            TestApp.Run(2);
            SceneLoader.Inst.LoadPlaza();
        }
        else
        {
            HallManager.Inst.LogOut(true);
            TestApp.Run(2);
            TestClient.LogIn();
        }
        TestApp.Run(3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        var before = Buyer.CoinsOf(client);
        Buyer.Order("2,000", "buy");
        TestApp.Until(() => Buyer.CoinsOf(client) > before);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_has_not_enough_play_money_hears_when_he_will_before_he_is_asked_for_anything(bool isGuest)
    {
        if (isGuest)
            TestClient.LogIn();
        else
            Buyer.LogIn(client);
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
        var now = client.Server.Play((LocalServer.ServerClock clock) => clock.Milliseconds);
        client.Server.Play((LocalServer.Database database) => database.Execute($"""
            INSERT INTO receipts (token, player, order_name, account, product, cents, time, granted, confirmed) VALUES ('all', {PlayerData.Inst.id}, 'all', '', 101, 99999999, {now}, 1, 1)
            """));
        var reason = PlayMoney.WhyNot(new() { left = 0, perWeek = 2_000 }, 999)!;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
        if (isGuest)
            client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold(VornaSwagger.VornaSwaggerProtocal.CashierMoney));
        Buyer.Choose("24,000");
        if (isGuest)
        {
            // A second tap, before he is answered.
            IapLogic.Inst.StartPayOrder(StoreLogic.Inst.CoinList.Find(static item => item.goods.Num == 24_000)!.goods);
            client.Server.Play(static (LocalServer.LateAnswers late) => late.Release(VornaSwagger.VornaSwaggerProtocal.CashierMoney));
            TestApp.Until(() => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == reason);
            Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIFaceBookLogin));
            return;
        }
        TestApp.Until(() => Hand.Text(UIDataMgr.UICashier, "left") == reason);
        Hand.See(UIDataMgr.UICashier, "left");
        Assert.False(Hand.Part(UIDataMgr.UICashier, "buy")!.GetComponent<Button>()!.CanUse);
    }
}

using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Whoever pays later may have started the game anew, and what sold it is closed. He hears of what he has bought all the same.</summary>
public sealed class PaidLaterTests : IDisposable
{
    const int Basket = 341, PageOfBasket = 2101;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static Node? PriceOf(string sum) => Hand.Part(UIDataMgr.UIGameProps, "Panel/buy")?.GetComponentsInChildren<Text>().FirstOrDefault(price => price.Content == sum)?.Node;

    void PayAfterTheNextStart()
    {
        Hand.Tap(UIDataMgr.UICashier, "later");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIShopLoading));
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromMinutes(2));
    }

    [Fact]
    public void A_pack_for_bingo_is_shown_with_all_that_is_in_it()
    {
        Buyer.LogInAgain(client);
        BingoMatchLogic.Inst.SendBuyGift();
        BingoMatchLogic.Inst.LogicData.HelpersTab = 0;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameProps, true);
        TestApp.Until(static () => PriceOf("$1.99") != null);
        Hand.Part(UIDataMgr.UIGameProps, "view")!.GetComponent<ScrollView>()!.NormalizedPosition = default;
        Hand.Tap(static () => PriceOf("$1.99"));
        PayAfterTheNextStart();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGet), TestApp.GameSpeed);
        Hand.See(UIDataMgr.UIGet, "itemsObject");
        Assert.Contains(Hand.Part(UIDataMgr.UIGet, "itemsObject")!.Children, static card => card.ActiveSelf);
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_the_page_of_an_event_has_sold_does_not_come_in_silence()
    {
        Buyer.LogInAgain(client);
        IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(StoreLogic.Inst.GetStoreItem(Basket)!.goods) { activityId = PageOfBasket });
        PayAfterTheNextStart();
        var news = LocalizationManager.GetLocalizationToastData("ids_toast_purchased_success");
        TestApp.Until(() => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == news, TestApp.GameSpeed);
        client.AssertNothingFailed();
    }
}

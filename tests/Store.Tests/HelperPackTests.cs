using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Packs of helpers for bingo that cost money.</summary>
public sealed class HelperPackTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static Node? PriceOf(string sum) => Hand.Part(UIDataMgr.UIGameProps, "Panel/buy")?.GetComponentsInChildren<Text>().FirstOrDefault(price => price.Content == sum)?.Node;

    [Fact]
    public void What_is_paid_after_the_next_start_is_shown_with_all_that_is_in_it()
    {
        Buyer.LogInAgain(client);
        BingoMatchLogic.Inst.SendBuyGift();
        BingoMatchLogic.Inst.LogicData.HelpersTab = 0;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameProps, true);
        TestApp.Until(static () => PriceOf("$1.99") != null);
        Hand.Part(UIDataMgr.UIGameProps, "view")!.GetComponent<ScrollView>()!.NormalizedPosition = default;
        Hand.Tap(static () => PriceOf("$1.99"));
        Hand.Tap(UIDataMgr.UICashier, "later");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIShopLoading));

        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromMinutes(2));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGet), TestApp.GameSpeed);
        Hand.See(UIDataMgr.UIGet, "itemsObject");
        Assert.Contains(Hand.Part(UIDataMgr.UIGet, "itemsObject")!.Children, static card => card.ActiveSelf);
        client.AssertNothingFailed();
    }
}

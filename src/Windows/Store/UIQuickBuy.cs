using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>One offer for whoever has run out of coins in the middle of something.</summary>
public sealed class UIQuickBuy : PopupUIBase, IOpensWith<Action?>
{
    [Bind] readonly Text amount = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Button buy = null!;
    [Bind] readonly Button more = null!;

    Action? afterJumpToStore;

    static StoreItem? Item => StoreLogic.Inst.QuickBuyItem;

    protected override void InitComponent()
    {
        Bind(buy, OnBuy);
        Bind(more, OnMore);
    }

    protected override void RegisterEvents() => Hear(EventEnum.IapUpdate, ShowPrice);

    /// <param name="arg">What to do when the player goes to the shop instead.</param>
    public void Display(Action? arg) => afterJumpToStore = arg;

    protected override void UpdateInfo()
    {
        buy.Interactable = Item != null;
        amount.Content = Item?.goods.Num.ToString("N0", CultureInfo.InvariantCulture) ?? "";
        ShowPrice();
    }

    void ShowPrice() => price.Content = Item?.GetPrice() ?? price.Content;

    void OnBuy()
    {
        CloseUIForm();
        IapLogic.Inst.StartPayOrder(Item?.goods);
    }

    void OnMore()
    {
        CloseUIForm();
        UIManager.Inst.GoToStore(MoneyType.GOLD);
        afterJumpToStore?.Invoke();
    }
}

using Vorna.Engine;

namespace Vorna;

/// <summary>One more place for a chest, for a week or a month.</summary>
public sealed class UIBuySlot : PopupUIBase
{
    [Bind("week/buy")] readonly Button m_7 = null!;
    [Bind("month/buy")] readonly Button m_30 = null!;
    [Bind("week/buy/Text")] readonly Text m_sevenPrice = null!;
    [Bind("month/buy/Text")] readonly Text m_thirtyPrice = null!;

    protected override void InitComponent()
    {
        Bind(m_7, () => OnBuySlotDown(StoreLogic.Inst.SlotSeven));
        Bind(m_30, () => OnBuySlotDown(StoreLogic.Inst.SlotThirty));
    }

    public override void Display()
    {
        base.Display();
        m_sevenPrice.Content = StoreLogic.Inst.SlotSeven?.GetPrice() ?? "…";
        m_thirtyPrice.Content = StoreLogic.Inst.SlotThirty?.GetPrice() ?? "…";
    }

    void OnBuySlotDown(StoreItem? item)
    {
        CloseUIForm();
        if (item != null)
            IapLogic.Inst.StartPayOrder(item.goods);
        else
            UIManager.Inst.ToastByID("ids_toast_noNetError");
    }
}

using PelmarStore;
using Vorna.Engine;

namespace Vorna;

// The ways to the shop.
public sealed partial class UIManager
{
    /// <summary>Tells that money runs short, and leads to the shop. For coins there is one quick offer.</summary>
    public void AskToStore(MoneyType type, Action? afterJumpToStore = null)
    {
        var isGold = type == MoneyType.GOLD;
        if (isGold && StoreLogic.Inst.QuickBuyItem != null)
        {
            ShowUIForms(UIDataMgr.UIQuickBuy, afterJumpToStore);
            return;
        }
        var page = isGold ? "Insufficient_gold_page" : "Insufficient_diamonds_page";
        var button = isGold ? "100508" : "100509";
        ShowUIForms(UIDataMgr.UITripleMsgBox, new MsgBoxInfo
        {
            TextTitle = "ids_ui_note",
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = isGold ? "ids_toast_cr_lackgold" : "ids_toast_cr_lackdia",
            FuncOK = () =>
            {
                GoToStore(type);
                afterJumpToStore?.Invoke();
                TrackEventManager.TagClick(page, page + "_click", button, "type", "1");
            },
            FuncCancel = () => TrackEventManager.TagClick(page, page + "_click", button, "type", "0"),
            FuncClose = () => TrackEventManager.TagClick("gift_shop", "gift_recharge_close_click", "100586"),
        });
        if (isGold)
            TrackEventManager.TagExpo("3000047", "Insufficient_gold_show_expo", page);
        else if (type == MoneyType.DIAMOND)
            TrackEventManager.TagExpo("3000048", "Insufficient_diamonds_show_expo", page);
    }

    public void GoToStore(MoneyType type)
    {
        if (ExistUI(UIDataMgr.UIStoreNew))
            EventManager.Invoke(EventEnum.StoreSelectTab, new StoreParam(type));
        else
            GoToStore(new StoreParam(type));
    }

    /// <summary>A page closes the boxes before it. This opens the topmost one anew; what only lies over a box, such as its heat, has no button.</summary>
    public Action? WayBack => Boxes.FirstOrDefault(static box => box.GetComponentInChildren<Button>() != null)?.ComeBack();

    public void GoToStore(StoreParam place)
    {
        if (!ExistUI(UIDataMgr.UIStoreNew))
            place.CloseAction = WayBack;
        ShowUIForms(UIDataMgr.UIStoreNew, place);
    }

    /// <summary>What the first purchase brings on top.</summary>
    public void ShowFirstChargeReward(Action? clickOK) => ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
    {
        titleType = GetObjectTitle.Congratulations,
        content = "shop_first_purchase",
        btnNameOK = "result_collect",
        items =
        [
            new GetObjectItem { assetType = LocalAssetType.Coin, num = GameDefine.firstCoinReward },
            new GetObjectItem { assetType = LocalAssetType.Diamond, num = GameDefine.firstDiaReward },
        ],
        ButtonOK = clickOK,
    });
}

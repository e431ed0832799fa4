using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A pack that costs less for some days.</summary>
public sealed class UIDiscountGift : PopupUIBase, IOpensWith<AccountPreferentialGiftPackModel>
{
    const int Percent = 100;

    [Bind] readonly Node nodeRewards = null!;
    [Bind] readonly Text txtDiscount = null!;
    [Bind] readonly Text txtOrignalPrice = null!;
    [Bind] readonly Text txtPrice = null!;
    [Bind] readonly Button btnPurchase = null!;
    [Bind] readonly Node txtFirstCharge = null!;
    [Bind] readonly Text clock = null!;

    AccountPreferentialGiftPackModel? packInfo;

    StoreItem? storeItem => StoreLogic.Inst.GetStoreItem(packInfo?.productId);

    protected override void InitComponent() => Bind(btnPurchase, ClickPurchase);

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.DiscountGiftUpdate, UpdateStates);
        Hear(EventEnum.IapUpdate, UpdatePuchaseStates);
        Hear(HallNet.Inst.OnReconnectEvent, UpdatePuchaseStates);
        EachSecond(ShowTime);
    }

    public void Display(AccountPreferentialGiftPackModel pack)
    {
        packInfo = pack;
        nodeRewards.ShowRows([.. (pack.rewardConfig ?? []).OrderBy(static reward => reward.sort)], static (cell, reward) =>
        {
            cell.GetComponent<Image>()!.Fill = reward.isFocus ? "quality-4" : "paper-tile";
            cell.GetComponent<RewardWidget>()!.Load(reward.rewardUrl, (LocalAssetType)reward.rewardType, 0, reward.rewardValue);
        });
        UpdatePuchaseStates();
        DiscountGiftLogic.Inst.LogicData.PushCaches.Pushed(pack);
        UIManager.Inst.RemoveDiscountGiftPop(pack.id);
    }

    void ShowTime()
    {
        clock.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("end_in_f"), TimeHelper.Timebackward(packInfo?.expireTimeSpan ?? 0, false, true, "0"));
        if (packInfo?.expireTimeSpan < TimeHelper.ServerSeconds)
            UpdateStates();
    }

    void UpdateStates()
    {
        if (packInfo is { IsActive: true })
            UpdatePuchaseStates();
        else
            OnCloseBtnDown();
    }

    void UpdatePuchaseStates()
    {
        if (packInfo == null)
            return;
        txtPrice.Content = storeItem?.GetPrice() ?? "";
        txtOrignalPrice.Content = packInfo.discount > 0 ? storeItem?.GetOriginPrice((double)Percent / packInfo.discount) ?? "" : "";
        txtDiscount.Content = $"{packInfo.discount}%";
        btnPurchase.IsBusy = false;
        btnPurchase.Interactable = packInfo.IsActive && storeItem != null;
        txtFirstCharge.SetActive(!PlayerData.Inst.IapRecharged);
    }

    /// <summary>Whoever still owes for a purchase that was taken back can't buy. The button waits for the answer.</summary>
    void ClickPurchase()
    {
        btnPurchase.IsBusy = true;
        HallNet.Inst.SendPlayerAccountRefundNum(this.WhileOpen<AccountRefundResponse?>(reply =>
        {
            if (packInfo == null)
                return;
            UpdatePuchaseStates();
            if (reply?.currentRefundAmounts?.Sum() > 0)
                UIManager.Inst.ToastByID("ids_toast_account_frozen", ToastDelayType.ShortDelay);
            else
                DiscountGiftLogic.Inst.PurchaseGift(packInfo.id, storeItem);
        }));
    }
}

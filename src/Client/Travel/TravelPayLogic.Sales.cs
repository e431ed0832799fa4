using ChatRoom;
using GameHall;
using TravelFunGame;
using VornaSwagger;

namespace Vorna;

// How goods and packs are paid, and what follows.
public sealed partial class TravelPayLogic
{
    static void Say(Goods goods, string text, string name, Action<TravelPackPayRes> take) => VornaSwaggerClient.ApiRes<TravelPackPayRes?>(text, name, reply =>
    {
        if (reply != null)
            take(reply);
    }, null);

    void RegisterSales()
    {
        foreach (var type in (GoodsType[])[GoodsType.PowerType, GoodsType.GoldType])
            IapLogic.Inst.RegisterSuccess(type, (goods, text, first) =>
            {
                Say(goods, text, "", reply => StoreLogic.PayRewardShow(reply.rewardModels, first));
                // What the first purchase brings is offered no longer, also when the answer came late and says nothing more.
                RequestGoodsList(true);
            });
        Register(GoodsType.PowerGift, EventEnum.TravelEnergyPackPay, (reply, first) =>
        {
            IsEnergyOutBuy = true;
            StoreLogic.PayRewardShow(reply.rewardModels, first);
            RequestEnergyPacks(true);
        });
        Register(GoodsType.BannerGift, EventEnum.TravelStoreBannerPay, (reply, first) =>
        {
            StoreLogic.PayRewardShow(reply.rewardModels, first);
            RequestBannerPacks();
        });
        Register(GoodsType.QuotaGift, EventEnum.TravelPackPay, PackPaid);
        Register(GoodsType.AchievementGift, EventEnum.TravelSpotPackPay, PackPaid);

        void Register(GoodsType type, string name, Action<TravelPackPayRes, bool> sold) =>
            IapLogic.Inst.RegisterSuccess(type, (goods, text, first) => Say(goods, text, name, reply => sold(reply, first)));
    }

    void PackPaid(TravelPackPayRes reply, bool isFirst)
    {
        IsEnergyOutBuy = true;
        StoreLogic.PayRewardShow(reply.rewardModels, isFirst);
        RequestGiftPackInfo(reply.giftPackId);
    }

    /// <summary>Chains are sold on the journey and in the hall as the same kind of goods.</summary>
    public bool IsOwnChain(long packId) => GiftPacks.Value?.Exists(pack => pack.giftKpId == packId) == true;

    public void LinkPackPaid(TravelPackPayRes reply, bool isFirst)
    {
        IsEnergyOutBuy = true;
        UpdateLinkPurchase(reply.giftPackId, reply.giftLinkId);
        EventManager.Invoke(EventEnum.TravelLinkPackPay, reply);
        RequestGiftPackInfo(reply.giftPackId);
        StoreLogic.PayRewardShow(reply.rewardModels, isFirst, () => EventManager.Invoke(EventEnum.TravelLinkRewardShow, reply));
    }

    void UpdateLinkPurchase(long packId, int linkId)
    {
        if (GiftPacks.Value?.Find(pack => pack.giftKpId == packId) is not { } pack)
            return;
        pack.giftInfoLinks.Find(link => link.giftLinkConfigId == linkId)?.Status = GiftStatus.Purchased;
    }

    /// <param name="packIndex">The step of a chain.</param>
    public void StartPayOrder(StoreItem? storeItem, long? giftId, int packIndex)
    {
        if (storeItem != null && giftId is { } pack)
            IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(storeItem.goods) { giftId = pack, giftIndex = packIndex });
        else
            UIManager.Inst.ToastByID("ids_toast_iaptools_loading", ToastDelayType.MiddleDelay);
    }

    /// <summary>Takes a pack that costs nothing or diamonds; which of them, the server knows.</summary>
    public void RequestTravelNormalPackPayFreeOrDiamond(long giftId, Action? onSuccess)
    {
        UIManager.Inst.ShowShopLoading();
        VornaSwaggerApi.TravelFunGiftPackReceived(new() { giftId = giftId }).Then(reply =>
        {
            UIManager.Inst.HideShopLoading();
            if (reply == null)
                return;
            IsEnergyOutBuy = true;
            onSuccess?.Invoke();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(reply.rewardModels) { btnNameOK = "result_collect" });
        }).Catch(static _ => UIManager.Inst.HideShopLoading());
    }

    public void RequestTravelLinkPayFree(long giftId, int linkId)
    {
        UIManager.Inst.ShowShopLoading();
        VornaSwaggerApi.TravelFunGiftLinkReceived(new() { giftId = giftId, giftLinkId = linkId }).Then(reply =>
        {
            UIManager.Inst.HideShopLoading();
            if (reply == null)
                return;
            IsEnergyOutBuy = true;
            UpdateLinkPurchase(reply.giftPackId, reply.giftLinkId);
            RequestGiftPackInfo(reply.giftPackId);
        }).Catch(static _ => UIManager.Inst.HideShopLoading());
    }

    // Diamonds

    public void ConfirmDiamondPop(GiftInfo giftInfo, Action<bool> callback) =>
        AskAboutDiamonds(LocalizationManager.GetLocalizationData("travel_pack_diamond_confirm"), "confirm", giftInfo.payNum, () => callback(true), () => callback(false));

    public void NotEnoughDiamondPop(int diamondNum) =>
        AskAboutDiamonds(LocalizationManager.GetLocalizationToastData("cr_lackdia"), "quick_buy_more", diamondNum, static () => UIManager.Inst.GoToStore(MoneyType.DIAMOND), null);

    static void AskAboutDiamonds(string question, string yes, int sum, Action agreed, Action? refused) => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
    {
        title = LocalizationManager.GetLocalizationData("note"),
        content = question,
        yes = LocalizationManager.GetLocalizationData(yes),
        no = LocalizationManager.GetLocalizationData("cancel"),
        yesStyle = "btn green",
        setActiveName = nameof(MoneyComponent),
        OnActiveObject = price => price.GetComponent<MoneyComponent>()!.Show(SampleCurrencyBalanceType.Diamond, $"{sum:N0}"),
        OnYes = () =>
        {
            agreed();
            return true;
        },
        OnNo = refused,
    });
}

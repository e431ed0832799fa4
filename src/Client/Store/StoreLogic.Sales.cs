using Vorna.Engine;
using GameHall;
using VornaSwagger;

namespace Vorna;

// What happens when the server has granted a purchase.
public sealed partial class StoreLogic
{
    void RegisterSales()
    {
        (GoodsType Type, Action<Goods, string, bool> Sold)[] sales =
        [
            (GoodsType.Coin, PurchaseSuccess), (GoodsType.Jewel, PurchaseSuccess), (GoodsType.Subscribe, PurchaseSuccess), (GoodsType.Vip2, PurchaseSuccess),
            (GoodsType.Vip3, PurchaseSuccess), (GoodsType.SkinSlot, PurchaseSuccess), (GoodsType.Passactivitie, PurchaseSuccess),
            (GoodsType.UndoCard, OnPurchasedUndocard), (GoodsType.WeekCard, OnPurchasedWeeklyCard), (GoodsType.SpecialOfferGiftPack, OnPurchasedGift),
            (GoodsType.SigningGift, OnPurchasedNewplayerPack), (GoodsType.GeneralGift, OnPurchasedGamblingPack), (GoodsType.ChainGift, HallLinkPackPayRes),
        ];
        foreach (var (type, sold) in sales)
            IapLogic.Inst.RegisterSuccess(type, sold);
    }

    static void Read<T>(string res, string name, Action<T> take) => VornaSwaggerClient.ApiRes(res, name, take, null);

    static void ShowRewards(IEnumerable<RewardResultModel>? rewards) => Show(new UIGetObjectData(rewards));

    static void ShowRewards(IEnumerable<TreasureInfoModel>? rewards) => Show(new UIGetObjectData { items = UIGetObjectData.ItemsOf(rewards ?? []) });

    static void Show(UIGetObjectData data)
    {
        data.btnNameOK = "result_collect";
        data.FlushCurrency = true;
        UIManager.Inst.EndToast();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, data);
    }

    void PurchaseSuccess(Goods goods, string res, bool first)
    {
        var data = new UIGetObjectData { btnNameOK = "result_collect", FlushCurrency = true };
        // A purchase that was granted before says nothing, here too.
        VornaSwaggerClient.ApiRes<object?>(res, VornaSwaggerProtocal.GooglePayValidate, _ =>
        {
            switch (goods.Type)
            {
                case GoodsType.Coin or GoodsType.Jewel:
                    Read<BaseRewardModels?>(res, "", reply => data.items = new UIGetObjectData(reply?.rewardModels).items);
                    break;
                case GoodsType.SkinSlot:
                    Tell($"ids_ui_payment_chestslot_{goods.Num}", "Textures/Look/chest-gold");
                    data.ButtonOK = static () => UIDataMgr.UISkinBoxNew.Tell(SkinBoxOp.SkinSlotOpen);
                    break;
                case GoodsType.Passactivitie:
                    Tell("ids_ui_goldpass_08", "Textures/Emoji/ticket");
                    GoldPassInfoModel.Instance.accountGoldPass.isBuy.Value = true;
                    PlazaHttpRequest.Inst.GetGoldPass();
                    PlazaHttpRequest.Inst.GetAccountIsBuyPass(null);
                    UIDataMgr.UIBuyGoldPass.Tell(BuyGoldPassOp.CHANGEBUYBTN);
                    UIDataMgr.UIEventPass.Tell(EventPassOp.UPDATEBUYEVENTPASS);
                    break;
                default:
                    Tell("ids_ui_subscribe_07", "Textures/Emoji/crown");
                    PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
                    MailLogic.Inst.RequestMailList(false);
                    HallNet.Inst.SendSubscribeSkinRequest();
                    SkinLogic.Inst.SendSkinRequest();
                    break;
            }
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, data);
        }, null);

        // A right is nothing that flies to the balance.
        void Tell(string text, string picture) => (data.content, data.mainTexture, data.btnNameOK) = (text, Pictures.Load(picture)?.Texture, "got_it");
    }

    void OnPurchasedUndocard(Goods goods, string res, bool first) => Read<AccountUndocardModel?>(res, VornaSwaggerProtocal.AccountUndocard, reply =>
    {
        undoCard.Value = reply;
        UIManager.Inst.ToastByID("ids_toast_purchased_success", ToastDelayType.MiddleDelay);
        EventManager.Invoke(EventEnum.UndocardPaySuccess);
    });

    void OnPurchasedWeeklyCard(Goods goods, string res, bool first) => Read<AccountWeekcardModel?>(res, VornaSwaggerProtocal.AccountWeekcard, reply =>
    {
        weeklyCard.Value = reply;
        UIManager.Inst.ToastByID("ids_toast_purchased_success", ToastDelayType.MiddleDelay);
    });

    void OnPurchasedGift(Goods goods, string res, bool first) =>
        Read<AccountShopGiftPackRewardModel?>(res, VornaSwaggerProtocal.AccountShopGiftPackReceived, reply => TakeGift(reply));

    void OnPurchasedNewplayerPack(Goods goods, string res, bool first) => Read<NewplayerPackPayRes?>(res, EventEnum.NewplayerPackPayRes, reply =>
    {
        RequestNewplayerPack(false, true);
        RequestStoreActivity(true);
        ShowRewards(reply?.rewardModels);
    });

    void OnPurchasedGamblingPack(Goods goods, string res, bool first) => Read<AccountCoinGiftPackRewardModel?>(res, EventEnum.BuyGamblingAccountCoinGiftPack, reply =>
    {
        StoreGamblingPacks.Value?.Find(pack => pack.packId == reply?.packId)?.buyNum = reply!.receiveNum;
        ShowRewards(reply?.rewardModels);
    });

    void HallLinkPackPayRes(Goods goods, string res, bool first) => Read<TravelPackPayRes?>(res, EventEnum.HallLinkPackPay, reply =>
    {
        if (reply == null)
            return;
        if (TravelPayLogic.Inst.IsOwnChain(reply.giftPackId))
        {
            TravelPayLogic.Inst.LinkPackPaid(reply, first);
            return;
        }
        UpdateLinkPurchase(reply.giftPackConfigId, reply.giftLinkId);
        RequestHallLinkGiftPacks(reply.giftPackConfigId, true);
        PayRewardShow(reply.rewardModels, first, () => EventManager.Invoke(EventEnum.HallLinkRewardShow, reply));
    });

    /// <summary>What was bought, and after it what comes with a first purchase.</summary>
    public static void PayRewardShow(IEnumerable<RewardResultModel>? rewards, bool isFirst, Action? okFunc = null) => Show(new UIGetObjectData(rewards)
    {
        ButtonOK = () =>
        {
            if (isFirst)
                UIManager.Inst.ShowFirstChargeReward(okFunc);
            else
                okFunc?.Invoke();
        },
    });
}

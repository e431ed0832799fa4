using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// The one road on which goods are bought with money: the order, the payment, the server's yes, and then whoever sells such goods shows them.
/// </summary>
public sealed partial class IapLogic : SingletonTemplate<IapLogic>
{
    readonly Dictionary<GoodsType, Action<Goods, string, bool>> IapSuccess = [];

    protected override void Init() => LoadOrders();

    // Who sells what

    /// <param name="success">Gets the goods, the server's reply, and whether it was the player's first purchase.</param>
    public void RegisterSuccess(GoodsType iapType, Action<Goods, string, bool> success) => IapSuccess[iapType] = success;

    public void UnregisterSuccess(GoodsType iapType) => IapSuccess.Remove(iapType);

    public static bool IsSubscribe(GoodsType type) => type is GoodsType.Subscribe or GoodsType.Vip2 or GoodsType.Vip3;

    /// <summary>False when nobody sells such goods.</summary>
    public bool OnIapSuccess(Goods goods, string res, bool first)
    {
        if (!IapSuccess.TryGetValue(goods.Type, out var success))
            return false;
        if (first && !ShowsFirstReward(goods.Type))
            UIManager.Inst.ShowFirstChargeReward(() => success(goods, res, first));
        else
            success(goods, res, first);
        return true;
    }

    /// <summary>Those who sell such goods show by themselves what the first purchase brings, after what was bought.</summary>
    static bool ShowsFirstReward(GoodsType type) => type is GoodsType.H5Activity or GoodsType.GoodsVip or GoodsType.ChainGift or GoodsType.SkinGift
        or GoodsType.PowerType or GoodsType.GoldType or GoodsType.PowerGift or GoodsType.BannerGift or GoodsType.QuotaGift or GoodsType.AchievementGift;

    // The order

    /// <summary>For goods of a pack: the server writes down first what the purchase will bring.</summary>
    public void StartPayOrder(PreOrderAddParamModel param)
    {
        Track(param.goods);
        if (!CanPay(param.goods, () => StartPayOrder(param)))
            return;
        if (param.goods == null)
        {
            TellLoading();
            return;
        }
        UIManager.Inst.ShowShopLoading();
        VornaSwaggerApi.AddPreOrder(param).Then(reply =>
        {
            UIManager.Inst.HideShopLoading();
            if (reply != null)
                StartPayOrder(param.goods, new SimpleOrder { preOrderId = $"{reply.id}" });
        }).Catch(error =>
        {
            UIManager.Inst.HideShopLoading();
            // The text of a refusal has been shown already.
            if (!int.TryParse(error.Message, out _))
                UIManager.Inst.ToastByID("ids_toast_payFailed", ToastDelayType.MiddleDelay);
        });
    }

    public void StartPayOrder(Goods? goods) => StartPayOrder(goods, new SimpleOrder());

    public void StartPayOrder(Goods? goods, SimpleOrder orderInfo)
    {
        if (orderInfo.preOrderId.Length == 0)
            Track(goods);
        if (!CanPay(goods, () => StartPayOrder(goods, orderInfo)))
            return;
        if (goods == null)
        {
            TellLoading();
            return;
        }
        orderInfo.thirdPartyId = goods.GetProductID() ?? "";
        IAPTools.Inst.BuyProductByID(goods, orderInfo);
        AnalyticsUtils.SendPurchaseEvent("gg_purchase", $"{goods.Id}", goods.Price);
    }

    static void TellLoading() => UIManager.Inst.ToastByID("ids_toast_iaptools_loading", ToastDelayType.MiddleDelay);

    static void Track(Goods? goods) => TrackEventManager.TagClick("Recharge_page", "Recharge_page_click", "100510",
        "productid", goods?.GetProductID() ?? "", "current_gold", $"{PlayerData.Inst.gold}", "current_diamond", $"{PlayerData.Inst.diamond}");

    // Who may buy

    bool CanPay(Goods? goods, Action order)
    {
        if (IsAllowedToPay(goods, order))
            return true;
        TrackEventManager.PostError($"Purchase Failed reason: player is {(PlayerData.Inst.IsTourist ? "Guest" : "BlackDevice")}");
        return false;
    }

    static bool IsAllowedToPay(Goods? goods, Action order)
    {
        if (PlayerData.Inst.IsTourist)
        {
            if (SceneLoader.Inst.currentState == SceneStateType.LUDO)
                UIManager.Inst.ToastByID("ids_toast_guestbuytip", ToastDelayType.MiddleDelay);
            else
                AskToLink(goods, order);
            return false;
        }
        if (!PlayerData.Inst.IsBlackDevice)
            return true;
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, MsgValueFrom = MsgValueFrom.Toast, TextValue = "in_black_device" });
        return false;
    }

    /// <summary>Nobody links his phone for something that he can't pay then.</summary>
    static void AskToLink(Goods? goods, Action order) => CashierApi.Money().Then(money =>
    {
        if (money != null && goods != null && PlayMoney.WhyNot(money, goods.Price) is { } reason)
            UIManager.Inst.MakeToast(reason, ToastDelayType.LongDelay);
        else
            GuestWish.Inst.AskToLink(GuestWish.ToBuy, order);
    }).Catch(error =>
    {
        // A second tap gets the answer then.
        if (error.Message != VornaSwaggerClient.TakenOver)
            GuestWish.Inst.AskToLink(GuestWish.ToBuy, order);
    });
}

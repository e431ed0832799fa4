using System.Globalization;
using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna;

// The server looks at what was paid, and hands out the goods.
public sealed partial class IapLogic
{
    const float RefundDelay = 5;
    const int Unreadable = 3;

    /// <summary>Tokens of the orders that the server is looking at.</summary>
    readonly HashSet<string> underWay = [];

    /// <param name="reorder">Nobody waits for it: no covered screen and no words about failures.</param>
    public void PayValidateAndroid(IapReceipt receipt, Goods goods, Action? success, Action<string>? fail, bool reorder)
    {
        var info = OrderOf(receipt, goods, IAPTools.Inst.ObfuscatedProfileId);
        if (IsSubscribe(goods.Type))
        {
            PrepareSubscriptValidate(info, goods, OrderStatus.Order, success, fail, reorder);
            AdjustUtils.SendSubscription(receipt);
        }
        else
        {
            PreparePayValidate(info, goods, OrderStatus.Order, success, fail, reorder);
            AdjustUtils.SendRevenue(receipt);
        }
    }

    void SendReOrderPayValidate(OrderInfo info, Goods goods)
    {
        if (IsSubscribe(goods.Type))
            PrepareSubscriptValidate(info, goods, OrderStatus.Reorder, null, null, true);
        else
            PreparePayValidate(info, goods, OrderStatus.Reorder, null, null, true);
    }

    void PrepareSubscriptValidate(OrderInfo info, Goods goods, OrderStatus status, Action? success, Action<string>? fail, bool reorder)
    {
        info.orderStatus = status;
        StartPayValidate(VornaSwaggerProtocal.GooglePaySubscriptionValidate, info, goods, success, fail, reorder);
    }

    /// <summary>The receipt does not say for which pack or piggy bank it was; the order on this device does.</summary>
    void PreparePayValidate(OrderInfo info, Goods goods, OrderStatus status, Action? success, Action<string>? fail, bool reorder)
    {
        if (info.preOrderId.Length == 0 && GetLocalOrder(info) is { } order && order.thirdPartyId == info.thirdPartyId)
            (info.preOrderId, info.coinBoxId, info.activityId, info.giftPackId, info.skinIds) =
                (order.preOrderId, order.coinBoxId, order.activityId, order.giftPackId, order.skinIds);
        info.orderStatus = status;
        StartPayValidate(VornaSwaggerProtocal.GooglePayValidate, info, goods, success, fail, reorder);
    }

    void StartPayValidate(string path, OrderInfo info, Goods goods, Action? success, Action<string>? fail, bool reorder)
    {
        AddUnverifiedOrder(info);
        if (!underWay.Add(info.purchaseToken))
            return;
        if (!reorder)
            UIManager.Inst.ShowShopLoading();
        Wiring.Asks(path);
        var buyer = PlayerData.Inst.id;
        Send(HttpHead.PayUrl, _ => Send(HttpHead.PayBackupUrl, Lose));

        void Send(string host, Action<string> lost)
        {
            CLogPost.Inst.PostLog(HttpLogLevel.Info, $"start_pay_validate {host}{path}: {info.transactionID}, {info.thirdPartyId}, isReorder: {reorder}", LogTag.IAPInfo);
            HttpRequestManager.Inst.StartIapRequest(host + path, info, Take, lost);
        }

        void Take(string text)
        {
            KnownChanges.Note(path);
            End();
            // The order stays on this device, and is asked for again when its buyer comes back.
            if (PlayerData.Inst.id != buyer)
                fail?.Invoke(VornaSwaggerClient.TakenOver);
            else
                PayValidateRes(goods, text, Succeed, Refuse, reorder);
        }

        void Succeed()
        {
            RemoveUnverifiedOrder(info);
            IAPTools.Inst.Confirm(info.purchaseToken);
            success?.Invoke();
        }

        void Refuse(int code)
        {
            if (code != ErrorCodeDefine.IapNotFinish)
            {
                info.validateTimes++;
                AddUnverifiedOrder(info);
            }
            Fail($"{code}");
        }

        void Lose(string error)
        {
            End();
            UIManager.Inst.ToastByID("ids_toast_noNetError", ToastDelayType.ShortDelay);
            Fail(error);
        }

        void Fail(string reason)
        {
            fail?.Invoke(reason);
            CLogPost.Inst.PostLog(HttpLogLevel.Info, $"Validate pay happend api error:{reason}, order:{info.transactionID}, {info.thirdPartyId}", LogTag.LostOrder);
            TrackEventManager.PostError($"Iap validate fail, reason is : {reason}, productid : {goods.Id}");
        }

        void End()
        {
            underWay.Remove(info.purchaseToken);
            if (!reorder)
                UIManager.Inst.HideShopLoading();
        }
    }

    public void PayValidateRes(Goods goods, string text, Action? success, Action<int>? fail, bool reorder)
    {
        if (CodeIn(text) is not { } code)
        {
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"PayValidateRes Exception:{Secrets.Mask(text)}", LogTag.IapError);
            Refuse(Unreadable);
            return;
        }
        if (code is not (ErrorCodeDefine.Success or ErrorCodeDefine.IapDuplicate))
        {
            if (IapSuccess.TryGetValue(goods.Type, out var handler))
            {
                handler(goods, text, false);
                fail?.Invoke(code);
            }
            else
                Refuse(code);
            return;
        }

        // Also what was granted before was his first, and the next one brings no more for that.
        var isFirst = IsFirst(goods) && code == ErrorCodeDefine.Success;
        TellPurchase(goods, reorder);
        // What was granted before is on the account; only the balance on the screen may be old.
        if (code == ErrorCodeDefine.IapDuplicate)
            HallNet.Inst.SendFlushCurrency();
        if (OnIapSuccess(goods, text, isFirst) || code == ErrorCodeDefine.Success)
            success?.Invoke();
        else
            Refuse(code);

        void Refuse(int reason)
        {
            fail?.Invoke(reason);
            if (!reorder)
                UIManager.Inst.ToastErrorByID(reason, ToastDelayType.ShortDelay);
        }
    }

    static bool IsFirst(Goods goods)
    {
        if (goods.Type == GoodsType.ChargeAct || PlayerData.Inst.IapRecharged)
            return false;
        return PlayerData.Inst.IapRecharged = true;
    }

    static void TellPurchase(Goods goods, bool reorder)
    {
        if (PlayerData.Inst.AccountStatus == AccountStatusType.AccountFrozenStatus)
            RoutineManager.WaitForSeconds(RefundDelay, static () => HallNet.Inst.SendPlayerAccountRefundNum(static _ => { }));
        EventManager.Invoke(EventEnum.IapPaySuccess);
        AnalyticsUtils.SendPurchased($"{goods.Id}", goods.Price);
        StoreLogic.Inst.RequestRoyalInfo(true);
        StoreLogic.Inst.RequestRoyalLevelNotice(true, reorder);
    }

    static int? CodeIn(string text)
    {
        try
        {
            return JsonText.Parse(text)?["resultCode"] is { } code && int.TryParse($"{code}", CultureInfo.InvariantCulture, out var number) ? number : null;
        }
        catch (Exception x) when (x is JsonException or InvalidOperationException)
        {
            return null;
        }
    }
}

using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>Tells of milestones: the first game, a second day, a purchase.</summary>
public static class AnalyticsUtils
{
    const int Large = 1000;

    public static KeyValueParam Own => new() { Key = "userId", Value = PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture) };

    public static string Write(string service, string eventName, IEnumerable<KeyValueParam> parameters) =>
        $"{service}: {eventName}{string.Concat(parameters.Select(static parameter => $" {parameter.Key}={parameter.Value}"))}";

    public static void SendEvent(string eventName, params KeyValueParam[] parameters)
    {
        FirebaseUtils.SendEvent(eventName, parameters);
        AdjustUtils.SendEvent(eventName, parameters);
    }

    /// <param name="price">In cents; 0 says nothing of it.</param>
    public static void SendPurchaseEvent(string eventName, string? goodsId, int price)
    {
        var goods = new KeyValueParam { Key = "goods_id", Value = goodsId ?? "" };
        SendEvent(eventName, price > 0 ? [goods, new() { Key = "price", Value = price.ToString(CultureInfo.InvariantCulture) }] : [goods]);
    }

    public static void SendPurchased(string? goodsId, int price)
    {
        SendPurchaseEvent("gg_order_success", goodsId, 0);
        if (price > 0)
            SendPurchaseEvent(price < Large ? "gg_pay_small_amount" : "pay_large_amount", goodsId, price);
    }

    public static void LoginSuccess(int userId)
    {
        FirebaseUtils.SetUserId();
        AdjustUtils.SendUserId();
        FirebaseUtils.SendAppOpen();
        AdjustUtils.SendAppOpen();
    }
}

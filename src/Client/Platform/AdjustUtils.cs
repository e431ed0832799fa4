using System.Collections.Frozen;
using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What an attribution service would be told: through which advert players come, and what they do then. There is none here, so it stands in the log.</summary>
public static class AdjustUtils
{
    /// <summary>A service has a token for each; no others are told.</summary>
    static readonly FrozenSet<string> eventsMap = new[]
    {
        "adjust_customer_id", "app_open", "adjust_purchase", "gg_complete_registration", "gg_add_friends", "gg_bingo_first_completed", "gg_bingo_completed_2nd_day", "gg_game_tutorial_completed",
        "gg_open_2nd_day", "gg_open_3nd_day", "gg_open_7nd_day", "gg_order_success", "gg_pelmar_first_completed", "gg_pelmar_completed_2nd_day", "gg_pay_cancel", "gg_pay_small_amount", "gg_purchase",
        "gg_room_gifts", "gg_room_gifts_2nd_day", "pay_large_amount", "gg_bairen_first_completed", "gg_laba_first_completed",
    }.ToFrozenSet();

    public static void SendEvent(string eventName, params KeyValueParam[] parameters)
    {
        if (eventsMap.Contains(eventName))
            Log.Info(AnalyticsUtils.Write("attribution", eventName, parameters));
    }

    /// <summary>What was paid for with real money. Its token stays out of the log.</summary>
    public static void SendRevenue(IapReceipt receipt) => SendEvent("adjust_purchase", [.. Describe(receipt), new() { Key = "order", Value = receipt.orderUuid }]);

    public static void SendSubscription(IapReceipt receipt) =>
        Log.Info(AnalyticsUtils.Write("attribution", "subscription", [.. Describe(receipt), new() { Key = "order", Value = receipt.orderId }, new() { Key = "time", Value = receipt.purchaseTime }]));

    static KeyValueParam[] Describe(IapReceipt receipt) =>
    [
        new() { Key = "product", Value = receipt.productId }, new() { Key = "price", Value = receipt.price.ToString(CultureInfo.InvariantCulture) }, new() { Key = "currency", Value = receipt.currency },
    ];

    public static void SendAppOpen() => SendEvent("app_open", AnalyticsUtils.Own);

    public static void SendUserId() => SendEvent("adjust_customer_id", AnalyticsUtils.Own);
}

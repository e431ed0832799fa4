namespace Vorna;

/// <summary>Reports milestones of the player to the analytics services.</summary>
public static class AnalyticsUtils
{
    const int Large = 1000;

    public static void SendEvent(string eventName)
    {
    }

    public static void SendEvent(string eventName, string value) => SendEvent($"{eventName}:{value}");

    /// <param name="cents">What was paid.</param>
    public static void SendPurchased(int goods, int cents)
    {
        SendEvent("gg_order_success", $"{goods}");
        SendEvent(cents < Large ? "gg_pay_small_amount" : "pay_large_amount", $"{goods}");
    }

    public static void LoginSuccess(int accountId)
    {
    }
}

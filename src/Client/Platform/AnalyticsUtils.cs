namespace Vorna;

/// <summary>Reports milestones of the player to the analytics services.</summary>
public static class AnalyticsUtils
{
    public static void SendEvent(string eventName)
    {
    }

    public static void LoginSuccess(int accountId)
    {
    }
}

namespace Vorna;

/// <summary>Statistics of what players see and press. Each text pair adds a name and a value.</summary>
public static class TrackEventManager
{
    public static void TagClick(string pageName, string btnName, string btnId, params string[] strs)
    {
    }

    /// <summary>A button at the table.</summary>
    public static void TagClickGame(string btnName, string btnId, params string[] strs)
    {
    }

    /// <summary>Sent at once, and before anybody is logged in.</summary>
    public static void TagNoLoginClickImmediately(string pageName, string btnName, string btnId, params string[] strs)
    {
    }

    public static void TagExpo(string eId, string eName, string pageName, params string[] strs)
    {
    }

    public static void TagNoLoginExpoImmediately(string eId, string eName, string pageName, params string[] strs)
    {
    }

    public static void PostEventImmediately(int eventType, string eventId, string eventName, params string[] strs)
    {
    }

    public static void PostEventImmediatelyLimitWin(string page_name, string eventID, bool checkNew, BattleType type, params string[] strs)
    {
    }

    public static void Tag(string eId, string eName, string pageName, int eType, params string[] strs)
    {
    }
}

namespace Vorna;

/// <summary>Statistics of what players see and press. Each text pair adds a name and a value.</summary>
public static class TrackEventManager
{
    public static void TagClick(string pageName, string btnName, string btnId, params string[] strs)
    {
    }

    public static void TagExpo(string eId, string eName, string pageName, params string[] strs)
    {
    }
}

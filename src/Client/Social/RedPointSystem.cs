namespace Vorna;

/// <summary>The counters on the social pages.</summary>
public static class RedPointSystem
{
    public static void Init()
    {
    }
}

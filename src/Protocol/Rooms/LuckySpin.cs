namespace Vorna;

/// <summary>What client and server both know of the lucky spin in rooms.</summary>
public static class LuckySpin
{
    /// <summary>Seconds in which people put their names on the wheel, and in which it turns.</summary>
    public const int SignUp = 60, Turn = 6;

    public const int FewestNames = 2, MostNames = 200, UsualNames = 50;

    /// <summary>Minutes that it can take in all.</summary>
    public const int ShortestTime = 7, LongestTime = 10;
}

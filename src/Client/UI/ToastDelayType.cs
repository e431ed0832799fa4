namespace Vorna;

/// <summary>How long a toast stays, in seconds.</summary>
public enum ToastDelayType
{
    ShortDelay = 1,
    MiddleDelay = 2,
    LongDelay = 3,
    LongDelay1 = 4,
    LongLongDelay = 7,
}

public static class ReadingTime
{
    /// <summary>Seconds until somebody has noticed a text, and for each of its letters.</summary>
    const float Noticing = 0.9f, Letter = 0.055f;

    /// <summary>The time that was asked for, or longer when nobody reads the text in it.</summary>
    public static float Of(string text, float least) => Math.Max(least, Noticing + text.Length * Letter);
}

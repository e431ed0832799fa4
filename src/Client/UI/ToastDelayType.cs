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

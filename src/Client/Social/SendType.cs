namespace Vorna;

/// <summary>What has become of an own message.</summary>
public enum SendType
{
    SUCC = 0,
    FAIL = 1,
    SENDING = 2,
}

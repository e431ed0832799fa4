namespace Vorna;

/// <summary>How a player logs in.</summary>
public enum LoginType
{
    GUEST = 0,
    MOBILE = 1,
    FACEBOOK = 2,
    TWITTER = 3,
    NULL = 4,
    APPLE = 5,
    HUAWEI = 6,
}

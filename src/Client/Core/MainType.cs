namespace Vorna;

/// <summary>The tabs of the hall.</summary>
public enum MainType
{
    NONE = -1,
    SHOP = 0,
    EVENTS = 1,
    BATTLE = 2,
    CHAT = 3,
    SOCIAL = 4,
    Max = 5,
}

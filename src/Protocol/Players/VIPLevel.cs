namespace Vorna;

public enum VIPLevel
{
    ExpireTimeSpan = -2,
    OTHER = -1,
    None = 0,
    VIP1 = 1,
    VIP2 = 2,
    VIP3 = 3,
    VIP4 = 4,
    VIP5 = 5,
    VIP6 = 6,
    VIP7 = 7,
    VIP8 = 8,
    VIP9 = 9,
    VIP10 = 10,
}

public enum VIPCompareType
{
    Equal = 0,
    Greater = 1,
    GreaterOrEqual = 2,
    Less = 3,
    LessOrEqual = 4,
}

public static class VIPLevels
{
    /// <summary>The VIP level to show for a player.</summary>
    /// <param name="received">The level that the server sent with the player.</param>
    public static VIPLevel Shown(int idx, int received)
    {
        if (MessageHost.ShownVipLevel() is { } level)
            return level;
        return idx == MessageHost.OwnId() ? MessageHost.OwnVipLevel() : (VIPLevel)Math.Max(received, 0);
    }

    public static bool Compare(this VIPLevel level, VIPLevel checkVipLevel, VIPCompareType type) => type switch
    {
        VIPCompareType.Equal => level == checkVipLevel,
        VIPCompareType.Greater => level > checkVipLevel,
        VIPCompareType.GreaterOrEqual => level >= checkVipLevel,
        VIPCompareType.Less => level < checkVipLevel,
        VIPCompareType.LessOrEqual => level <= checkVipLevel,
        _ => false,
    };
}

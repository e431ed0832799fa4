namespace Vorna;

/// <summary>What the window tells that the player has got.</summary>
/// <param name="Call">Which feature gave it. Some have words of their own.</param>
/// <param name="What">The feature's own record.</param>
/// <param name="IsFirstPurchase">Whether it came with the first purchase.</param>
/// <param name="Collected">Runs when he has collected it.</param>
public sealed record UIGetData(string Call, object? What, bool IsFirstPurchase = false, Action? Collected = null)
{
    /// <summary>The key of a tip, for the few calls that have one.</summary>
    public string Tip { get; init; } = "";

    /// <summary>What he has got it for, where nothing else on the screen says so.</summary>
    public string For { get; init; } = "";

    /// <summary>What happens to the window then.</summary>
    public UIGetType After { get; init; } = UIGetType.Destroy;
}

/// <summary>Sums that are given without a list of rewards.</summary>
public sealed record UIGetParas(long diamond, long gold, long exp = 0, int ExperienceCapsule = 0)
{
    /// <summary>What else was bought, which has words of its own.</summary>
    public BuySlotType buySlotType { get; init; }
}

public enum BuySlotType
{
    None = 0,
    FOR7 = 7,
    VIP2 = 21,
    VIP3 = 22,
    FOR30 = 30,
    Passactivitie = 998,
    Subscribe = 999,
}

/// <summary>What the button of the window does after it has called back.</summary>
public enum UIGetType
{
    CLOSE = 0,
    NEVERCLOSE = 1,
    Destroy = 2,
}

/// <summary>One of the things in a pack for bingo.</summary>
public sealed record GiftPackReward(int rewardType, int rewardKey, int propType, int rewardValue);

/// <summary>A picture with a line of text.</summary>
public sealed record SampleGet(string imgUrl, string context, string closeButtonName);

using Vorna;

namespace TravelFunGame;

/// <summary>One entry of a pack: rewards, or a box that holds them.</summary>
public sealed class GiftPackRewardConfig
{
    public bool showBox;
    public string? boxImgUrl;
    public List<RewardConfig>? rewards;
}

/// <summary>The pictures of a pack in one language.</summary>
public sealed class GiftMultiImageUrl : MultiLangConfig
{
    public string? titleImageUrl;
    public string? bottomImageUrl;
    public string? entranceImageUrl;
}

/// <summary>When a pack opens by itself.</summary>
public sealed class GiftPackPopConfig
{
    public bool loginPop;

    /// <summary>0: on a limited number of days, 1: every day.</summary>
    public int frequency;

    public int popDays;
    public int popCount;

    /// <summary>It opens when the energy runs out.</summary>
    public bool powerLowerPop;
}

/// <summary>From when on packs are offered, and how many at once.</summary>
public sealed class DisplayConfig
{
    public int PopCount;
    public int RegDays;
    public int CarLevel;
    public int MapProcess;
}

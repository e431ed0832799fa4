using Vorna.Engine;

namespace Vorna;

/// <summary>The order of what pops up in the hall; the lowest comes first.</summary>
public enum PopIndex
{
    LoginInOther = 0,
    ReturnGame = 1,
    BingoGuide = 2,
    GloabReward = 3,
    LeaguaUp = 4,
    LeaguaReward = 5,
    InviteNewPlayer = 6,
    RoyalLevelNotice = 7,
    JoyReward = 8,
    LvUp = 9,
    SigIn = 10,
    TaskGuide = 11,
    FbBind = 12,
    UndoCardPurchase = 13,
    NewplayerPack = 14,
    FreeGold = 15,
    EventPass = 16,
    H5Act = 17,
    DiscountGift = 18,
    ActivityRankReward = 19,
    RewardForPayFirst = 20,
    RelationLvUpgrade = 21,
    RelationLvDowngrade = 22,
    PullNewPlayers = 23,
    HallLinkPack = 24,
    PopLastEvent = 99,
}

/// <summary>A pop-up that waits for its turn. Whether it may still show is asked right before.</summary>
public sealed class UIPopSession(UIOpening opening, PopIndex poptype, Action? act, Func<bool>? canShow)
{
    public UIOpening Opening { get; } = opening;

    public UIData uiData => Opening.Data;

    public object? arg => Opening.Arg;

    /// <summary>Runs when it is shown, and only then.</summary>
    public Action? callback { get; } = act;

    public PopIndex index { get; } = poptype;

    /// <summary>When it was asked for, by the clock of the frames.</summary>
    public double Since { get; } = Clock.Time;

    public Func<bool>? canShow { get; } = canShow;
}

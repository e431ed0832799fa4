namespace Vorna;

/// <summary>A raid of the player that is under way.</summary>
public enum TravelPvpState
{
    None = 0,
    WaitingBoom = 1,
    WaitingSteal = 2,
}

/// <summary>What holds the reels.</summary>
public enum AutoToSlotDisableEnum
{
    StepReward = 0,
    TravelActivity = 1,
}

/// <summary>Whether one walks or drives.</summary>
public enum CarShape
{
    Shoe = 0,
    Car = 1,
}

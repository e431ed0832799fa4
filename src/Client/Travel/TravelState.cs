namespace Vorna;

/// <summary>Where the journey stands.</summary>
public enum TravelState
{
    None = 0,
    Traveling = 1,

    /// <summary>The car drives into the stop.</summary>
    Arriving = 2,

    /// <summary>It stands there until the player checks in.</summary>
    WaitingClock = 3,
}

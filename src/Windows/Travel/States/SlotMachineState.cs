namespace VornaTravel;

/// <summary>What the reels of the journey do.</summary>
public enum SlotMachineState
{
    None = 0,
    Idle = 1,
    Request = 2,
    Error = 3,
    Stop = 4,
    Disable = 5,

    /// <summary>They wait while the player raids somebody.</summary>
    DisplayTop = 6,
}

/// <summary>Whether the reels turn by themselves.</summary>
public enum SlotAutoMachineState
{
    None = 0,
    Closed = 1,
    Auto = 2,
    AutoDisable = 3,
    AutoPause = 4,
    NextClose = 5,
}

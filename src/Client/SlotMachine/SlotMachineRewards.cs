namespace SlotMachine;

/// <summary>What extra spins are like.</summary>
public enum SlotMiniGameEnum
{
    FreeSlot = 0,
    FreezeRate = 1,
}

/// <summary>What somebody has won beside an ordinary win.</summary>
public enum SlotMachineRewardEnum
{
    Pool = 0,
    FreeSlot = 1,
    FreezeRate = 2,
}

/// <param name="Num">How many spins begin.</param>
/// <param name="CloseAction">Runs once, however the box closes.</param>
public sealed record SlotMachineFreeSlotStartParam(SlotMiniGameEnum MiniGameType, int Num, Action? CloseAction);

/// <param name="FreeNum">The spins that have brought it.</param>
/// <param name="CloseAction">Runs once, however the box closes.</param>
public sealed record SlotMachineOtherRewardParam(SlotMachineRewardEnum RewardKind, long RewardNum, int FreeNum, Action? CloseAction);

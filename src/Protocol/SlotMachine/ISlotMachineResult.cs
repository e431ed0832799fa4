namespace SlotMachine;

/// <summary>What a spin won.</summary>
public interface ISlotMachineResult
{
    SlotMachineBaseRewardParam? GetBaseRewardParam();
    long GetPoolRewardNum();
}

/// <summary>What the pop-up of an ordinary win shows.</summary>
public sealed class SlotMachineBaseRewardParam
{
    public int Multi;
    public long RewardNum;
    public Action? CloseAction;
}

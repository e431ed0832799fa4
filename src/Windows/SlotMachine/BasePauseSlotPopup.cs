using Vorna;

namespace SlotMachine;

/// <summary>A box that holds the reels while it is open.</summary>
public abstract class BasePauseSlotPopup : PopupUIBase
{
    bool pauses;

    protected override void UpdateInfo()
    {
        base.UpdateInfo();
        if (!pauses)
            SlotMachineLogic.Inst.LogicData.SlotPopupStart();
        pauses = true;
    }

    protected override void BeforeClose()
    {
        base.BeforeClose();
        if (pauses)
            SlotMachineLogic.Inst.LogicData.SlotPopupFinish();
        pauses = false;
    }
}

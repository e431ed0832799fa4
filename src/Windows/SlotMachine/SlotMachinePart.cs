using System.Globalization;
using Vorna;

namespace SlotMachine;

/// <summary>A part of the slot machine's window, which shows one thing by itself.</summary>
public abstract class SlotMachinePart : BaseBehaviour
{
    protected SlotMachineController Controller => GetComponentInParent<UISlotMachine>()!.Controller;

    protected static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    public static string Number(long number) => number.ToString("N0", CultureInfo.InvariantCulture);
}

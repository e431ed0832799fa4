using Vorna.Engine;

namespace SlotMachine;

/// <summary>What each spin costs, and the buttons that change it.</summary>
public sealed class SlotMachineStake : SlotMachinePart
{
    [Bind] readonly Text txtBet = null!;
    [Bind] readonly Button btnBetAdd = null!;
    [Bind] readonly Button btnBetDec = null!;

    protected override void OnCreated()
    {
        Bind(btnBetAdd, () => Controller.SwitchBet(true));
        Bind(btnBetDec, () => Controller.SwitchBet(false));
    }

    public void SyncBet()
    {
        txtBet.Content = Number(Data.CurrentBet);
        // With its coin, which would stand alone before.
        txtBet.Node.Parent!.SetActive(true);
    }

    public void SlotBetBtnEnable(bool flag) => btnBetAdd.Interactable = btnBetDec.Interactable = flag;
}

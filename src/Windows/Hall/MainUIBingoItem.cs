using Vorna.Engine;

namespace Vorna;

/// <summary>The page with the mini games.</summary>
public sealed class MainUIBingoItem : Component
{
    [Bind] readonly Button m_bingo = null!;
    [Bind] readonly Button m_synthesisFruits = null!;
    [Bind] readonly Button m_blockEliminate = null!;
    [Bind] readonly Button m_slotMachine = null!;
    [Bind] readonly Button m_pokerParty = null!;

    protected override void OnCreated()
    {
        Lead(m_bingo, UIDataMgr.UIBingoMatching);
        Lead(m_synthesisFruits, UIDataMgr.UISyntheticFruits);
        Lead(m_blockEliminate, UIDataMgr.UIBlockElimination);
        Lead(m_slotMachine, UIDataMgr.UISlotMachine);
        Lead(m_pokerParty, UIDataMgr.UIGambling);
    }

    static void Lead(Button button, UIData window) => button.onClick.Add(() => UIManager.Inst.OpenOrTell(window));
}

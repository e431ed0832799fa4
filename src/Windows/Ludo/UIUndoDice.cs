using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>How throwing again works, how often it still does, and the switch for it.</summary>
public sealed class UIUndoDice : BaseBehaviour
{
    [Bind] readonly Button close = null!;
    [Bind] readonly Text m_title = null!;
    [Bind] readonly Text m_tip = null!;
    [Bind] readonly Text m_remain = null!;
    [Bind] readonly Text m_total = null!;
    [Bind] readonly Text m_togTxt = null!;
    [Bind] readonly Toggle m_undoToggle = null!;

    /// <summary>The title tells of an event, and stays.</summary>
    [Bind] readonly bool UnlimitUndoType;

    static LDGameManager Game => LDGameManager.Inst;

    protected override void OnCreated()
    {
        close.onClick.Add(() => WindowMotion.Show(Node, false));
        m_undoToggle.onChanged.Add(OnSwitched);
    }

    protected override void OnEnabled()
    {
        Hear(EventEnum.UndoInfoUpdate, ShowState);
        ShowState();
    }

    void ShowState()
    {
        m_undoToggle.SetWithoutEvent(Game.IsUndoOn);
        UpdateView(Game.IsUndoOn);
    }

    void OnSwitched(bool isOn)
    {
        GameNet.Inst.SendUndoOff(isOn);
        UpdateView(isOn);
    }

    void UpdateView(bool isOn)
    {
        if (!UnlimitUndoType)
            m_title.Key = isOn ? "undo_on_title" : "undo_off_title";
        m_tip.Key = isOn ? "undo_on_tip" : "undo_off_tip";
        m_togTxt.Key = isOn ? "undo_on" : "undo_off";
        m_total.Content = Number(Game.UndoInfo.undoTotalRemain);
        m_remain.Content = Number(Game.UndoInfo.undoTurnRemain);
    }

    static string Number(int count) => Math.Max(0, count).ToString(CultureInfo.InvariantCulture);
}

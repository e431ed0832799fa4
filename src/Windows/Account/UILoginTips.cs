using Vorna.Engine;

namespace Vorna;

/// <summary>Somebody signs in on a device that has a guest account: link that one, or begin afresh.</summary>
public sealed class UILoginTips : PopupUIBase, IOpensWith<IReadOnlyList<Action?>>
{
    [Bind("Btns/Confrim")] readonly Button confirm = null!;
    [Bind("Btns/Cancel")] readonly Button cancel = null!;

    Action? m_bindAct, m_resigerAct;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (m_bindAct, m_resigerAct) = (null, null);
        Bind(confirm, OnBind);
        Bind(cancel, OnRegister);
    }

    protected override void RemoveEvents()
    {
        UnBind(confirm, OnBind);
        UnBind(cancel, OnRegister);
    }

    public void Display(IReadOnlyList<Action?> actions)
    {
        m_bindAct = actions.ElementAtOrDefault(0);
        m_resigerAct = actions.ElementAtOrDefault(1);
    }

    void OnBind() => Choose(ref m_bindAct);

    void OnRegister() => Choose(ref m_resigerAct);

    void Choose(ref Action? choice)
    {
        if (choice is not { } chosen)
            return;
        choice = null;
        chosen();
        CloseUIForm();
    }

    protected override void BeforeClose() => UIManager.Inst.HideBigLoading();
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Where the account is deleted: in the game, or on the web page for it.</summary>
public sealed class UIDeletAccPanel : PopupUIBase
{
    [Bind] readonly Button Official = null!;
    [Bind] readonly Button InApp = null!;

    object? pinCode;

    protected override void InitComponent()
    {
        Bind(Official, () => GoOn(UIDataMgr.UIDeletAccPanelByOfficial, pinCode));
        Bind(InApp, () => GoOn(UIDataMgr.UIDeletAccountAgree));
    }

    /// <param name="arg">The number for the web page, when there is one already.</param>
    public override void Display(object? arg)
    {
        pinCode = arg;
        base.Display(arg);
    }

    void GoOn(UIData next, object? arg = null)
    {
        CloseUIForm();
        UIManager.Inst.ShowUIForms(next, arg);
    }
}

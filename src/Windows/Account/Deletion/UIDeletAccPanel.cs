using Vorna.Engine;

namespace Vorna;

/// <summary>Where the account is deleted: in the game, or on the web page for it.</summary>
public sealed class UIDeletAccPanel : PopupUIBase, IOpensWith<string?>
{
    [Bind] readonly Button Official = null!;
    [Bind] readonly Button InApp = null!;

    string? pinCode;

    protected override void InitComponent()
    {
        Bind(Official, () => GoOn(UIDataMgr.UIDeletAccPanelByOfficial.With(pinCode)));
        Bind(InApp, () => GoOn(UIDataMgr.UIDeletAccountAgree));
    }

    /// <param name="arg">The number for the web page, when there is one already.</param>
    public void Display(string? arg) => pinCode = arg;

    void GoOn(UIOpening next)
    {
        CloseUIForm();
        UIManager.Inst.ShowUIForms(next);
    }
}

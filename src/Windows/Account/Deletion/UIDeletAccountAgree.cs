using Vorna.Engine;

namespace Vorna;

/// <summary>What a deletion means. It can be agreed to when there was time to read it.</summary>
public sealed class UIDeletAccountAgree : PopupUIBase
{
    const int SecondsToRead = 10;

    [Bind] readonly ScrollView page = null!;
    [Bind] readonly Button Confirm = null!;
    [Bind("Confirm")] readonly SlowButton wait = null!;

    protected override void InitComponent() => Bind(Confirm, () =>
    {
        CloseUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccreson);
    });

    protected override void UpdateInfo()
    {
        page.VerticalPosition = 1;
        wait.Wait(SecondsToRead, "have_read_it");
    }
}

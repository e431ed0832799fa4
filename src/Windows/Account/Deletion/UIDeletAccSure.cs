using Vorna.Engine;

namespace Vorna;

/// <summary>Does he really want to leave?</summary>
public sealed class UIDeletAccSure : DeletionWindow
{
    [Bind] readonly Text tips = null!;
    [Bind] readonly Button Continue = null!;

    protected override void InitComponent()
    {
        base.InitComponent();
        Lead(Continue, UIDataMgr.UIDeletAccLastSure);
    }

    protected override void UpdateInfo() => tips.Content = Say("deletacc14", RedName);
}

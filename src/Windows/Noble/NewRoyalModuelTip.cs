using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>That there are royal levels. It goes when somebody has been in the shop, or has had it before him for a while.</summary>
public sealed class NewRoyalModuelTip : NewModuelTip
{
    [Bind("node")] readonly Button btnNode = null!;

    protected override float Time => 60;

    protected override void OnCreated() => btnNode.onClick.Add(() =>
    {
        AutoHide();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
    });
}

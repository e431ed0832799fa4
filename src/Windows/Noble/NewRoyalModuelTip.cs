using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>That there are royal levels. It stays until somebody has looked at them.</summary>
public sealed class NewRoyalModuelTip : NewModuelTip
{
    [Bind("node")] readonly Button btnNode = null!;

    protected override void OnCreated() => btnNode.onClick.Add(() =>
    {
        NewModuelLogic.Inst.RequestRemindNewModuel(moduleType);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
    });

    protected override void IsActive() => node.SetActive(IsDue);
}

using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>That there are royal levels. It goes when somebody has been in the shop, or has had it before him for a while.</summary>
public sealed class NewRoyalModuelTip : NewModuelTip
{
    [Bind("node")] readonly Button btnNode = null!;

    static HintTime Seen => NewModuelLogic.Inst.LogicData.RoyalHint.New();

    /// <summary>A minute in all, however often he goes elsewhere meanwhile.</summary>
    protected override float Time => Math.Max(0, 60 - Seen.Seconds);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(EventEnum.TIMEPASS, () => Seen.Seconds += WindowMotion.IsShown(node) ? 1 : 0);
    }

    protected override void OnCreated() => btnNode.onClick.Add(() =>
    {
        AutoHide();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
    });
}

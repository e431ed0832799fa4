using PelmarStore;

namespace Vorna;

/// <summary>Hosting is for VIPs, and for whoever has a guest ticket.</summary>
static class HostedRight
{
    /// <summary>False when he may not. Then he reads why, before the shop opens.</summary>
    public static bool Check()
    {
        var has = PlayerData.Inst.MayHost;
        if (!has)
            UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Confirm, "hosting_for_vip", () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip2)), null, "hosted_see_vip", "not_now", "gotit");
        return has;
    }
}

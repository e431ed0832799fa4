using PelmarStore;

namespace Vorna;

/// <summary>Who may host: VIPs from level 2, and whoever has a guest ticket.</summary>
static class HostedRight
{
    public static bool Has => PlayerData.Inst.CheckVip(VIPLevel.VIP2, VIPCompareType.GreaterOrEqual) || !PlayerData.Inst.GetViproomCouponIsExpired();

    /// <summary>False when he may not. Then he reads why, before the shop opens.</summary>
    public static bool Check()
    {
        if (!Has)
            UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Confirm, "hosting_for_vip", () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip2)), null, "hosted_see_vip", "not_now", "gotit");
        return Has;
    }
}

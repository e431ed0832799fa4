using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace PelmarStore;

/// <summary>The page of what people buy for themselves: VIP by the month, and the royal levels that purchases lead to.</summary>
public sealed class NodePrivilege : StoreNodeBase
{
    [Bind] readonly Toggle tabVip = null!;
    [Bind] readonly Toggle tabRoyal = null!;
    [Bind] readonly UIVIPNew nodeVip = null!;
    [Bind] readonly NodeRoyal nodeRoyal = null!;

    PrivilegeTab currentTab = PrivilegeTab.VIP;

    protected override void OnCreated()
    {
        Bind(tabVip, on => OnTab(on, PrivilegeTab.VIP));
        Bind(tabRoyal, on => OnTab(on, PrivilegeTab.Royal));
    }

    /// <param name="type">The tab, and the level to begin with.</param>
    public override void Display(object type)
    {
        var (tab, level) = type is ValueTuple<PrivilegeTab, object> asked ? asked : (PrivilegeTab.None, VipType.None);
        if (tab != PrivilegeTab.None)
            currentTab = tab;
        tabVip.SetWithoutEvent(currentTab == PrivilegeTab.VIP);
        tabRoyal.SetWithoutEvent(currentTab == PrivilegeTab.Royal);
        Show(Convert.ToInt32(level, CultureInfo.InvariantCulture));
    }

    void OnTab(bool on, PrivilegeTab tab)
    {
        if (!on || tab == currentTab)
            return;
        currentTab = tab;
        Show(0);
    }

    void Show(int level)
    {
        nodeVip.Node.SetActive(currentTab == PrivilegeTab.VIP);
        nodeRoyal.Node.SetActive(currentTab == PrivilegeTab.Royal);
        if (currentTab == PrivilegeTab.VIP)
            nodeVip.Display((VipType)Math.Max(0, level));
        else
            nodeRoyal.Display(level);
    }
}

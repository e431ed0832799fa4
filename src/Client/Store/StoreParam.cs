namespace PelmarStore;

public enum StoreTabLevel1
{
    Auto = -1,
    Pack = 0,
    Currency = 1,
    Privilege = 2,
}

public enum DiscountTab
{
    Event = 0,
    Basic = 1,
    Card = 2,
}

public enum PrivilegeTab
{
    None = -1,
    VIP = 0,
    Royal = 1,
}

public enum VipType
{
    None = 0,
    Vip1 = 1,
    Vip2 = 2,
    Vip3 = 3,
    Other = 4,
}

/// <summary>Where the store opens. A tab of −1 keeps the one that the page shows.</summary>
public sealed class StoreParam
{
    public StoreTabLevel1 Tab1 = StoreTabLevel1.Currency;
    public object Tab2 = -1;
    public object Tab3 = -1;
    public Action? CloseAction;

    public StoreParam() : this(Vorna.MoneyType.DIAMOND)
    {
    }

    public StoreParam(Vorna.MoneyType tab2) => Tab2 = tab2;

    public StoreParam(PrivilegeTab tab2) => (Tab1, Tab2, Tab3) = (StoreTabLevel1.Privilege, tab2, VipType.None);

    public StoreParam(VipType vipType) => (Tab1, Tab2, Tab3) = (StoreTabLevel1.Privilege, PrivilegeTab.VIP, vipType);

    public StoreParam(DiscountTab tab2) => (Tab1, Tab2) = (StoreTabLevel1.Pack, tab2);

    public StoreParam(PrivilegeTab tab2, int level) => (Tab1, Tab2, Tab3) = (StoreTabLevel1.Privilege, tab2, level);
}

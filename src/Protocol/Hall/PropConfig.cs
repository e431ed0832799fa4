namespace GameHall;

public partial class PropConfig : IComparable<PropConfig>
{
    public GameGiftCostType CostType =>
        diamondPrice >= 1 ? GameGiftCostType.Diamond
        : currencyPrice >= 1 ? GameGiftCostType.Gold
        : GameGiftCostType.OnlyBalance;

    public int price => CostType == GameGiftCostType.Diamond ? diamondPrice : currencyPrice;

    /// <summary>The highest number comes first.</summary>
    public int CompareTo(PropConfig? obj) => (obj?.Sort ?? 0).CompareTo(Sort);
}

public partial class Goods
{
    /// <summary>The number under which the store of the platform sells the goods.</summary>
    public string? GetProductID() => OperatingSystem.IsAndroid() ? androidId : iosId;
}

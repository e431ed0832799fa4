using Vorna.Engine;

namespace Vorna;

/// <summary>Coins and diamonds that a box shows, and that have not flown to the balance yet: it counts them when they arrive.</summary>
sealed class MoneyOnItsWay
{
    static readonly AppStatic<MoneyOnItsWay> current = new(static () => new MoneyOnItsWay());

    public static MoneyOnItsWay Inst => current.Value;

    readonly HashSet<GetObjectItem> items = [];

    /// <summary>When some have last set out.</summary>
    public double Departure { get; set; } = double.NegativeInfinity;

    public EventManager.CustomAction<GetObjectItem> Arrived { get; } = new();

    public bool Has(LocalAssetType type) => items.Any(item => item.assetType == type);

    public void Begin(IEnumerable<GetObjectItem> got) => items.UnionWith(got.Where(IsMoney));

    public void End(GetObjectItem item)
    {
        if (items.Remove(item))
            Arrived.Invoke(item);
    }

    public static bool IsMoney(GetObjectItem item) => item.assetType is LocalAssetType.Coin or LocalAssetType.Diamond;
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Coins and diamonds that a box shows or will show, and that have not flown to the balance yet: it counts them when they arrive.</summary>
sealed class MoneyOnItsWay
{
    static readonly AppStatic<MoneyOnItsWay> current = new(static () => new MoneyOnItsWay());

    public static MoneyOnItsWay Inst => current.Value;

    readonly HashSet<GetObjectItem> items = [];

    /// <summary>When some have last set out.</summary>
    public double Departure { get; set; } = double.NegativeInfinity;

    public EventManager.CustomAction Changed { get; } = new();

    public long Sum(LocalAssetType type) => items.Where(item => item.assetType == type).Sum(static item => item.num);

    public void Begin(IEnumerable<GetObjectItem> got) => items.UnionWith(got.Where(IsMoney));

    public void End(GetObjectItem item)
    {
        if (items.Remove(item))
            Changed.Invoke();
    }

    public static bool IsMoney(GetObjectItem item) => item.assetType is LocalAssetType.Coin or LocalAssetType.Diamond;
}

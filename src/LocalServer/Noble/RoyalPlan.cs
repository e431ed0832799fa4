using GameHall;

namespace Vorna.LocalServer;

/// <summary>What assets/Store/royal.json says of royal levels and their coins.</summary>
[Service]
public sealed class RoyalPlan(ServerOptions options)
{
    readonly Lazy<Plan> plan = new(() => DataFile.Read<Plan>(options, "Store/royal.json") ?? new Plan());

    sealed record Plan
    {
        public Words NewMonth { get; init; } = [];
        public Words Coins { get; init; } = [];
        public Words Diamonds { get; init; } = [];
        public Words Ask { get; init; } = [];
        public IReadOnlyList<RoyalOffer> Exchange { get; init; } = [];
    }

    public IReadOnlyList<RoyalOffer> Offers => plan.Value.Exchange;

    public Words NewMonth => plan.Value.NewMonth;

    /// <summary>What somebody is asked before his coins go; with a place for the price.</summary>
    public Words Ask => plan.Value.Ask;

    public Words NameOf(Product product) => product.Type switch
    {
        GoodsType.Coin => plan.Value.Coins,
        GoodsType.Jewel => plan.Value.Diamonds,
        _ => product.Name,
    };
}

/// <summary>Something for royal coins.</summary>
/// <param name="Limit">How often in a month; 0 for as often as one likes.</param>
/// <param name="Level">The royal level that it takes.</param>
public sealed record RoyalOffer(int Id, Gift Gift, int Price, int Limit = 0, int Level = 0, Season? Season = null, GoodsTagType Tag = 0);

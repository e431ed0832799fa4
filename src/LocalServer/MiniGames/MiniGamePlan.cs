using MiniGame;

namespace Vorna.LocalServer.MiniGames;

/// <summary>What assets/MiniGames says: prices, and the prizes of a week.</summary>
[Service]
public sealed class MiniGamePlan(ServerOptions options)
{
    /// <summary>The two puzzle games, as their messages number them.</summary>
    public const int Blocks = 1, Fruits = 2;

    readonly Lazy<Numbers> numbers = new(() => DataFile.Read<Numbers>(options, "MiniGames/plan.json") ?? new());

    /// <param name="To">The last place that gets it.</param>
    sealed record Prize(int To, IReadOnlyList<Gift> Gifts);

    sealed record Numbers
    {
        public int Shares { get; init; } = 3;
        public int Revive { get; init; } = 20;
        public int FreeHelpers { get; init; } = 1;
        public IReadOnlyDictionary<ItemType, int[]> Helpers { get; init; } = new Dictionary<ItemType, int[]>();
        public IReadOnlyList<Prize> Prizes { get; init; } = [];
    }

    /// <summary>How often a day telling a friend lets somebody go on.</summary>
    public int Shares => numbers.Value.Shares;

    /// <summary>Diamonds for going on.</summary>
    public int Revive => numbers.Value.Revive;

    /// <summary>How many of each helper are free on a day.</summary>
    public int FreeHelpers => numbers.Value.FreeHelpers;

    public IEnumerable<ItemType> Helpers => numbers.Value.Helpers.Keys;

    /// <summary>Diamonds for the first, the second and each further one of a game.</summary>
    public IReadOnlyList<int> PricesOf(ItemType helper) => numbers.Value.Helpers.GetValueOrDefault(helper, []);

    public IReadOnlyList<Gift> PrizeOf(int place) => numbers.Value.Prizes.FirstOrDefault(prize => place <= prize.To)?.Gifts ?? [];

    [PageFacts("colorBlockRule.html")]
    static object BlockFacts() => new { line = ScoreCheck.LeastForLine, pause = ScoreCheck.LongestPause };

    [PageFacts("fruitMergeRule.html")]
    object FruitFacts() => new { free = FreeHelpers, seconds = ScoreCheck.SecondsOverLine };
}

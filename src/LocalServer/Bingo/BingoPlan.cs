using VornaSwagger;

namespace Vorna.LocalServer.Bingo;

/// <summary>What assets/Bingo says: the numbers of the game, and how players come by helpers.</summary>
[Service]
public sealed class BingoPlan(ServerOptions options)
{
    const int OrdinaryRooms = 1;

    readonly Lazy<BingoRules> rules = new(() => DataFile.Read<BingoRules>(options, "Bingo/bingo.json") ?? new());
    readonly Lazy<HelperPlan> helpers = new(() => DataFile.Read<HelperPlan>(options, "Bingo/helpers.json") ?? new());

    public BingoRules Rules => rules.Value;

    public HelperPlan Helpers => helpers.Value;

    /// <summary>What each place wins in a full room, in per cent of the stake for one card.</summary>
    [Get(VornaSwaggerProtocal.GetBingoGameRewardConfig, BeforeLogin = true)]
    public List<BingoGameRewardModel> TellPrizes()
    {
        var prizes = Rules.PrizesOf(100L * Rules.Players * Rules.ComputerCards);
        return [new() { gameMode = OrdinaryRooms, degreeModels = [.. Rules.Stakes.Select((_, place) => new BingoGameDegreeModel
        {
            degree = place + 1,
            goldModels = [.. prizes.Select(static (prize, rank) => new GoldRewardModel { rankNo = rank + 1, oddsNum = (int)prize })],
        })] }];
    }

    [PageFacts("bingoRule.html")]
    [PageFacts("rewardLevelRule.html")]
    object Facts() => new
    {
        every = Rules.Every,
        penalty = Rules.Penalty,
        charge = Rules.Charge,
        places = Rules.Places.Count,
        back = Rules.Back,
        level2 = Rules.Stakes[1].Level,
        level3 = Rules.Stakes[2].Level,
        level4 = Rules.Stakes[3].Level,
        stake1 = Rules.Stakes[0].Pay,
        stake4 = Rules.Stakes[3].Pay,
    };
}

/// <summary>How players come by helpers, as assets/Bingo/helpers.json explains it.</summary>
public sealed record HelperPlan
{
    public IReadOnlyList<Helper> Helpers { get; init; } = [];
    public IReadOnlyList<Gift> First { get; init; } = [];
    public IReadOnlyList<Shake> Tree { get; init; } = [];
    public IReadOnlyList<Pack> Packs { get; init; } = [];

    public sealed record Helper(int Id, IReadOnlyDictionary<string, string> Name, IReadOnlyDictionary<string, string> Tip);

    public sealed record Shake(IReadOnlyList<Chance> Chances, int Coins = 0, int Diamonds = 0)
    {
        public Amount Price => Coins > 0 ? Amount.Coins(Coins) : Amount.Diamonds(Diamonds);
    }

    /// <param name="Limit">So often a day; 0 as often as one likes.</param>
    /// <param name="Product">What it is called in the shop, when it costs money.</param>
    public sealed record Pack(
        int Id, string Picture, IReadOnlyDictionary<string, string> Name, IReadOnlyList<Gift> Gifts, int Limit = 0, bool IsForFilm = false, int Coins = 0, int Diamonds = 0, int Product = 0);
}

namespace Vorna.LocalServer;

/// <summary>The shop's packs, cards and events, from assets/Store/offers.json.</summary>
[Service]
public sealed class Offers(ServerOptions options)
{
    readonly Lazy<Plan> plan = new(() => DataFile.Read<Plan>(options, "Store/offers.json") ?? new Plan());

    sealed record Plan
    {
        public IReadOnlyList<PackPlan> Packs { get; init; } = [];
        public WeekCardPlan? WeekCard { get; init; }
        public UndoCardPlan? UndoCard { get; init; }
        public IReadOnlyList<WelcomePlan> Welcome { get; init; } = [];
        public IReadOnlyList<ChainPlan> Chains { get; init; } = [];
        public PiggyPlan? Piggy { get; init; }
        public DrawPlan? LuckyDraw { get; init; }
        public IReadOnlyList<DiscountPlan> Discounts { get; init; } = [];
        public FilmPlan? Films { get; init; }
    }

    public IReadOnlyList<PackPlan> Packs => plan.Value.Packs;

    public WeekCardPlan? WeekCard => plan.Value.WeekCard;

    public UndoCardPlan? UndoCard => plan.Value.UndoCard;

    public IReadOnlyList<WelcomePlan> Welcome => plan.Value.Welcome;

    public IReadOnlyList<ChainPlan> Chains => plan.Value.Chains;

    public PiggyPlan? Piggy => plan.Value.Piggy;

    public DrawPlan? LuckyDraw => plan.Value.LuckyDraw;

    public IReadOnlyList<DiscountPlan> Discounts => plan.Value.Discounts;

    public FilmPlan Films => plan.Value.Films ?? new([], 0, 0, 0, 0, []);
}

/// <summary>Something that a draw can bring.</summary>
/// <param name="Weight">How often it comes, compared with the others.</param>
public sealed record Chance(int Weight, IReadOnlyList<Gift> Gifts)
{
    public static Chance Draw(IReadOnlyList<Chance> chances, Random random)
    {
        var point = random.Next(chances.Sum(chance => chance.Weight));
        return chances.First(chance => (point -= chance.Weight) < 0);
    }
}

/// <summary>A pack on the shelf: for money, for diamonds, or a free draw.</summary>
public sealed record PackPlan
{
    public int Id { get; init; }
    public Season Season { get; init; } = new();
    public int Limit { get; init; } = 1;

    /// <summary>What it costs; without a product and diamonds it is free.</summary>
    public int Product { get; init; }

    public int Diamonds { get; init; }
    public Words Name { get; init; } = [];
    public IReadOnlyList<Gift> Gifts { get; init; } = [];

    /// <summary>What a draw says of itself, and what it can bring.</summary>
    public Words About { get; init; } = [];

    public IReadOnlyList<Chance> Chances { get; init; } = [];
}

/// <summary>Gifts on each of so many days.</summary>
public sealed record WeekCardPlan(int Product, int Days, IReadOnlyList<Gift> Gifts);

/// <param name="Undos">How many moves can be taken back with it.</param>
/// <param name="Limit">How many somebody can buy in a month.</param>
public sealed record UndoCardPlan(int Product, int Undos, int Days, int Limit, int Value);

/// <summary>For newcomers: one thing at once, and gifts on the days that follow.</summary>
/// <param name="Days">Until so many days after his first one somebody can buy it.</param>
/// <param name="PopUps">How often it shows itself on a day.</param>
public sealed record WelcomePlan(int Id, int Product, int Days, int PopUps, Gift Top, IReadOnlyList<IReadOnlyList<Gift>> Gifts);

/// <summary>Packs of which each opens the next.</summary>
/// <param name="IsOnTheRoad">It is shown on the journey, not in the hall.</param>
public sealed record ChainPlan(int Id, Season Season, IReadOnlyList<LinkPlan> Links, bool IsOnTheRoad = false);

/// <param name="Product">0 for a free one.</param>
/// <param name="Box">What lies in a chest of which only the outside is seen.</param>
public sealed record LinkPlan(int Product, IReadOnlyList<Gift> Gifts, IReadOnlyList<Gift>? Box)
{
    public IEnumerable<Gift> All => [.. Gifts, .. Box ?? []];
}

/// <param name="Limit">Coins of a full one.</param>
/// <param name="Share">Per cent of the stake that each game adds.</param>
/// <param name="Least">What a game adds at least.</param>
public sealed record PiggyPlan(int Product, int Limit, int Share, int Least);

/// <param name="Limit">How often it can be bought on a day.</param>
/// <param name="Draws">What each purchase brings.</param>
public sealed record DrawPlan(int Id, Season Season, int Product, int Limit, int Draws, IReadOnlyList<Chance> Chances);

/// <summary>One pack for less, which shows itself now and then.</summary>
public sealed record DiscountPlan(int Id, Season Season, int Product, int Limit, int PopUps, IReadOnlyList<Gift> Gifts);

/// <summary>What films bring on a day.</summary>
/// <param name="Ladder">The rewards of the page of films, one after the other.</param>
/// <param name="Coins">Offered after a game to whoever has fewer than <paramref name="PoorBelow"/>, so many times.</param>
/// <param name="Undos">How many films bring an undo.</param>
/// <param name="Parts">Beside the chests each film brings one of these.</param>
public sealed record FilmPlan(IReadOnlyList<IReadOnlyList<Gift>> Ladder, int Coins, int PoorBelow, int Times, int Undos, IReadOnlyList<Gift> Parts);

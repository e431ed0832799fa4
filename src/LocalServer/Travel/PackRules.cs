using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>What is sold on the road, as assets/Travel/packs.json explains it.</summary>
public sealed record PackRules
{
    public DisplayConfig Display { get; init; } = new();
    public IReadOnlyList<Good> Shop { get; init; } = [];
    public IReadOnlyList<Tank> Energy { get; init; } = [];
    public IReadOnlyList<Pack> Packs { get; init; } = [];

    /// <param name="Extra">So many more with the first purchase.</param>
    public sealed record Good(int Product, int Extra = 0);

    /// <param name="Rate">Whoever spins at this one is offered it when his energy is gone.</param>
    public sealed record Tank(int Rate, int Product);

    public sealed record Pack
    {
        public int Id { get; init; }
        public GiftPackType Kind { get; init; }

        /// <summary>Which one in the list of titles of its kind, from 1 on.</summary>
        public int Title { get; init; }

        public Season Season { get; init; } = new();

        /// <summary>How long it lasts once it has begun for somebody.</summary>
        public int Hours { get; init; }

        public int Limit { get; init; }

        /// <summary>What it costs; without a product and diamonds it is free.</summary>
        public int Product { get; init; }

        public int Diamonds { get; init; }

        /// <summary>From which car on.</summary>
        public int Car { get; init; }

        public string Picture { get; init; } = "";
        public IReadOnlyList<Gift> Gifts { get; init; } = [];

        /// <summary>What lies in a closed box.</summary>
        public IReadOnlyList<Gift> Box { get; init; } = [];

        public GiftPackPopConfig Pop { get; init; } = new();

        public IEnumerable<Gift> All => [.. Gifts, .. Box];
    }
}

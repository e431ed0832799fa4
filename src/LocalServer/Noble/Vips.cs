namespace Vorna.LocalServer;

/// <summary>Who has which VIP level, and what that gives. Everything that depends on the level asks here.</summary>
[Service]
public sealed class Vips(Purse purse, ServerOptions options)
{
    readonly Lazy<Plan> plan = new(() => DataFile.Read<Plan>(options, "Store/vip.json") ?? new Plan([new()]));

    sealed record Plan(IReadOnlyList<VipLevel> Levels);

    /// <summary>The first one is everybody's.</summary>
    public IReadOnlyList<VipLevel> Levels => plan.Value.Levels;

    /// <summary>What somebody has subscribed to, with its end; null for nothing.</summary>
    public Owned? SubscriptionOf(int player) => purse.ListOf(player, GoodsKind.Vip).MaxBy(static owned => owned.Id);

    public int LevelOf(int player) => SubscriptionOf(player)?.Id ?? 0;

    public VipLevel Of(int player) => Levels[Math.Min(LevelOf(player), Levels.Count - 1)];
}

/// <summary>What a VIP level gives.</summary>
public sealed record VipLevel
{
    /// <summary>What a month costs is written there; 0 for what nobody buys.</summary>
    public int Product { get; init; }

    /// <summary>The most friends.</summary>
    public int Friends { get; init; } = 200;

    /// <summary>How many can be shut out of one's own room.</summary>
    public int Blocked { get; init; } = 100;

    /// <summary>How many can have a label in one's own room.</summary>
    public int Labels { get; init; } = 5;

    /// <summary>In per cent of what everybody gets for a game.</summary>
    public int Experience { get; init; } = 100;

    /// <summary>So many times as fast they open.</summary>
    public double Chests { get; init; } = 1;

    /// <summary>They come with each month.</summary>
    public IReadOnlyList<Gift> Gifts { get; init; } = [];

    /// <summary>One of these comes with each month as well.</summary>
    public IReadOnlyList<Gift> Pool { get; init; } = [];
}

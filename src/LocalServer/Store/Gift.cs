namespace Vorna.LocalServer;

/// <summary>Something in a pack, as the shop's data name it.</summary>
public sealed record Gift
{
    public GoodsKind Kind { get; init; }

    public int Id { get; init; }

    public int Count { get; init; } = 1;

    /// <summary>How long it lasts; 0 for ever.</summary>
    public int Days { get; init; }

    public Amount Amount => new(Kind, Id, Count, Days > 0 ? TimeSpan.FromDays(Days) : null);
}

namespace Vorna.LocalServer;

/// <summary>So many of one thing: to give it, or with a minus to take it.</summary>
/// <param name="Id">Which one of its kind; 0 for money and whatever has but one sort.</param>
/// <param name="For">How long it can be used; what its owner still has of the same thing lasts longer by it. Null for ever.</param>
public sealed record Amount(GoodsKind Kind, int Id = 0, long Count = 1, TimeSpan? For = null)
{
    public static Amount Coins(long count) => new(GoodsKind.Coins, Count: count);

    public static Amount Diamonds(long count) => new(GoodsKind.Diamonds, Count: count);

    public static Amount operator -(Amount amount) => amount with { Count = -amount.Count };
}

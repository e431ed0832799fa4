namespace Vorna.LocalServer;

/// <summary>What somebody has of one thing.</summary>
/// <param name="Since">When he got the first of them.</param>
/// <param name="Until">Null for ever.</param>
public sealed record Owned(GoodsKind Kind, int Id, long Count, DateTimeOffset Since, DateTimeOffset? Until);

/// <summary>Somebody has got or lost something, and that is kept.</summary>
public sealed record GoodsChanged(int Player, IReadOnlyCollection<Amount> Amounts, Reason Reason);

/// <summary>A line of somebody's records.</summary>
/// <param name="Count">Negative when it was taken.</param>
/// <param name="Left">What he had then.</param>
/// <param name="Key">What the change was for.</param>
public sealed record GoodsRecord(Reason Reason, GoodsKind Kind, int Id, long Count, long Left, DateTimeOffset Time, string Key);

using System.Diagnostics;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Hands out prizes that can hold chests: a chest that is a prize needs no place and no time, it is opened at once. Nobody gets what is his for ever already.
/// <c>presents.Give(player, "daily gift 2026-12-24", Reason.Event, gifts, out var got)</c>.
/// </summary>
[Service]
sealed class Presents(Purse purse, Gifts gifts, ChestDraws draws, ServerClock clock)
{
    /// <param name="got">What there is to show; nothing when he has had it before.</param>
    [StackTraceHidden]
    public bool Give(int player, string key, Reason reason, IEnumerable<Gift> presents, out List<TreasureInfoModel> got) =>
        Trade(player, key, reason, [], presents, out got) == Payment.Done;

    /// <summary>The same for a price.</summary>
    [StackTraceHidden]
    public Payment Trade(int player, string key, Reason reason, IEnumerable<Amount> price, IEnumerable<Gift> presents, out List<TreasureInfoModel> got)
    {
        var inside = Open(player, presents, clock.Today.DayNumber, Random.Shared);
        var payment = purse.Trade(player, key, reason, price, inside.Select(static gift => gift.Amount));
        got = payment == Payment.Done ? gifts.Treasures(inside) : [];
        return payment;
    }

    /// <summary>What is in the chests lies beside the other presents, each thing once.</summary>
    public List<Gift> Open(int player, IEnumerable<Gift> presents, int choice, Random chance) =>
    [
        .. presents.SelectMany(gift => gift.Kind == GoodsKind.Chests ? Enumerable.Range(0, gift.Count).SelectMany(_ => draws.Draw(player, gift.Id, choice, chance)) : [gifts.For(player, gift)])
            .GroupBy(static gift => (gift.Kind, gift.Id, IsLent: gift.Days > 0))
            .Select(static same => same.First() with { Count = same.Key.IsLent ? 1 : same.Sum(static gift => gift.Count), Days = same.Sum(static gift => gift.Days) }),
    ];
}

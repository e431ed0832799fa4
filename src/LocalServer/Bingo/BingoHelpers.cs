using BingoGame;
using GameHall;

namespace Vorna.LocalServer.Bingo;

/// <summary>The helpers that players own.</summary>
[Service]
public sealed class BingoHelpers(Purse purse)
{
    /// <summary>Called numbers blink, for as long as it lasts.</summary>
    public const int Hints = 10;

    /// <summary>What he has for the game itself.</summary>
    public IReadOnlyCollection<Prop> Of(int player) => [.. purse.ListOf(player, GoodsKind.BingoHelpers).Where(static owned => owned.Id != Hints).Select(static owned => (Prop)owned.Id)];

    public bool HasHints(int player) => purse.Find(player, GoodsKind.BingoHelpers, Hints) != null;

    /// <summary>False when there is none any more.</summary>
    /// <param name="key">Begins with the table, so that it comes back with the stake.</param>
    public bool Take(int player, Prop prop, string key) =>
        purse.Take(player, key, Reason.Bingo, new Amount(GoodsKind.BingoHelpers, (int)prop)) == Payment.Done;

    [HallMessage(MessageTypeV2.AllBingoProp)]
    public void Tell(Connection from, AllBingoPropRequest request) => from.Send(ListOf(from.PlayerId));

    AllBingoPropResponse ListOf(int player) => new()
    {
        Idx = player,
        accountBingoPropInfoes = [.. purse.ListOf(player, GoodsKind.BingoHelpers).Select(static owned => new AccountBingoPropInfo
        {
            propId = owned.Id,
            propType = owned.Id,
            propQty = (int)owned.Count,
            propExpiresTime = (int)(owned.Until?.ToUnixTimeSeconds() ?? 0),
        })],
    };
}

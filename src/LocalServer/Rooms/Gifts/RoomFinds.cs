using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>Something small that a won game has brought, to be given away in a room.</summary>
public sealed record RoomFind(int Id, string Picture);

/// <summary>Whoever wins has a rose or a sweet to give, the first few times of a day.</summary>
sealed class RoomFinds(GoodsCatalogue goods, Gifts gifts, Claims claims, Purse purse, ServerClock clock)
{
    const int PerDay = 2, Dearest = 50;

    Good[] Things => field ??= [.. goods.Of(GoodsKind.RoomGifts).Where(static gift => gift is { Royal: 0, Coins: > 0 and <= Dearest, Gift: { Most: 0, Club: 0, IsPrize: false, IsBox: false } })];

    [Hears]
    void Reward(GameEnded game)
    {
        if (game.HasWon)
            game.Find = Find(game.Player, Reason.TablePrize);
    }

    [Hears]
    void Reward(BingoEnded game)
    {
        if (game.Places.Count > 0)
            game.Find = Find(game.Player, Reason.Bingo);
    }

    RoomFind? Find(int player, Reason reason)
    {
        var today = $"room find {clock.Today}";
        if (Things.Length == 0 || claims.CountOf(player, today) >= PerDay)
            return null;
        var number = claims.Add(player, today);
        var thing = Things[(player + clock.Today.Start.DayOfYear + number) % Things.Length];
        var gift = new Gift { Kind = GoodsKind.RoomGifts, Id = thing.Id, Count = 1 };
        return purse.Give(player, $"{today} {number}", reason, gift.Amount) ? new RoomFind(thing.Id, gifts.PictureOf(gift) ?? "") : null;
    }
}

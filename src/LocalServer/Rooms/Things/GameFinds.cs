using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>Something to give away in a chat room, found in a game.</summary>
public sealed record GameFind(int Id, int Type, int Count, string Picture);

/// <summary>Now and then somebody finds a small gift for chat rooms in a game that he has finished.</summary>
sealed class GameFinds(Purse purse, GoodsCatalogue goods, SkinFiles files)
{
    const int GamesPerFind = 5;

    /// <summary>A rose or a lolly.</summary>
    static readonly int[] small = [80001, 80009];

    [Hears]
    void Look(GameEnded game) => game.Finds = Look(game.Player);

    [Hears]
    void Look(BingoEnded game) => game.Finds = Look(game.Player);

    IReadOnlyList<GameFind> Look(int player)
    {
        if (Random.Shared.Next(GamesPerFind) != 0 || goods.Find(GoodsKind.RoomGifts, small[Random.Shared.Next(small.Length)]) is not { } gift)
            return [];
        _ = purse.Trade(player, Reason.TablePrize, [], new Amount(GoodsKind.RoomGifts, gift.Id));
        return [new(gift.Id, Backpack.Gift, 1, files.PictureOf(gift))];
    }
}

namespace Vorna.LocalServer;

/// <summary>Something for chat rooms, found in a game.</summary>
public sealed record GameFind(int Id, int Type, int Count, string Picture);

/// <summary>Now and then somebody finds a small gift for chat rooms in a game that he has finished, or a card.</summary>
sealed class GameFinds(Purse purse, GoodsCatalogue goods, SkinFiles files)
{
    const int GamesPerFind = 5, FindsPerCard = 3;

    /// <summary>A rose or a lolly.</summary>
    static readonly Amount[] small = [new(GoodsKind.RoomGifts, 80001), new(GoodsKind.RoomGifts, 80009)];

    /// <summary>Words that fly, lights, a taxi, waves, a frame for his room, or points for his club and for a room.</summary>
    static readonly Amount[] cards =
    [
        new(GoodsKind.FlyingMessages), new(GoodsKind.RoomCards, SeatLights.Card), new(GoodsKind.RoomCards, 89001), new(GoodsKind.RoomCards, 89002), new(GoodsKind.RoomCards, 89003),
        new(GoodsKind.RoomCards, 97001), new(GoodsKind.RoomCards, 97003),
    ];

    [Hears]
    void Look(IAnyGameEnded game) => game.Finds = Look(game.Player);

    IReadOnlyList<GameFind> Look(int player)
    {
        if (Random.Shared.Next(GamesPerFind) != 0)
            return [];
        var find = GuestTalk.Any(Random.Shared.Next(FindsPerCard) == 0 ? cards : small);
        if (goods.Find(find.Kind, find.Id) is not { } good)
            return [];
        _ = purse.Trade(player, Reason.TablePrize, [], find);
        return [new(good.Id, Backpack.TypeOf(good), 1, files.PictureOf(good))];
    }
}

using ChessGame;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Which chest a match can bring, by its stake, and what chests hold.</summary>
[Service]
public sealed class Chests(GoodsCatalogue goods, SkinFiles files, Bingo.BingoPlan bingo, Purse purse, ServerClock clock)
{
    const int Certain = 100;

    static readonly GoodsKind[] inside = [GoodsKind.Dice, GoodsKind.Pieces, GoodsKind.Frames, GoodsKind.Bubbles, GoodsKind.Boards];

    /// <summary>The best of those that the stake is enough for.</summary>
    public Good? For(int stake) => goods.Of(GoodsKind.Chests).Where(chest => chest.Stake > 0 && chest.Stake <= stake).MaxBy(static chest => chest.Stake);

    public Good? Find(int type) => goods.Find(GoodsKind.Chests, type);

    /// <summary>The choice of today. A chest keeps the one of the day on which it was won.</summary>
    public int Choice => clock.Today.DayNumber;

    /// <summary>Of each kind one that is as good as the chest and can be had by everybody: one of them will be in it, but no frame that is his for ever. Everybody's first chest holds the same.</summary>
    public IEnumerable<Good> In(Good chest, int choice, int player) => chest.Id == NewAccountSkinChestModel.Chest ? [goods.Find(GoodsKind.Dice, NewAccountSkinChestModel.Skin)!] : inside.Select(kind => goods.Of(kind).Where(good => good.Quality == chest.Quality && good is { IsFree: false, Vip: 0, Royal: 0, League: 0 }).ToArray())
        .Where(static shelf => shelf.Length > 0).Select(shelf => shelf[choice % shelf.Length]).Where(good => good.Kind != GoodsKind.Frames || purse.Find(player, good.Kind, good.Id) is not { Until: null });

    public List<string> PicturesIn(Good chest, int choice, int player) => [.. In(chest, choice, player).Select(files.PictureOf)];

    [Get(VornaSwaggerProtocal.GoldCoinSkinChestModels)]
    [Get(VornaSwaggerProtocal.VipGoldCoinSkinChestModels)]
    public List<GoldCoinSkinChestModel> List(ApiCall call)
    {
        var pictures = goods.Of(GoodsKind.Chests).ToDictionary(static chest => chest.Id, chest => PicturesIn(chest, Choice, call.PlayerId));
        return
        [
            .. from room in Enum.GetValues<RoomType>().Where(GameRules.Has)
               from stake in Stakes.Ladder
               let chest = For(stake)
               where chest != null
               select Describe(RunningGames.BoardGame, (int)room, stake, chest),
            .. from stake in bingo.Rules.Stakes.SelectMany(static stake => Enumerable.Range(1, Bingo.BingoRules.MostCards).Select(cards => stake.Pay * cards)).Distinct()
               let chest = For(stake)
               where chest != null
               select Describe(RunningGames.Bingo, (int)GameHall.GameType.Bingo, stake, chest),
        ];

        GoldCoinSkinChestModel Describe(int game, int mode, int stake, Good chest) => new()
        {
            gameId = game,
            gameMode = mode,
            goldCoins = stake,
            chestId = chest.Id,
            chestType = chest.Id,
            rewardImageUrl = pictures[chest.Id],
        };
    }

    [Post(VornaSwaggerProtocal.GetSkinChestWeightConfig)]
    public List<SkinChestGoldCoinModel> Chances() =>
    [
        .. from stake in Stakes.Ladder
           let chest = For(stake)
           where chest != null
           select new SkinChestGoldCoinModel { goldCoin = stake, weightModels = [new SkinChestWeightModel { type = chest.Id, weight = Certain }] },
    ];
}

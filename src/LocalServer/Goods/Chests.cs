using ChessGame;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Which chest a match can bring, by its stake, and what chests hold.</summary>
sealed class Chests(GoodsCatalogue goods, SkinFiles files)
{
    const int Certain = 100;

    static readonly GoodsKind[] inside = [GoodsKind.Dice, GoodsKind.Pieces, GoodsKind.Frames, GoodsKind.Bubbles, GoodsKind.Boards, GoodsKind.Captures];

    /// <summary>The best of those that the stake is enough for.</summary>
    Good? For(int stake) => goods.Of(GoodsKind.Chests).Where(chest => chest.Stake > 0 && chest.Stake <= stake).MaxBy(static chest => chest.Stake);

    /// <summary>Of each kind one that is as good as the chest and can be had by everybody.</summary>
    IEnumerable<Good> In(Good chest) => inside
        .Select(kind => goods.Of(kind).FirstOrDefault(good => good.Quality == chest.Quality && good is { IsFree: false, Vip: 0, Royal: 0, League: 0 }))
        .OfType<Good>();

    [Get(VornaSwaggerProtocal.GoldCoinSkinChestModels)]
    [Get(VornaSwaggerProtocal.VipGoldCoinSkinChestModels)]
    public List<GoldCoinSkinChestModel> List() =>
    [
        .. from room in Enum.GetValues<RoomType>().Where(GameRules.Has)
           from stake in Stakes.Ladder
           let chest = For(stake)
           where chest != null
           select new GoldCoinSkinChestModel
           {
               gameId = RunningGames.BoardGame,
               gameMode = (int)room,
               goldCoins = stake,
               chestId = chest.Id,
               chestType = chest.Id,
               rewardImageUrl = [.. In(chest).Select(files.PictureOf)],
           },
    ];

    [Post(VornaSwaggerProtocal.GetSkinChestWeightConfig)]
    public List<SkinChestGoldCoinModel> Chances() =>
    [
        .. from stake in Stakes.Ladder
           let chest = For(stake)
           where chest != null
           select new SkinChestGoldCoinModel { goldCoin = stake, weightModels = [new SkinChestWeightModel { type = chest.Id, weight = Certain }] },
    ];
}

using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Parts of three skins melt into parts of another one. The better they are, the better is what comes out.</summary>
sealed class Kiln(GoodsCatalogue goods, Purse purse, SkinFiles files, ServerClock clock)
{
    const int PartsIn = 3, PartsOut = 10, Best = 4, DaysOfWeek = 7;

    /// <summary>So much heavier weighs a quality for each part of it that goes in.</summary>
    const int MoreForEach = 3;

    static readonly GoodsKind[] kinds = [GoodsKind.Dice, GoodsKind.Pieces, GoodsKind.Bubbles, GoodsKind.Boards];

    /// <summary>The small fire burns for coins, the great one for diamonds. With it stand the weights of the qualities, the plainest first.</summary>
    static readonly (FragmentComposeConfigModel Fire, int[] Weights)[] fires =
    [
        (new() { id = 1, type = 1, spentType = 1, spentNum = 3000 }, [8, 4, 1, 0]),
        (new() { id = 2, type = 2, spentType = 2, spentNum = 30 }, [0, 10, 6, 1]),
    ];

    static readonly IEnumerable<int> qualities = Enumerable.Range(1, Best);

    IEnumerable<Good> Pool => kinds.SelectMany(goods.Of).Where(static good => good is { Parts: > 1, Vip: 0, Royal: 0, League: 0 });

    /// <summary>One of the best skins comes out of the great fire more often than the others, each week another one.</summary>
    Good SkinOf(GameDay week)
    {
        var best = Pool.Where(static good => good.Quality == Best).ToArray();
        return best[week.DayNumber / DaysOfWeek % best.Length];
    }

    [Get(VornaSwaggerProtocal.FragmentComposeConfigV2, BeforeLogin = true)]
    public FragmentComposeInfoV2Model Tell() => new()
    {
        limitSkinConfig = Limited(clock.Today.Week),
        limitSkinNextConfig = Limited(clock.Today.Week.AddDays(DaysOfWeek)),
        config = [.. fires.Select(static fire => fire.Fire)],
        rewardConfig =
        [
            .. from first in qualities
               from second in qualities
               from third in qualities
               where first <= second && second <= third
               select new FragmentComposeRewardConfigModel { id = $"{first}{second}{third}", weightConfig = [.. fires.SelectMany(fire => Weigh(fire.Fire, fire.Weights, [first, second, third]))] },
        ],
        rewardModels = [.. Pool.Select(Reward)],
    };

    FragmentComposeLimitSkinConfigModel Limited(GameDay week) => new()
    {
        skinId = SkinOf(week).Id,
        skinFragmentCount = PartsOut,
        skinFragmentImageUrl = files.PictureOf(SkinOf(week)),
        beginTimeSpan = week.Start.ToUnixTimeSeconds(),
        endTimeSpan = week.AddDays(DaysOfWeek).Start.ToUnixTimeSeconds(),
    };

    static IEnumerable<FragmentComposeWeightConfigModel> Weigh(FragmentComposeConfigModel fire, int[] weights, int[] inside) =>
        qualities.Where(quality => weights[quality - 1] > 0).Select(quality => new FragmentComposeWeightConfigModel
        {
            type = fire.type,
            skinQuality = quality,
            weight = weights[quality - 1] + MoreForEach * inside.Count(part => part == quality),
        });

    FragmentComposeRewardModel Reward(Good good) => new() { skinId = good.Id, skinFragmentCount = PartsOut, skinFragmentImageUrl = files.PictureOf(good), skinQuality = good.Quality };

    [Post(VornaSwaggerProtocal.SkinFragmentComposed)]
    public Answer<List<FragmentComposeRewardModel>> Melt(ApiCall call, FragmentComposeParamModel request)
    {
        var (fire, weights) = Array.Find(fires, fire => fire.Fire.id == request.configId);
        var inside = (request.skinIds ?? []).Take(PartsIn + 1).Select(id => goods.All.FirstOrDefault(good => good.Id == id && good.Parts > 1)).OfType<Good>().ToArray();
        if (fire == null || inside.Length != PartsIn || inside.CountBy(static good => good.Id).Any(part => purse.CountOf(call.PlayerId, GoodsKind.SkinParts, part.Key) < part.Value))
            return Refusal.NotNow;
        var skin = Draw(fire, weights, [.. inside.Select(static good => good.Quality)]);
        var payment = purse.Trade(call.PlayerId, Reason.Shop,
            [fire.spentType == 1 ? Amount.Coins(fire.spentNum) : Amount.Diamonds(fire.spentNum), .. inside.Select(static good => new Amount(GoodsKind.SkinParts, good.Id))],
            new Amount(GoodsKind.SkinParts, skin.Id, PartsOut));
        return payment == Payment.Done ? new List<FragmentComposeRewardModel> { Reward(skin) } : fire.spentType == 1 ? Refusal.TooFewCoins : Refusal.TooFewDiamonds;
    }

    Good Draw(FragmentComposeConfigModel fire, int[] weights, int[] inside)
    {
        var row = Weigh(fire, weights, inside).ToArray();
        var at = Random.Shared.Next(row.Sum(static entry => entry.weight));
        var quality = row.First(entry => (at -= entry.weight) < 0).skinQuality;
        var shelf = Pool.Where(good => good.Quality == quality).ToArray();
        return quality == Best && Random.Shared.Next(2) == 0 ? SkinOf(clock.Today.Week) : shelf[Random.Shared.Next(shelf.Length)];
    }
}

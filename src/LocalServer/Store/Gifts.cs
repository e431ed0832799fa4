using Common;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Tells clients what is in a pack, what a player gets of it, and what that would cost without the pack.</summary>
[Service]
public sealed class Gifts(GoodsCatalogue catalogue, Purse purse, Receipts receipts, SkinFiles files, DeploymentSettings settings, ServerOptions options)
{
    const int CoinsPerDollar = 2_000, DiamondsPerDollar = 60, CentsOfDollar = 100, HoursOfDay = 24;

    /// <summary>So many days of a thing are worth as much as the thing.</summary>
    const double DaysOfWorth = 90;

    /// <summary>So much more a pack gives for its price, in steps that people can compare.</summary>
    const int ValueStep = 50;

    /// <summary>None for what nobody gets as a prize. Each chest has a number of its own.</summary>
    public static LocalAssetType TypeOf(Gift gift) => GoodsTraits.Of(gift.Kind).Reward is not { } reward ? LocalAssetType.None : gift.Kind == GoodsKind.Chests ? reward + gift.Id - 1 : reward;

    public string? PictureOf(Gift gift) => GoodsTraits.Of(gift.Kind).Picture is { } picture ? $"{settings.PictureUrl}{Travel.Road.Folder}{picture}" : Find(gift) is { } good ? files.PictureOf(good) : null;

    public Words NameOf(Gift gift) => Words.Of(Find(gift)?.Name);

    readonly Lazy<Dictionary<GoodsKind, Words>> uses = new(() => DataFile.Read<Dictionary<GoodsKind, Words>>(options, "Goods/uses.json") ?? []);

    /// <summary>What it is for, where neither its picture nor its name says it.</summary>
    public Words UseOf(Gift gift) => uses.Value.GetValueOrDefault(gift.Kind) ?? [];

    /// <summary>Of these a second one would bring nobody anything.</summary>
    static bool IsOneEnough(GoodsKind kind) => kind is <= GoodsKind.PageStyles or GoodsKind.Frames or GoodsKind.RoomBackgrounds or GoodsKind.RoomCars or GoodsKind.MicRipples or GoodsKind.RoomBadges or GoodsKind.RoomFrames;

    /// <summary>
    /// What a player gets of it, to be shown and to be given: in the place of something that is his for ever another one that is as good, if there is one. Who has them all gets diamonds.
    /// </summary>
    public Gift For(int player, Gift gift)
    {
        if (!IsOneEnough(gift.Kind) || Find(gift) is not { } good)
            return gift;
        var own = purse.ListOf(player, gift.Kind).Where(static owned => owned.Until == null).Select(static owned => owned.Id).ToHashSet();
        if (!own.Contains(good.Id))
            return gift;
        var other = catalogue.Of(gift.Kind).Where(other => other is { IsFree: false, Days: 0, Vip: 0, Royal: 0, League: 0 } && !own.Contains(other.Id))
            .OrderBy(other => other.Quality < good.Quality).ThenBy(other => Math.Abs(other.Quality - good.Quality)).FirstOrDefault();
        return other != null ? gift with { Id = other.Id } : InDiamonds(gift);
    }

    public List<Gift> For(int player, IEnumerable<Gift> gifts) => [.. gifts.Select(gift => For(player, gift))];

    /// <summary>
    /// What he got of it with the purchase or prize of this key; null when nobody knows. Since then it is his, and <see cref="For(int, Gift)"/> would name yet another one.
    /// </summary>
    public Gift? Got(int player, string key, Gift gift) => !IsOneEnough(gift.Kind) || purse.BroughtBy(player, key) is not { Count: > 0 } brought ? null
        : brought.FirstOrDefault(got => got.Kind == gift.Kind) is { } got ? gift with { Id = got.Id } : InDiamonds(gift);

    /// <summary>What he got of a pack when he bought it for the last time.</summary>
    public List<Gift> Bought(int player, int product, IEnumerable<Gift> gifts)
    {
        var key = receipts.LastKeyOf(player, product);
        return [.. gifts.Select(gift => Got(player, key, gift) ?? gift)];
    }

    Gift InDiamonds(Gift gift) => new() { Kind = GoodsKind.Diamonds, Count = DiamondsFor(gift) };

    int DiamondsFor(Gift gift) => (int)Math.Ceiling(WorthOf(gift) * DiamondsPerDollar / CentsOfDollar * (gift.Days > 0 ? Math.Min(1, gift.Days / DaysOfWorth) : 1));

    /// <summary>In per cent of the price.</summary>
    public int ValueOf(IEnumerable<Gift> gifts, int cents) => cents == 0 ? 0 : (int)(gifts.Sum(WorthOf) * 100 / cents) / ValueStep * ValueStep;

    /// <summary>What so much money usually brings.</summary>
    public static int CoinsFor(int cents) => (int)Math.Round((double)cents / CentsOfDollar) * CoinsPerDollar;

    /// <summary>In cents.</summary>
    double WorthOf(Gift gift)
    {
        var (coins, diamonds) = gift.Kind switch
        {
            GoodsKind.Coins => (1, 0),
            GoodsKind.Diamonds => (0, 1),
            GoodsKind.SkinParts => Find(gift) is { } good ? (good.Coins, good.Diamonds) : default,
            _ => Find(gift) is { } good ? (good.Coins * good.Parts, good.Diamonds * good.Parts) : default,
        };
        return gift.Count * ((double)coins / CoinsPerDollar + (double)diamonds / DiamondsPerDollar) * CentsOfDollar;
    }

    /// <summary>The numbers of skins are all different, so the parts of one need no kind.</summary>
    Good? Find(Gift gift) => gift.Kind == GoodsKind.SkinParts
        ? catalogue.All.FirstOrDefault(good => good.Id == gift.Id && good.Parts > 1)
        : catalogue.Find(gift.Kind, gift.Id);

    public List<RewardResultModel> Results(IEnumerable<Gift> gifts) => [.. gifts.Select(gift => new RewardResultModel
    {
        rewardType = (int)TypeOf(gift),
        rewardId = gift.Id,
        rewardCount = CountOf(gift),
        rewardImgUrl = PictureOf(gift),
        rewardSkinFragmentImageUrl = PictureOf(gift),
        rewardValueQuality = Find(gift)?.Quality ?? 1,
        rewardValueType = gift.Kind == GoodsKind.BingoHelpers ? gift.Id : (int)(Find(gift)?.Kind ?? 0),
        propType = gift.Kind == GoodsKind.BingoHelpers ? gift.Id : gift.Days,
    })];

    /// <summary>As the journey's messages name it.</summary>
    public CommonReward OnTheRoad(Gift gift) => new() { Type = (ItemType)TypeOf(gift), Num = CountOf(gift), itemId = gift.Id, imgUrl = PictureOf(gift) ?? "" };

    /// <summary>The same for the packs that travellers take.</summary>
    public List<TravelFunRewardResultModel> OnTheRoad(IEnumerable<Gift> gifts) => OnTheRoad(Treasures(gifts));

    public static List<TravelFunRewardResultModel> OnTheRoad(IEnumerable<TreasureInfoModel> treasures) => [.. treasures.Select(static reward => new TravelFunRewardResultModel
    {
        rewardType = reward.rewardType,
        rewardId = reward.rewardId,
        rewardCount = reward.rewardCount,
        rewardImgUrl = reward.rewardImgUrl,
        rewardSkinFragmentImageUrl = reward.rewardSkinFragmentImageUrl,
        rewardValueQuality = reward.rewardValueQuality,
        rewardValueType = reward.rewardValueType,
        propType = reward.propType,
    })];

    /// <summary>What is lent for a time, and has no number, counts in hours; a frame in a list of prizes in days.</summary>
    public static int CountOf(Gift gift) => GoodsTraits.Of(gift.Kind).IsTime ? gift.Days * HoursOfDay : gift.Count;

    /// <summary>Prizes that can still be won.</summary>
    public List<JsonRewardTypeModel> Prizes(IEnumerable<Gift> gifts) => [.. gifts.Select(gift => new JsonRewardTypeModel
    {
        rewardType = (int)TypeOf(gift),
        rewardTypeValue = gift.Id,
        propType = gift.Kind == GoodsKind.BingoHelpers ? gift.Id : 0,
        rewardImgUrl = PictureOf(gift),
        rewardFragmentImageUrl = PictureOf(gift),
        rewardMinCount = gift.Kind == GoodsKind.Frames ? gift.Days : CountOf(gift),
        rewardMaxCount = gift.Kind == GoodsKind.Frames ? gift.Days : CountOf(gift),
    })];

    public List<TreasureInfoModel> Treasures(IEnumerable<Gift> gifts) => [.. Results(gifts).Select(static reward => new TreasureInfoModel
    {
        rewardType = reward.rewardType,
        rewardId = reward.rewardId,
        rewardCount = reward.rewardCount,
        rewardImgUrl = reward.rewardImgUrl,
        rewardSkinFragmentImageUrl = reward.rewardSkinFragmentImageUrl,
        rewardValueQuality = reward.rewardValueQuality,
        rewardValueType = reward.rewardValueType,
        propType = reward.propType,
    })];
}

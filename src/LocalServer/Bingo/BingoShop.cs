using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer.Bingo;

/// <summary>Where players get helpers for bingo: packs, the gift tree of the waiting room, and a few after the first practice.</summary>
sealed class BingoShop(BingoPlan plan, Purse purse, Claims claims, Films films, OnlinePlayers online, ServerClock clock)
{
    const int Helper = 3;

    enum Price
    {
        Free = 0,
        Coins = 1,
        Diamonds = 2,
        Film = 3,
        Money = 9,
    }

    [Hears]
    void TellHelpers(LoggedIn now)
    {
        online.Send(now.Player, new BingoPropConfigResponse
        {
            bingoPropConfigs = [.. plan.Helpers.Helpers.Select(static helper => new BingoPropConfig
            {
                propId = helper.Id,
                propType = helper.Id,
                propNameJsons = [.. InAllLanguages(helper.Name)],
                propTipsJsons = [.. InAllLanguages(helper.Tip)],
            })],
        });
    }

    static IEnumerable<MultiLanguageConfig> InAllLanguages(IReadOnlyDictionary<string, string> words) =>
        Languages.Codes.Select((code, place) => new MultiLanguageConfig { languageId = (Common.LanguageIdPelmar)(place + 1), Content = words.GetValueOrDefault(code, "") });

    // Packs

    string NameOf(HelperPlan.Pack pack) => $"bingo pack {pack.Id} {clock.Today:O}";

    bool IsLeft(int player, HelperPlan.Pack pack) => pack.Limit == 0 || claims.CountOf(player, NameOf(pack)) < pack.Limit;

    [Post(VornaSwaggerProtocal.GiftPackModels)]
    public List<GiftPackInfoModel> List(ApiCall call) => [.. plan.Helpers.Packs.Select((pack, place) => new GiftPackInfoModel
    {
        id = pack.Id,
        title = JsonSerializer.Serialize(Languages.Codes.Select((code, language) => new { LanguageId = language + 1, Name = pack.Name.GetValueOrDefault(code, "") })),
        productId = pack.Product,
        imageUrl = pack.Picture,
        spentType = (int)PriceOf(pack),
        spentAmount = pack.Coins + pack.Diamonds,
        limitNum = pack.Limit,
        receiveNum = claims.CountOf(call.PlayerId, NameOf(pack)),
        canBuy = IsLeft(call.PlayerId, pack),
        sort = place,
        detailConfig = RewardsOf(pack.Gifts),
    })];

    static Price PriceOf(HelperPlan.Pack pack) =>
        pack.Product > 0 ? Price.Money : pack.IsForFilm ? Price.Film : pack.Coins > 0 ? Price.Coins : pack.Diamonds > 0 ? Price.Diamonds : Price.Free;

    static List<GiftPackDetailConfigModel> RewardsOf(IEnumerable<Gift> gifts) =>
        [.. gifts.Select(static gift => new GiftPackDetailConfigModel { rewardType = Helper, rewardKey = gift.Id, propType = gift.Id, rewardValue = gift.Days > 0 ? gift.Days * 24 : gift.Count })];

    [Post(VornaSwaggerProtocal.GiftPackReceived)]
    public Answer<GiftPackRewardModel> Take(GiftPackReceivedParamModel request, ApiCall call)
    {
        if (plan.Helpers.Packs.FirstOrDefault(pack => pack.Id == request.giftPackId) is not { Product: 0 } pack || !IsLeft(call.PlayerId, pack))
            return Refusal.HelpersGone;
        if (pack.IsForFilm && !films.Take(call.PlayerId, request.uuId, AdType.BingoGift))
            return Refusal.FilmNotWatched;
        var price = pack.Diamonds > 0 ? Amount.Diamonds(pack.Diamonds) : Amount.Coins(pack.Coins);
        if (purse.Trade(call.PlayerId, Reason.Bingo, [price], pack.Gifts.Select(static gift => gift.Amount)) != Payment.Done)
            return pack.Diamonds > 0 ? Refusal.TooFewDiamonds : Refusal.TooFewCoins;
        claims.Add(call.PlayerId, NameOf(pack));
        return new GiftPackRewardModel
        {
            rewardModels = RewardsOf(pack.Gifts),
            limitNum = pack.Limit,
            receiveNum = claims.CountOf(call.PlayerId, NameOf(pack)),
            canBuy = IsLeft(call.PlayerId, pack),
        };
    }

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.GoodsVip)
            purchase.Sell(plan.Helpers.Packs.Any(pack => pack.Product == purchase.Product.Id));
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type == GoodsType.GoodsVip && plan.Helpers.Packs.FirstOrDefault(pack => pack.Product == sale.Product.Id) is { } pack)
            sale.HandOut(RewardsOf(pack.Gifts), pack.Gifts.Select(static gift => gift.Amount));
    }

    // The tree

    [Get(VornaSwaggerProtocal.MiniGameConfig, BeforeLogin = true)]
    public List<MiniGameConfigModel> TellTree() => [.. plan.Helpers.Tree.Select(static (shake, place) =>
        new MiniGameConfigModel { degree = place + 1, spendType = (int)(shake.Coins > 0 ? Price.Coins : Price.Diamonds), spendNum = shake.Coins + shake.Diamonds })];

    [Post(VornaSwaggerProtocal.MiniGameDraw)]
    public Answer<MiniGameRewardModel> ShakeTree(MiniGameDrawParamModel request, ApiCall call)
    {
        if (plan.Helpers.Tree.ElementAtOrDefault(request.degree - 1) is not { } shake)
            return Refusal.NotNow;
        var gift = Chance.Draw(shake.Chances, new FairChance()).Gifts[0];
        if (purse.Trade(call.PlayerId, Reason.Bingo, [shake.Price], gift.Amount) != Payment.Done)
            return shake.Diamonds > 0 ? Refusal.TooFewDiamonds : Refusal.TooFewCoins;
        var reward = RewardsOf([gift])[0];
        return new MiniGameRewardModel { rewardType = reward.rewardType, propType = reward.propType, rewardValue = reward.rewardKey, rewardCount = reward.rewardValue };
    }

    // The first round

    [Post(VornaSwaggerProtocal.BingoNoviceReward)]
    public BingoNoviceModel Welcome(ApiCall call) => new()
    {
        isFirst = purse.Give(call.PlayerId, "bingo practice", Reason.Bingo, plan.Helpers.First.Select(static gift => gift.Amount)),
        rewardModel = [.. plan.Helpers.First.Select(static gift => new BingoNoviceRewardModel { propId = gift.Id, propType = gift.Id, count = gift.Count })],
    };
}

using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Packs of coins for people who play for coins, a few for each of them in a week.</summary>
sealed class CoinPacks(ServerOptions options, Gifts gifts, Products products, Claims claims, ServerClock clock)
{
    const int ForMoney = 3;

    readonly Lazy<Plan> plan = new(() => DataFile.Read<Plan>(options, "Store/coinPacks.json") ?? new Plan([], new()));

    sealed record Plan(IReadOnlyList<CoinPack> Packs, Season Season);

    /// <param name="Worth">So many times as much as its price brings elsewhere.</param>
    sealed record CoinPack(int Id, int Product, double Worth, int Limit, GoodsTagType Tag = 0);

    (int Number, DateTimeOffset? End) Now => plan.Value.Season.At(clock.Today) ?? default;

    static string Bought(int id) => $"coin pack {id}";

    Gift CoinsOf(CoinPack pack) => new() { Kind = GoodsKind.Coins, Count = (int)(Gifts.CoinsFor(products.Find(pack.Product)?.Cents ?? 0) * pack.Worth) };

    [Post(VornaSwaggerProtocal.AccountCoinGiftPack)]
    public List<AccountCoinGiftPackModel> List(CoinGiftPackParamModel request, ApiCall call) => [.. plan.Value.Packs.Select((pack, place) => new AccountCoinGiftPackModel
    {
        packId = Season.IdOf(pack.Id, Now.Number),
        configId = pack.Id,
        accountId = call.PlayerId,
        productId = pack.Product,
        limitNum = pack.Limit,
        buyNum = claims.CountOf(call.PlayerId, Bought(Season.IdOf(pack.Id, Now.Number))),
        spentType = ForMoney,
        spentDiscount = 1 / pack.Worth,
        tagId = (int)pack.Tag,
        sort = place,
        rewardCount = CoinsOf(pack).Count,
        giftPackType = request.giftPackType,
        expireTimeSpan = Now.End?.ToUnixTimeSeconds() ?? 0,
    })];

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.GeneralGift)
            purchase.Sell(plan.Value.Packs.Any(pack => pack.Product == purchase.Product.Id && Season.IdOf(pack.Id, Now.Number) is var id
                && purchase.Order?.Gift == id && claims.CountOf(purchase.Player, Bought(id)) + purchase.Waiting < pack.Limit));
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.GeneralGift || plan.Value.Packs.FirstOrDefault(pack => pack.Product == sale.Product.Id) is not { } pack)
            return;
        var id = (int)(sale.Prepared?.Gift ?? Season.IdOf(pack.Id, Now.Number));
        var coins = CoinsOf(pack);
        sale.HandOut(new { packId = id, receiveNum = claims.Add(sale.Player, Bought(id)), limitNum = pack.Limit, rewardModels = gifts.Results([coins]) }, coins.Amount);
    }
}

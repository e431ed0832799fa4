using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer.Travel;

/// <summary>Energy and crystals for money, and a full tank for whoever has just run out.</summary>
sealed class RoadShop(RoadPacks packs, Products products, Claims claims, Receipts receipts, Gifts gifts, Road road, ServerClock clock)
{
    const int Energy = 1, Crystals = 2;

    static string NameOf(int product) => $"road goods {product}";

    string TankOf(int product) => $"full tank {product} {clock.Today}";

    [Post(VornaSwaggerProtocal.TravelFunShopModels)]
    public List<TravelFunShopModel> List(ApiCall call) => [.. packs.Rules.Shop.Select((good, place) =>
    {
        var product = products.Find(good.Product)!;
        var hasExtra = good.Extra > 0 && claims.CountOf(call.PlayerId, NameOf(good.Product)) + receipts.WaitingOf(call.PlayerId, product) == 0;
        return new TravelFunShopModel
        {
            id = place + 1,
            type = product.Type == GoodsType.PowerType ? Energy : Crystals,
            productID = good.Product,
            count = product.Count,
            isFirst = hasExtra,
            firstCount = hasExtra ? good.Extra : 0,
            sort = place,
        };
    })];

    /// <summary>One of each a day.</summary>
    [Post(VornaSwaggerProtocal.TravelFunPowerGiftPackModels)]
    public List<TravelFunGiftPackModel> ListTanks(ApiCall call) => [.. packs.Rules.Energy.Where(tank => claims.CountOf(call.PlayerId, TankOf(tank.Product)) == 0 && receipts.CanPay(call.PlayerId, products.Find(tank.Product)))
        .Select(tank => new TravelFunGiftPackModel { id = tank.Product, triggerMultiple = tank.Rate, productId = tank.Product, powerCount = products.Find(tank.Product)?.Count ?? 0 })];

    /// <summary>Pictures that the client can fetch before it shows a pack.</summary>
    [Post(VornaSwaggerProtocal.TravelFunGiftPackImageModels)]
    public TravelFunGiftPackImageModel ListPictures(ApiCall call) => new() { imageModels = [.. packs.Rules.Packs.Select(pack => road.AddressOf(pack.Picture)).Distinct()] };

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type is GoodsType.PowerType or GoodsType.GoldType)
            purchase.Sell(packs.Rules.Shop.Any(good => good.Product == purchase.Product.Id));
        else if (purchase.Product.Type == GoodsType.PowerGift)
            purchase.Sell(claims.CountOf(purchase.Player, TankOf(purchase.Product.Id)) + purchase.Waiting == 0);
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type is not (GoodsType.PowerType or GoodsType.GoldType or GoodsType.PowerGift))
            return;
        var name = sale.Product.Type == GoodsType.PowerGift ? TankOf(sale.Product.Id) : NameOf(sale.Product.Id);
        var extra = claims.Add(sale.Player, name) == 1 ? packs.Rules.Shop.FirstOrDefault(good => good.Product == sale.Product.Id)?.Extra ?? 0 : 0;
        Gift[] bought = [new() { Kind = sale.Product.Type == GoodsType.GoldType ? GoodsKind.TravelCrystals : GoodsKind.TravelEnergy, Count = sale.Product.Count + extra }];
        sale.HandOut(new BaseRewardModels { rewardModels = gifts.Results(bought) }, bought.Select(static gift => gift.Amount));
    }
}

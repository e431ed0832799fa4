using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Packs that cost less for some days.</summary>
sealed class DiscountPacks(Offers offers, Products products, Gifts gifts, Claims claims, Accounts accounts, WelcomePacks welcome, LuckyDraws luckyDraws, Receipts receipts, ServerClock clock)
{
    static string Bought(int id) => $"discount pack {id}";

    [Post(VornaSwaggerProtocal.AccountPreferentialGiftPack)]
    public List<AccountPreferentialGiftPackModel> List(GiftPackInfoParamModel request, ApiCall call) =>
        accounts.Find(call.PlayerId) is not { Games: > 0 } ? [] : [.. offers.Discounts.Select((pack, place) => ToModel(call.PlayerId, pack, place)).OfType<AccountPreferentialGiftPackModel>()];

    /// <summary>What was bought stands there as he got it.</summary>
    List<Gift> Inside(int player, DiscountPlan pack, int id) => claims.CountOf(player, Bought(id)) < pack.Limit ? gifts.For(player, pack.Gifts) : gifts.Bought(player, pack.Product, pack.Gifts);

    AccountPreferentialGiftPackModel? ToModel(int player, DiscountPlan pack, int place) => pack.Season.At(clock.Today) is not { } season ? null : new()
    {
        id = Season.IdOf(pack.Id, season.Number),
        productId = pack.Product,
        discount = gifts.ValueOf(pack.Gifts, products.Find(pack.Product)?.Cents ?? 0),
        // One offer at a login is enough.
        dayNum = welcome.HasOffer(player) || luckyDraws.IsOpen || !receipts.CanPay(player, products.Find(pack.Product)) ? 0 : pack.PopUps,
        limitNum = pack.Limit,
        buyNum = claims.CountOf(player, Bought(Season.IdOf(pack.Id, season.Number))),
        sort = place,
        expireTimeSpan = season.End?.ToUnixTimeSeconds() ?? long.MaxValue / 1000,
        rewardConfig = [.. Inside(player, pack, Season.IdOf(pack.Id, season.Number)).Select((gift, order) => new PreferentialGiftPackDetailConfigModel
        {
            rewardType = (int)Gifts.TypeOf(gift),
            rewardKey = gift.Id,
            rewardValue = gift.Count,
            rewardUrl = gifts.PictureOf(gift),
            isFocus = order == 0,
            sort = order,
        })],
    };

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.PreferentialGiftPack)
            purchase.Sell(offers.Discounts.Any(pack => pack.Product == purchase.Product.Id && pack.Season.At(clock.Today) is { } season && Season.IdOf(pack.Id, season.Number) is var id
                && purchase.Order?.Gift == id && claims.CountOf(purchase.Player, Bought(id)) + purchase.Waiting < pack.Limit));
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.PreferentialGiftPack)
            return;
        var pack = offers.Discounts.First(pack => pack.Product == sale.Product.Id);
        var id = (int)(sale.Prepared?.Gift ?? Season.IdOf(pack.Id, 0));
        var inside = gifts.For(sale.Player, pack.Gifts);
        claims.Add(sale.Player, Bought(id));
        sale.HandOut(new { id, buyNum = claims.CountOf(sale.Player, Bought(id)), rewardModels = gifts.Results(inside) }, inside.Select(static gift => gift.Amount));
    }
}

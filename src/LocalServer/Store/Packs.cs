using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The packs on the shelf. Each comes back with its season, with a number of its own, and can then be had again.</summary>
sealed class Packs(Offers offers, Products products, Gifts gifts, Claims claims, Accounts accounts, Purse purse, ServerClock clock)
{
    const int SeasonsOfPack = 1_000_000;

    enum Kind
    {
        Draw = 1,
        Pack = 2,
    }

    enum Price
    {
        Free = 1,
        Diamonds = 2,
        Money = 3,
    }

    [Post(VornaSwaggerProtocal.AccountShopGiftPackModels)]
    public List<AccountShopGiftPackModel> List(ShopGiftPackParamModel request, ApiCall call) =>
        [.. offers.Packs.Select((pack, place) => ToModel(call.PlayerId, pack, place)).OfType<AccountShopGiftPackModel>()];

    AccountShopGiftPackModel? ToModel(int player, PackPlan pack, int place) => pack.Season.At(clock.Today) is not { } season ? null : new()
    {
        packId = IdOf(pack, season.Number),
        configId = pack.Id,
        type = (int)(pack.Chances.Count > 0 ? Kind.Draw : Kind.Pack),
        productId = pack.Product,
        spentType = (int)(pack.Product > 0 ? Price.Money : pack.Diamonds > 0 ? Price.Diamonds : Price.Free),
        spentCount = pack.Diamonds,
        expireTimeSpan = season.End?.ToUnixTimeSeconds() ?? 0,
        limitNum = pack.Limit,
        buyNum = claims.CountOf(player, NameOf(IdOf(pack, season.Number))),
        discount = gifts.ValueOf(pack.Gifts, products.Find(pack.Product)?.Cents ?? 0),
        sort = place,
        languageConfig = [.. pack.Name.All.Select(static name => new ShopGiftPackLanguageConfigModel { languageId = name.Language, title = name.Text })],
        rewardTitle = pack.About.In(accounts.LanguageOf(player)),
        rewardConfig = [.. Inside(player, pack, season.Number).Select(gift => new ShopGiftPackRewardConfigModel
        {
            rewardType = (int)Gifts.TypeOf(gift),
            rewardId = gift.Id,
            rewardCount = gift.Days > 0 ? gift.Days : gift.Count,
            propType = gift.Days,
            rewardImgUrl = gifts.PictureOf(gift),
        })],
    };

    /// <summary>What was bought stands there as he got it.</summary>
    List<Gift> Inside(int player, PackPlan pack, int season) =>
        claims.CountOf(player, NameOf(IdOf(pack, season))) < pack.Limit ? gifts.For(player, pack.Gifts) : gifts.Bought(player, pack.Product, pack.Gifts);

    static long IdOf(PackPlan pack, int season) => (long)pack.Id * SeasonsOfPack + season;

    static string NameOf(long id) => $"pack {id}";

    /// <summary>The pack of this number, while its season lasts and one is left.</summary>
    PackPlan? FindOpen(int player, long id, int waiting = 0) => offers.Packs.FirstOrDefault(pack =>
        pack.Season.At(clock.Today) is { } season && IdOf(pack, season.Number) == id && claims.CountOf(player, NameOf(id)) + waiting < pack.Limit);

    [Post(VornaSwaggerProtocal.AccountShopDailydraw)]
    public Answer<AccountShopGiftPackRewardModel> Draw(ShopDailydrawParamModel request, ApiCall call)
    {
        if (offers.Packs.FirstOrDefault(pack => pack.Id == request.configId) is not { Chances.Count: > 0 } pack || pack.Season.At(clock.Today) is not { } season
            || FindOpen(call.PlayerId, IdOf(pack, season.Number)) == null)
            return Refusal.SoldOut;
        return Give(call.PlayerId, pack, IdOf(pack, season.Number), Chance.Draw(pack.Chances, Random.Shared).Gifts);
    }

    [Post(VornaSwaggerProtocal.AccountShopGiftPackReceived)]
    public Answer<AccountShopGiftPackRewardModel> Take(ShopGiftPackReceivedParamModel request, ApiCall call) =>
        FindOpen(call.PlayerId, request.packId) is { Product: 0, Chances.Count: 0 } pack ? Give(call.PlayerId, pack, request.packId, gifts.For(call.PlayerId, pack.Gifts)) : Refusal.SoldOut;

    Answer<AccountShopGiftPackRewardModel> Give(int player, PackPlan pack, long id, IReadOnlyList<Gift> content)
    {
        var key = $"{NameOf(id)} {claims.CountOf(player, NameOf(id)) + 1}";
        if (purse.Trade(player, key, Reason.Shop, [Amount.Diamonds(pack.Diamonds)], content.Select(static gift => gift.Amount)) != Payment.Done)
            return Refusal.TooFewDiamonds;
        return Note(player, pack, id, content);
    }

    AccountShopGiftPackRewardModel Note(int player, PackPlan pack, long id, IReadOnlyList<Gift> content)
    {
        claims.Add(player, NameOf(id));
        return new() { packId = id, receiveNum = claims.CountOf(player, NameOf(id)), limitNum = pack.Limit, rewardModels = gifts.Treasures(content) };
    }

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.SpecialOfferGiftPack)
            purchase.Sell(purchase.Order is { } order && FindOpen(purchase.Player, order.Gift, purchase.Waiting)?.Product == purchase.Product.Id);
    }

    /// <summary>Whoever has paid gets his pack, also when it ended meanwhile.</summary>
    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.SpecialOfferGiftPack)
            return;
        var pack = offers.Packs.First(pack => pack.Product == sale.Product.Id);
        var id = sale.Prepared?.Gift ?? IdOf(pack, pack.Season.At(clock.Today)?.Number ?? 0);
        var inside = gifts.For(sale.Player, pack.Gifts);
        sale.HandOut(Note(sale.Player, pack, id, inside), inside.Select(static gift => gift.Amount));
    }
}

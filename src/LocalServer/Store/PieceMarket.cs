using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Packs with parts of skins. The buyer chooses some of those that lie in the pack; each week other ones do.</summary>
sealed class PieceMarket(GoodsCatalogue goods, Gifts gifts, SkinFiles files, Claims claims, Purse purse, Wardrobe wardrobe, ServerClock clock)
{
    const int DaysOfWeek = 7;

    enum Price
    {
        Free = 0,
        Coins = 1,
        Diamonds = 2,
        Money = 9,
    }

    /// <param name="Offered">So many skins lie in it, of which the buyer takes some.</param>
    /// <param name="Cost">Coins or diamonds, or the product that is sold for money.</param>
    sealed record Pack(int Id, int Choice, int Offered, int Parts, int[] Qualities, int Limit, Price Price, int Cost = 0, bool IsDaily = false);

    static readonly Pack[] packs =
    [
        new(1, 1, 1, 2, [1], 1, Price.Free, IsDaily: true),
        new(2, 3, 10, 5, [2, 3], 3, Price.Diamonds, 120),
        new(3, 2, 6, 3, [1], 5, Price.Coins, 6000),
        new(4, 3, 9, 10, [3, 4], 1, Price.Money, 370),
    ];

    static readonly GoodsKind[] kinds = [GoodsKind.Dice, GoodsKind.Pieces, GoodsKind.Boards];

    int Week => clock.Today.Week.DayNumber;

    /// <summary>Others tomorrow, or next week.</summary>
    Good[] In(Pack pack) => In(pack, Week);

    Good[] In(Pack pack, int week)
    {
        var shelf = kinds.SelectMany(goods.Of).Where(good => pack.Qualities.Contains(good.Quality) && good is { Parts: > 1, Vip: 0, Royal: 0, League: 0 }).ToArray();
        var from = pack.IsDaily ? clock.Today.DayNumber : week / DaysOfWeek * pack.Offered;
        return [.. Enumerable.Range(from, Math.Min(pack.Offered, shelf.Length)).Select(place => shelf[place % shelf.Length])];
    }

    /// <summary>Clients choose the first ones for him: those that he still lacks. For money the order says which ones he has chosen, and stays.</summary>
    IEnumerable<Good> Offer(Pack pack, int player) => pack.Price == Price.Money ? In(pack) : In(pack).OrderBy(good => wardrobe.Has(player, good.Kind, good.Id));

    string NameOf(Pack pack) => NameOf(pack, Week);

    string NameOf(Pack pack, int week) => $"parts {pack.Id} {(pack.IsDaily ? clock.Today : new GameDay(week)):O}";

    bool IsLeft(int player, Pack pack, int waiting = 0) => claims.CountOf(player, NameOf(pack)) + waiting < pack.Limit;

    DateTimeOffset End => clock.Today.Week.AddDays(DaysOfWeek).Start;

    [Get(VornaSwaggerProtocal.SkinGiftPackConfig, BeforeLogin = true)]
    public SkinGiftPackConfigModel Tell() => new()
    {
        id = Week,
        isShowEnter = true,
        beginTimeSpan = clock.Today.Week.Start.ToUnixTimeSeconds(),
        endTimeSpan = End.ToUnixTimeSeconds(),
    };

    [Post(VornaSwaggerProtocal.AccountSkinGiftPack)]
    public AccountSkinGiftPackModel List(ApiCall call) => new()
    {
        id = Week,
        endTimeSpan = End.ToUnixTimeSeconds(),
        infoModels = [.. packs.Select((pack, place) => new SkinGiftPackInfoModel
        {
            id = pack.Id,
            packId = Week,
            productId = pack.Price == Price.Money ? pack.Cost : 0,
            choiceNum = pack.Choice,
            spentType = (int)pack.Price,
            spentAmount = pack.Price == Price.Money ? 0 : pack.Cost,
            sort = place,
            isDaily = pack.IsDaily,
            limitNum = pack.Limit,
            buyNum = claims.CountOf(call.PlayerId, NameOf(pack)),
            canBuy = IsLeft(call.PlayerId, pack),
            detailConfig = [.. Offer(pack, call.PlayerId).Select((good, at) => new SkinGiftPackDetailModel
            {
                skinId = good.Id,
                fragmentCount = pack.Parts,
                fragmentImageUrl = files.PictureOf(good),
                skinQuality = good.Quality,
                skinType = (int)good.Kind,
                sort = at,
            })],
        })],
    };

    static Gift[] Content(Pack pack, IEnumerable<Good> chosen) => [.. chosen.Select(good => new Gift { Kind = GoodsKind.SkinParts, Id = good.Id, Count = pack.Parts })];

    [Post(VornaSwaggerProtocal.SkinGiftPackReceived)]
    public Answer<SkinGiftPackRewardModel> Take(ApiCall call, SkinGiftPackReceivedParamModel request)
    {
        var pack = Array.Find(packs, pack => pack.Id == request.giftPackId);
        if (pack is null or { Price: Price.Money } || request.activityId != Week || !IsLeft(call.PlayerId, pack))
            return Refusal.SoldOut;
        var chosen = In(pack).Where(good => request.skinIds?.Contains(good.Id) == true).ToArray();
        if (chosen.Length != pack.Choice)
            return Refusal.NotNow;
        var price = pack.Price == Price.Coins ? Amount.Coins(pack.Cost) : Amount.Diamonds(pack.Cost);
        var content = Content(pack, chosen);
        return purse.Trade(call.PlayerId, $"{NameOf(pack)} {claims.CountOf(call.PlayerId, NameOf(pack)) + 1}", Reason.Shop, [price], content.Select(static gift => gift.Amount)) == Payment.Done
            ? Note(call.PlayerId, pack, Week, content) : pack.Price == Price.Coins ? Refusal.TooFewCoins : Refusal.TooFewDiamonds;
    }

    SkinGiftPackRewardModel Note(int player, Pack pack, int week, IEnumerable<Gift> content)
    {
        claims.Add(player, NameOf(pack, week));
        return new() { rewardModels = gifts.Results(content), buyNum = claims.CountOf(player, NameOf(pack)), canBuy = IsLeft(player, pack) };
    }

    // For money. The order's index has a bit for each skin that was chosen.

    static Pack? PackOf(Product product) => product.Type == GoodsType.SkinGift ? Array.Find(packs, pack => pack.Price == Price.Money && pack.Cost == product.Id) : null;

    /// <summary>A choice is one of a week: in the next one the same bits mean other skins.</summary>
    [Hears]
    void Check(Purchase purchase)
    {
        if (PackOf(purchase.Product) is { } pack)
            purchase.Sell(purchase.Order?.Activity == Week && IsLeft(purchase.Player, pack, purchase.Waiting));
    }

    /// <summary>What was paid for is handed out as it was then, however late that is.</summary>
    [Hears]
    void HandOut(Sale sale)
    {
        if (PackOf(sale.Product) is not { } pack)
            return;
        var week = sale.Prepared?.Activity ?? Week;
        var inside = In(pack, week);
        var chosen = inside.Where((_, place) => ((sale.Prepared?.Index ?? 0) >> place & 1) == 1).ToArray();
        var content = Content(pack, chosen.Length == pack.Choice ? chosen : inside.Take(pack.Choice));
        sale.HandOut(Note(sale.Player, pack, week, content), content.Select(static gift => gift.Amount));
    }
}

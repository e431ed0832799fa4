using System.Text.Json;
using TravelFunGame;
using VornaSwagger;
using ErrorCode = Common.ErrorCode;
using GoodsType = GameHall.GoodsType;
using OperateResult = Common.OperateResult;

namespace Vorna.LocalServer.Travel;

/// <summary>The packs that travellers are offered: for a day, for a contest, at a stop, one after the other, and in the store.</summary>
[Service]
sealed class RoadPacks(
    Road road, Travellers travellers, Chains chains, Claims claims, Gifts gifts, Accounts accounts, Purse purse, Products products, Receipts receipts, GatewayPlayers gateway, ServerClock clock, ServerOptions options)
{
    const int SeasonsOfPack = 1_000_000;

    const int LongestSeason = 10;

    enum Price
    {
        Free = 0,
        Money = 1,
        Diamonds = 2,
    }

    static readonly TimeSpan soon = TimeSpan.FromSeconds(1);

    readonly HashSet<int> watched = [];

    readonly Lazy<PackRules> rules = new(() => DataFile.Read<PackRules>(options, "Travel/packs.json") ?? new());

    public PackRules Rules => rules.Value;

    /// <summary>A pack as somebody has it before him.</summary>
    /// <param name="Number">Which time it is; of a stop's pack the stop.</param>
    /// <param name="HasBegun">The clock of a contest's pack runs from his first look on.</param>
    sealed record Offer(PackRules.Pack Pack, int Number, DateTimeOffset Begin, DateTimeOffset End, bool HasBegun = true)
    {
        public long Id => (long)Pack.Id * SeasonsOfPack + Number;

        public string Name => $"road pack {Id}";
    }

    IEnumerable<Offer> OffersFor(int player) => travellers.Find(player) is not { } traveller ? []
        : Rules.Packs.Where(pack => pack.Car <= traveller.Car).Select(pack => Find(traveller, pack)).OfType<Offer>();

    Offer? Find(Traveller traveller, PackRules.Pack pack)
    {
        if (pack.Kind == GiftPackType.AchievementType)
            return FindAtStop(traveller, pack);
        if (pack.Season.At(clock.Today) is not var (number, end))
            return null;
        var offer = new Offer(pack, number, clock.Today.Start, end ?? clock.Today.AddDays(LongestSeason).Start);
        if (pack.Kind != GiftPackType.ActivityType)
            return offer;
        var seen = claims.TimeOf(traveller.Player, $"{offer.Name} seen");
        return offer with { HasBegun = seen != null, End = seen?.AddHours(pack.Hours) is { } over && over < offer.End ? over : offer.End };
    }

    /// <summary>Some hours long the last photo stop has a pack of its own.</summary>
    Offer? FindAtStop(Traveller traveller, PackRules.Pack pack)
    {
        var stop = traveller.Stop - (traveller.Stop + 4) % 5;
        if (stop < 1 || travellers.VisitOf(traveller.Player, stop) is not { } visit)
            return null;
        var begin = DateTimeOffset.FromUnixTimeMilliseconds(visit.Time);
        return begin.AddHours(pack.Hours) > clock.Now ? new(pack, stop, begin, begin.AddHours(pack.Hours)) : null;
    }

    Offer? Find(int player, long id) => OffersFor(player).FirstOrDefault(offer => offer.Id == id);

    bool IsLeft(int player, Offer offer, int waiting = 0) => offer.End > clock.Now && claims.CountOf(player, offer.Name) + waiting < offer.Pack.Limit;

    // As the client is told

    GiftInfo Describe(int player, Offer offer)
    {
        var pack = offer.Pack;
        return new()
        {
            giftKpId = offer.Id,
            giftConfigId = pack.Title,
            giftPackType = pack.Kind,
            beginTime = offer.Begin.ToUnixTimeMilliseconds(),
            endTime = offer.End.ToUnixTimeMilliseconds(),
            maxBuyCount = pack.Limit,
            buyCount = claims.CountOf(player, offer.Name),
            productId = pack.Product,
            Sort = pack.Id,
            rewardJson = Write([.. pack.Gifts.Select(gift => ToBox([gift], isClosed: false)), .. pack.Box.Count > 0 ? [ToBox(pack.Box, isClosed: true)] : Array.Empty<GiftPackRewardConfig>()]),
            imgConfigJson = Pictures(pack.Picture),
            popConfigJson = JsonSerializer.Serialize(CanPay(player, pack.Product, pack.Diamonds) ? pack.Pop : new(), JsonText.Options),
            payType = (int)(pack.Product > 0 ? Price.Money : pack.Diamonds > 0 ? Price.Diamonds : Price.Free),
            payNum = pack.Diamonds,
            resetTime = offer.HasBegun,
            extendData = pack.Kind == GiftPackType.AchievementType ? road.Stops[offer.Number - 1].Names[Math.Clamp(accounts.LanguageOf(player), 1, 4) - 1] : "",
        };
    }

    /// <summary>What opens by itself is for whoever can pay it.</summary>
    /// <param name="product">0 for what costs no money.</param>
    bool CanPay(int player, int product, int diamonds = 0) => purse.BalanceOf(player).Diamonds >= diamonds && (product == 0 || receipts.CanPay(player, products.Find(product)));

    string Pictures(string picture) => JsonSerializer.Serialize(
        Languages.Codes.Select((_, language) => new GiftMultiImageUrl { languageId = language + 1, titleImageUrl = "", bottomImageUrl = "", entranceImageUrl = road.AddressOf(picture) }), JsonText.Options);

    static string Write(IReadOnlyList<GiftPackRewardConfig> boxes) => JsonSerializer.Serialize(boxes, JsonText.Options);

    GiftPackRewardConfig ToBox(IEnumerable<Gift> content, bool isClosed) => new()
    {
        showBox = isClosed,
        boxImgUrl = isClosed ? road.AddressOf("present") : "",
        rewards = [.. content.Select((gift, place) => new RewardConfig { type = (int)Gifts.TypeOf(gift), imgUrl = gifts.PictureOf(gift), value = gift.Id, count = Gifts.CountOf(gift), sort = place })],
    };

    GiftInfo Describe(int player, Chains.Open chain)
    {
        var taken = chains.TakenBy(player, chain);
        var sold = new GiftInfo
        {
            giftKpId = chain.Id,
            giftConfigId = 1,
            giftPackType = GiftPackType.LinkType,
            beginTime = clock.Today.Start.ToUnixTimeMilliseconds(),
            endTime = (chain.End ?? clock.Today.AddDays(LongestSeason).Start).ToUnixTimeMilliseconds(),
            Sort = chain.Plan.Id,
            imgConfigJson = Pictures("present"),
            popConfigJson = JsonSerializer.Serialize(new GiftPackPopConfig { loginPop = CanPay(player, chain.Plan.Links.ElementAtOrDefault(taken)?.Product ?? 0), frequency = 1, popCount = 1 }, JsonText.Options),
            payType = (int)Price.Money,
        };
        sold.giftInfoLinks.AddRange(chain.Plan.Links.Select((link, place) => new GiftInfoLink
        {
            giftLinkKpId = chain.LinkId(place),
            giftLinkConfigId = chain.LinkId(place),
            rewardJson = Write([.. link.Gifts.Select(gift => ToBox([gift], isClosed: false)), .. link.Box is { } box ? [ToBox(box, isClosed: true)] : Array.Empty<GiftPackRewardConfig>()]),
            Status = place < taken ? GiftStatus.Purchased : GiftStatus.NotPurchased,
            productId = link.Product,
            Free = link.Product == 0,
        }));
        return sold;
    }

    IEnumerable<Chains.Open> ChainsOnTheRoad => chains.Running.Where(static chain => chain.Plan.IsOnTheRoad);

    IEnumerable<Chains.Open> ChainsFor(int player) => travellers.Find(player) is { Car: > 0 } ? ChainsOnTheRoad : [];

    /// <summary>A new pack opens by itself; one that was there at the start only as its plan says.</summary>
    [Hears]
    void Show(CameOnTheRoad now)
    {
        gateway.Send(now.Player, new PushGiftInfoResponse
        {
            pushType = PushGiftInfoResponse.PushType.LoginPush,
            displayConfig = JsonSerializer.Serialize(Rules.Display, JsonText.Options),
            giftInfoes = [.. OffersFor(now.Player).Where(offer => IsLeft(now.Player, offer)).Select(offer => Describe(now.Player, offer)), .. ChainsFor(now.Player).Select(chain => Describe(now.Player, chain))],
        });
        WatchForNewDay(now.Player);
    }

    /// <summary>Whoever plays on into the next day sees what it brings.</summary>
    void WatchForNewDay(int player)
    {
        if (!watched.Add(player))
            return;
        clock.At(clock.Today.Next.Start + soon, () =>
        {
            watched.Remove(player);
            if (!gateway.Has(player, GatewayGame.Travel))
                return;
            var yesterday = clock.Today.AddDays(-1);
            ShowNew(player, offer => offer.Begin == clock.Today.Start && offer.Pack.Season.At(yesterday)?.Number != offer.Number,
                ChainsFor(player).Where(chain => chain.Plan.Season.At(yesterday)?.Number != chain.Number));
            WatchForNewDay(player);
        });
    }

    [Hears]
    void Show(ReachedStop now) => ShowNew(now.Player, offer => offer.Pack.Kind == GiftPackType.AchievementType && offer.Number == now.Stop);

    /// <summary>With the first car that he buys, chains are for him too.</summary>
    [Hears]
    void Show(GotCar now) => ShowNew(now.Player, offer => offer.Pack.Car == now.Car && offer.Pack.Kind != GiftPackType.AchievementType, now.Car == 1 ? ChainsFor(now.Player) : null);

    void ShowNew(int player, Func<Offer, bool> isNew, IEnumerable<Chains.Open>? newChains = null)
    {
        var answer = new PushGiftInfoResponse
        {
            pushType = PushGiftInfoResponse.PushType.NewGiftPush,
            giftInfoes = [.. OffersFor(player).Where(offer => isNew(offer) && IsLeft(player, offer)).Select(offer => Describe(player, offer)), .. (newChains ?? []).Select(chain => Describe(player, chain))],
        };
        if (answer.giftInfoes.Count > 0)
            gateway.Send(player, answer);
    }

    [GatewayMessage(MessageTypeV2.FindGiftInfoCmd)]
    public void Tell(Connection from, FindGiftInfoRequest request)
    {
        var pack = Find(from.PlayerId, request.giftKpId) is { } offer ? Describe(from.PlayerId, offer)
            : ChainsOnTheRoad.FirstOrDefault(chain => chain.Id == request.giftKpId) is { } chain ? Describe(from.PlayerId, chain) : null;
        from.Send(new FindGiftInfoResponse { Result = pack == null ? OperateResult.Failed : OperateResult.Success, Code = pack == null ? ErrorCode.GiftPackageNotExist : ErrorCode.NoneErroe, giftInfo = pack });
    }

    [GatewayMessage(MessageTypeV2.FindBannerGiftInfoCmd)]
    public void TellBanners(Connection from, FindBannerGiftInfoRequest request)
    {
        from.Send(new FindBannerGiftInfoResponse
        {
            Result = OperateResult.Success,
            giftInfoes = [.. OffersFor(from.PlayerId).Where(offer => offer.Pack.Kind == GiftPackType.BannerType && IsLeft(from.PlayerId, offer)).Select(offer => Describe(from.PlayerId, offer))],
        });
    }

    /// <summary>He looks at a contest's pack for the first time.</summary>
    [GatewayMessage(MessageTypeV2.ResetTimeGiftCmd)]
    public void Begin(Connection from, ResetTimeGiftRequest request)
    {
        var offer = Find(from.PlayerId, request.giftKpId);
        var refusal = offer?.Pack.Kind != GiftPackType.ActivityType ? ErrorCode.GiftPackageNotExist : offer.HasBegun ? ErrorCode.GiftPackageTimeBeenReset : ErrorCode.NoneErroe;
        if (refusal == ErrorCode.NoneErroe)
        {
            claims.Add(from.PlayerId, $"{offer!.Name} seen");
            offer = Find(from.PlayerId, request.giftKpId);
        }
        from.Send(new ResetTimeGiftResponse
        {
            Result = refusal == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed,
            Code = refusal,
            giftKpId = request.giftKpId,
            endTime = offer?.End.ToUnixTimeMilliseconds() ?? 0,
            resetTime = true,
        });
    }

    // Buying

    /// <summary>Packs that are free or cost diamonds.</summary>
    [Post(VornaSwaggerProtocal.TravelFunGiftPackReceived)]
    public Answer<TravelFunOrderRewardModel> Take(TravelFunGiftPackReceiveParamModel request, ApiCall call)
    {
        if (Find(call.PlayerId, request.giftId) is not { Pack.Product: 0 } offer || !IsLeft(call.PlayerId, offer))
            return Refusal.SoldOut;
        var key = $"{offer.Name} {claims.CountOf(call.PlayerId, offer.Name) + 1}";
        if (purse.Trade(call.PlayerId, key, Reason.Shop, [Amount.Diamonds(offer.Pack.Diamonds)], offer.Pack.All.Select(static gift => gift.Amount)) != Payment.Done)
            return Refusal.TooFewDiamonds;
        return new TravelFunOrderRewardModel
        {
            giftPackId = offer.Id,
            giftPackConfigId = offer.Pack.Title,
            buyCount = claims.Add(call.PlayerId, offer.Name),
            rewardModels = gifts.OnTheRoad(offer.Pack.All),
        };
    }

    static bool IsSold(Product product) => product.Type is GoodsType.QuotaGift or GoodsType.BannerGift or GoodsType.ActivityGift or GoodsType.AchievementGift;

    [Hears]
    void Check(Purchase purchase)
    {
        if (IsSold(purchase.Product))
            purchase.Sell(purchase.Order is { } order && Find(purchase.Player, order.Gift) is { } offer && offer.Pack.Product == purchase.Product.Id && IsLeft(purchase.Player, offer, purchase.Waiting));
    }

    /// <summary>Whoever has paid gets his pack, also when it ended meanwhile.</summary>
    [Hears]
    void HandOut(Sale sale)
    {
        if (!IsSold(sale.Product) || Rules.Packs.FirstOrDefault(pack => pack.Product == sale.Product.Id) is not { } pack)
            return;
        var id = sale.Prepared?.Gift ?? (long)pack.Id * SeasonsOfPack;
        var bought = claims.Add(sale.Player, $"road pack {id}");
        sale.HandOut(new TravelPackPayRes { giftPackId = id, giftPackConfigId = pack.Title, buyCount = bought, rewardModels = gifts.Results(pack.All) }, pack.All.Select(static gift => gift.Amount));
    }
}

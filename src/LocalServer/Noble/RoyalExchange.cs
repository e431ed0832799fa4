using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Gives things for royal coins.</summary>
sealed class RoyalExchange(RoyalPlan plan, Royals royals, Purse purse, Claims claims, Gifts gifts, GoodsCatalogue goods, Database database, ServerClock clock)
{
    const int Unlimited = -1;

    /// <summary>How the client numbers things for rooms.</summary>
    const int Vehicle = 4001, MicRipple = 4003;

    [Post(VornaSwaggerProtocal.GetNobleExchangeItem)]
    public AccountNobleExchangeItemListModel List(ApiCall call)
    {
        var level = royals.LevelOf(call.PlayerId);
        return new()
        {
            nobleLevel = level,
            nobleCoin = royals.CoinsOf(call.PlayerId),
            nowTimeSpan = clock.Seconds,
            items = [.. OffersFor(call.PlayerId).Select(offer => ToModel(offer, level, call.PlayerId))],
        };
    }

    /// <summary>There are no diamonds for royal coins, whatever he has already.</summary>
    IEnumerable<RoyalOffer> OffersFor(int player) => plan.Offers.Where(offer => SeasonOf(offer) != null)
        .Select(offer => offer with { Gift = gifts.For(player, offer.Gift) }).Where(static offer => offer.Gift.Kind != GoodsKind.Diamonds);

    (int Number, DateTimeOffset? End)? SeasonOf(RoyalOffer offer) => (offer.Season ?? new Season()).At(clock.Today);

    AccountNobleExchangeItemModel ToModel(RoyalOffer offer, int level, int player) => new()
    {
        itemId = offer.Id,
        price = offer.Price,
        nobleLevel = offer.Level,
        itemType = TypeOf(offer.Gift),
        itemKey = offer.Gift.Kind == GoodsKind.RoomBackgrounds ? offer.Gift.Id - GoodsCatalogue.FirstBackground : offer.Gift.Id,
        propType = (int)(GoodOf(offer.Gift)?.Kind ?? 0),
        roomGoodsType = offer.Gift.Kind switch { GoodsKind.MicRipples => MicRipple, GoodsKind.RoomCars => Vehicle, _ => 0 },
        linkGoodsId = offer.Gift.Id,
        tags = offer.Tag == 0 ? [] : [(int)offer.Tag],
        itemUrl = gifts.PictureOf(offer.Gift),
        itemCount = offer.Gift.Count,
        buyCount = claims.CountOf(player, ClaimOf(offer)),
        limit = offer.Limit == 0 ? Unlimited : offer.Limit,
        endTimeSpan = SeasonOf(offer)?.End?.ToUnixTimeSeconds() ?? 0,
        sort = offer.Id,
        isUnlock = level >= offer.Level ? 1 : 0,
        tipsLanguageList = [.. plan.Ask.All.Select(text => new NobleExchangeItemLanguageModel { languageId = text.Language, title = NameOf(offer.Gift, text.Language), content = $"{text.Text}\n{gifts.UseOf(offer.Gift).In(text.Language)}".TrimEnd() })],
        jsonConfig = new JsonObject { ["Animation"] = GoodOf(offer.Gift)?.Config?.ContainsKey("moves") == true ? 1 : 0, ["Days"] = offer.Gift.Days }.ToJsonString(),
    };

    Good? GoodOf(Gift gift) => gift.Kind == GoodsKind.SkinParts ? goods.All.FirstOrDefault(good => good.Id == gift.Id && good.Parts > 1) : goods.Find(gift.Kind, gift.Id);

    string NameOf(Gift gift, int language) => GoodOf(gift) is { } good ? new[] { "en", "ar", "es", "pt" }[language - 1] is var name ? good.Name[name] : "" : "";

    static int TypeOf(Gift gift) => (int)(GoodsTraits.Of(gift.Kind).Exchange ?? 0);

    /// <summary>Limits begin anew with each month.</summary>
    string ClaimOf(RoyalOffer offer) => $"exchange {offer.Id} {clock.Today:yyyy-MM}";

    [Post(VornaSwaggerProtocal.NobleExchange)]
    public Answer<List<AccountNobleExchangeModel>> Exchange(AccountNobleExchangeParamModel request, ApiCall call)
    {
        if (OffersFor(call.PlayerId).FirstOrDefault(offer => offer.Id == request.itemId) is not { } offer || offer.Limit > 0 && claims.CountOf(call.PlayerId, ClaimOf(offer)) >= offer.Limit)
            return Refusal.SoldOut;
        if (royals.LevelOf(call.PlayerId) < offer.Level
            || purse.Trade(call.PlayerId, Reason.RoyalExchange, [new Amount(GoodsKind.RoyalCoins, Count: offer.Price)], offer.Gift.Amount) != Payment.Done)
            return Refusal.NotNow;
        claims.Add(call.PlayerId, ClaimOf(offer));
        return new List<AccountNobleExchangeModel>
        {
            new() { itemId = offer.Id, itemType = TypeOf(offer.Gift), itemCount = offer.Gift.Count, itemValue = offer.Gift.Id, itemUrl = gifts.PictureOf(offer.Gift), price = offer.Price },
        };
    }

    [Post(VornaSwaggerProtocal.NobleExchangeRecord)]
    public List<AccountNobleExchangeRecordModel> Records(ApiCall call) => database.Read($"""
        SELECT thing.kind, thing.id, thing.count, thing.time, -paid.count
        FROM goods_changes thing JOIN goods_changes paid ON paid.player = thing.player AND paid.key = thing.key AND paid.kind = {GoodsKind.RoyalCoins}
        WHERE thing.player = {call.PlayerId} AND thing.reason = {Reason.RoyalExchange} AND thing.kind <> {GoodsKind.RoyalCoins}
        ORDER BY thing.number DESC LIMIT 100
        """, row => ToRecord(new Gift { Kind = (GoodsKind)row.GetInt32(0), Id = row.GetInt32(1), Count = row.GetInt32(2) }, row.GetInt64(3) / 1000, row.GetInt32(4)));

    AccountNobleExchangeRecordModel ToRecord(Gift gift, long time, int price) => new()
    {
        itemId = gift.Id,
        itemType = TypeOf(gift),
        itemCount = gift.Count,
        itemUrl = gifts.PictureOf(gift),
        price = price,
        exchangeTime = time,
    };
}

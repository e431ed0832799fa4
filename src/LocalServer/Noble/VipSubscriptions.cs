using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Sells VIP by the month. A subscription goes on by itself as long as there is play money, until its owner stops it. Nothing that was paid is lost:
/// whoever goes up gets the rest of his month in time of the higher level.
/// </summary>
sealed class VipSubscriptions(Vips vips, Purse purse, Products products, Receipts receipts, Claims claims, Gifts gifts, OnlinePlayers online, LateBookings late, Database database, ServerClock clock)
{
    const string GiftTaken = "vip gift", GiftsHad = "vip gifts", Renews = "vip renews", Month = "vip month";

    /// <summary>The client's number for a gift that is drawn.</summary>
    const int OneOfThese = 40;

    [Post(VornaSwaggerProtocal.AccountVipInfo)]
    public AccountVipModel Info(ApiCall call)
    {
        if (vips.SubscriptionOf(call.PlayerId) is not { } subscription)
            return new() { isReceived = true, expireTimeSpan = -1 };
        return new()
        {
            isVip = true,
            vipId = subscription.Id,
            expireTimeSpan = subscription.Until?.ToUnixTimeSeconds() ?? 0,
            isReceived = claims.CountOf(call.PlayerId, GiftTaken) > 0,
            skinChestSpeed = vips.Levels[subscription.Id].Chests,
            isRenewing = claims.CountOf(call.PlayerId, Renews) > 0,
        };
    }

    [Get(VornaSwaggerProtocal.VipSubscriptionConfigs, BeforeLogin = true)]
    public List<VipSubscriptionConfigModel> Tell() =>
    [
        .. vips.Levels.Index().Skip(1).Select(level => new VipSubscriptionConfigModel
        {
            id = level.Index,
            vipId = level.Index,
            rewardModels = [.. gifts.Results(level.Item.Gifts).Select(static (gift, place) => new VipSubscriptionRewardConfigModel
            {
                rewardType = gift.rewardType,
                rewardValue = gift.rewardId,
                rewardCount = gift.rewardCount,
                rewardUrl = gift.rewardImgUrl,
                sort = place,
            }), .. OfferPool(level.Item.Pool)],
        }),
    ];

    IEnumerable<VipSubscriptionRewardConfigModel> OfferPool(IReadOnlyList<Gift> pool)
    {
        var shown = gifts.Results(pool);
        if (shown.Count > 0)
            yield return new()
            {
                rewardType = OneOfThese,
                rewardCount = pool[0].Count,
                rewardUrl = shown[0].rewardImgUrl,
                sort = int.MaxValue,
                skinPoolModels = [.. shown.Select(static (gift, place) => new VipSubscriptionSkinPoolConfigModel { skinId = gift.rewardId, weight = 1, fragmentImageUrl = gift.rewardSkinFragmentImageUrl, sort = place })],
            };
    }

    /// <summary>Whether it goes on by itself after this month.</summary>
    [Post(VornaSwaggerProtocal.VipRenewal)]
    public AccountVipModel SetRenewal(VipRenewalParamModel request, ApiCall call)
    {
        if (request.isRenewing)
            claims.Add(call.PlayerId, Renews);
        else
            claims.Forget(call.PlayerId, Renews);
        return Info(call);
    }

    [Post(VornaSwaggerProtocal.AccountVipReceiveReward)]
    public Answer<List<TreasureInfoModel>> TakeGift(VipRewardReceivedParamModel request, ApiCall call) =>
        vips.SubscriptionOf(call.PlayerId) is { } subscription && Give(call.PlayerId, subscription.Id) is { Count: > 0 } given
            ? gifts.Treasures(given) : Refusal.NotNow;

    /// <summary>None when he has them already.</summary>
    IReadOnlyList<Gift> Give(int player, int level)
    {
        if (claims.CountOf(player, GiftTaken) > 0)
            return [];
        var given = DrawGifts(level);
        if (!purse.Give(player, $"vip gifts {claims.Add(player, GiftsHad)}", Reason.Vip, given.Select(static gift => gift.Amount)))
            return [];
        claims.Add(player, GiftTaken);
        return given;
    }

    IReadOnlyList<Gift> DrawGifts(int level)
    {
        var (always, pool) = (vips.Levels[level].Gifts, vips.Levels[level].Pool);
        return pool.Count == 0 ? always : [.. always, pool[Random.Shared.Next(pool.Count)]];
    }

    int LevelSoldBy(Product product) => vips.Levels.Index().FirstOrDefault(level => level.Index > 0 && level.Item.Product == product.Id).Index;

    int CentsOf(int level) => products.Find(vips.Levels[level].Product)?.Cents ?? 1;

    /// <summary>Before anybody pays: nobody needs what he has, or less.</summary>
    [Hears]
    void Refuse(Purchase purchase)
    {
        if (LevelSoldBy(purchase.Product) is > 0 and var level && (level <= vips.LevelOf(purchase.Player) || purchase.Waiting > 0))
            purchase.Refuse(Refusal.HasSubscription);
    }

    [Hears]
    void HandOut(Sale sale)
    {
        var sold = LevelSoldBy(sale.Product);
        if (sold == 0)
            return;
        var before = vips.SubscriptionOf(sale.Player);
        claims.Add(sale.Player, Renews);
        var level = Math.Max(sold, before?.Id ?? 0);
        Remember(sale.Player, level);
        var time = (clock.Now.AddMonths(1) - clock.Now) * CentsOf(sold) / CentsOf(level);
        var subscription = new Amount(GoodsKind.Vip, level, For: time);
        if (sold < level)
        {
            // He went up before he fetched this month: it brings its own gifts, and its price in time of the higher level.
            sale.HandOut(true, [subscription, .. DrawGifts(sold).Select(static gift => gift.Amount)]);
            return;
        }
        if (before != null)
            Give(sale.Player, before.Id);
        claims.Forget(sale.Player, GiftTaken);
        if (before == null || before.Id == level)
            sale.HandOut(true, subscription);
        else
        {
            sale.Replace(new Amount(GoodsKind.Vip, before.Id, before.Count));
            sale.HandOut(true, subscription with { For = time + (before.Until!.Value - clock.Now) * CentsOf(before.Id) / CentsOf(level) });
        }
    }

    /// <summary>
    /// A month is over. The gifts that nobody collected come now, and the next month begins if it can be paid. While its owner is away it waits for him: nobody pays for months in
    /// which he wasn't here.
    /// </summary>
    [Hears]
    void End(GoodsChanged change)
    {
        if (change.Amounts.FirstOrDefault(static amount => amount is { Kind: GoodsKind.Vip, Count: < 0 }) is { } ended)
            late.Book(() => End(change.Player, ended.Id));
    }

    void End(int player, int level)
    {
        if (vips.LevelOf(player) > 0)
            return;
        Give(player, level);
        // The month itself may have ended by a clock that was ahead, and has begun all the same.
        if (claims.CountOf(player, Month) != level)
            Remember(player, level);
        GoOn(player);
    }

    /// <summary>Of which level his month is, until the next one can begin: also a server that was killed as it ended knows that it has to.</summary>
    void Remember(int player, int level)
    {
        claims.Forget(player, Month);
        claims.Add(player, Month, level);
    }

    /// <summary>At once, so that he still wears what came with it. On a full disk it waits until there is room.</summary>
    [Hears]
    void GoOn(CameOnline came)
    {
        if (database.IsInTransaction)
            GoOn(came.Player);
        else
            late.Book(() => GoOn(came.Player));
    }

    /// <summary>The machine's clock was at a time at which that month hadn't begun.</summary>
    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var player in online.Ids.ToArray())
            late.Book(() => GoOn(player));
    }

    void GoOn(int player)
    {
        if (!online.Has(player) || vips.LevelOf(player) > 0 || claims.CountOf(player, Month) is not (> 0 and var level) || claims.TimeOf(player, Month) > clock.Now)
            return;
        claims.Forget(player, Month);
        Give(player, level);
        Renew(player, level);
    }

    void Renew(int player, int level)
    {
        if (claims.CountOf(player, Renews) == 0 || products.Find(vips.Levels[level].Product) is not { } product || product.Cents > receipts.MoneyOf(player))
            return;
        var receipt = receipts.Write(player, $"renewal {clock.Milliseconds}", "", product, TimeSpan.Zero);
        receipts.Grant(receipt, new Sale(player, product, new GoogleOrderValidateV2ParamModel(), null));
        receipts.Confirm(player, receipt.Token);
    }
}

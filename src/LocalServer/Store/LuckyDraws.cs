using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A wheel for some days. Each purchase brings draws, and the server decides where the wheel stops.</summary>
sealed class LuckyDraws(Offers offers, Products products, Gifts gifts, Claims claims, Accounts accounts, WelcomePacks welcome, EventList events, Purse purse, Receipts receipts, ServerClock clock)
{
    /// <summary>The activity that opens the wheel by itself, and the page of the cup.</summary>
    const int OpensWheel = 2023, Cup = 2100;

    (DrawPlan Plan, int Number, DateTimeOffset? End)? Open => offers.LuckyDraw is { } plan && plan.Season.At(clock.Today) is { } season ? (plan, season.Number, season.End) : null;

    public bool IsOpen => Open != null;

    string Today => $"lucky draw purchases {clock.Today}";

    /// <summary>What was paid for and is left when the wheel closes waits until it comes back.</summary>
    const string Got = "lucky draws", Used = "lucky draws used";

    [Hears]
    void Show(EventsAsked asked)
    {
        if (Open is var (_, _, end))
            asked.Show(2023, end);
    }

    /// <summary>Each season had its own, and took with it what was left.</summary>
    [SchemaStep(36, "lucky draws of all seasons")]
    static void Unite(Database database) => database.Execute($"""
        INSERT INTO shop_claims SELECT player, {Got}, sum(count), max(time) FROM shop_claims WHERE offer GLOB 'lucky draws [0-9]*' GROUP BY player;
        INSERT INTO shop_claims SELECT player, {Used}, sum(count), max(time) FROM shop_claims WHERE offer GLOB 'lucky draws used [0-9]*' GROUP BY player;
        DELETE FROM shop_claims WHERE offer GLOB 'lucky draws [0-9]*' OR offer GLOB 'lucky draws used [0-9]*';
        """);

    int DrawsOf(int player) => claims.CountOf(player, Got) - claims.CountOf(player, Used);

    [Post(VornaSwaggerProtocal.AccountLuckydrawActivity)]
    public AccountLuckydrawActivityModel? Tell(ApiCall call)
    {
        if (Open is not var (plan, _, end))
            return null;
        var bought = claims.CountOf(call.PlayerId, Today);
        return new()
        {
            id = plan.Id,
            productId = plan.Product,
            discount = gifts.ValueOf(plan.Chances.MaxBy(chance => gifts.ValueOf(chance.Gifts, 100))!.Gifts, products.Find(plan.Product)?.Cents ?? 0),
            canBuy = bought < plan.Limit,
            buyNum = bought,
            drawNum = DrawsOf(call.PlayerId),
            limitNum = plan.Limit,
            isDaily = true,
            refreshTimeSpan = clock.Today.Next.Start.ToUnixTimeSeconds(),
            endTimeSpan = end?.ToUnixTimeSeconds() ?? long.MaxValue / 1000,
            rewardModels = [.. plan.Chances.Select((chance, place) => new LuckydrawActivityRewardModel
            {
                sort = place + 1,
                rewardConfig = [.. chance.Gifts.Select(gift => new LuckydrawActivityRewardConfigModel
                {
                    rewardType = (int)Gifts.TypeOf(gift),
                    rewardId = gift.Id,
                    rewardCount = gift.Count,
                    rewardImgUrl = gifts.PictureOf(gift),
                })],
            })],
        };
    }

    [PageFacts("wheel.html")]
    object? Facts() => offers.LuckyDraw is { } plan ? new { draws = plan.Draws, limit = plan.Limit } : null;

    [Post(VornaSwaggerProtocal.LuckydrawActivityDraw, GivesAgain = true)]
    public Answer<LuckydrawActivityDrawResultModel> Draw(LuckydrawActivityParamModel request, ApiCall call)
    {
        if (Open is not var (plan, _, _) || DrawsOf(call.PlayerId) < 1)
            return Refusal.SoldOut;
        var won = Chance.Draw(plan.Chances, Random.Shared);
        if (!purse.Give(call.PlayerId, $"{Used} {claims.Add(call.PlayerId, Used)}", Reason.Shop, won.Gifts.Select(static gift => gift.Amount)))
            return Refusal.SoldOut;
        return new LuckydrawActivityDrawResultModel
        {
            sort = plan.Chances.ToList().IndexOf(won) + 1,
            drawNum = DrawsOf(call.PlayerId),
            rewardModels = gifts.Treasures(won.Gifts),
        };
    }

    /// <summary>
    /// It shows itself once a day to those who have played, unless the welcome pack does: one offer at a login is enough. While the wheel is away, or costs more than somebody has,
    /// the cup tells of itself.
    /// </summary>
    [Post(VornaSwaggerProtocal.ActivityPopupInfoModels)]
    public List<ActivityPopupInfoModel> TellPopups(ApiCall call) => accounts.Find(call.PlayerId) is not { Games: > 0 } || welcome.HasOffer(call.PlayerId) ? []
        : Open is not var (plan, season, end) || DrawsOf(call.PlayerId) < 1 && !receipts.CanPay(call.PlayerId, products.Find(plan.Product)) ? events.PopupOf(Cup) is { } cup ? [cup] : [] :
    [
        new() { id = plan.Id * 1000 + season % 1000, activeType = OpensWheel, popType = 2, popDays = 1, popCount = 1, isActive = true, showEndTimeSpan = end?.ToUnixTimeSeconds() ?? 0 },
    ];

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.LuckyDraw)
            purchase.Sell(Open is var (plan, _, _) && claims.CountOf(purchase.Player, Today) + purchase.Waiting < plan.Limit);
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.LuckyDraw || offers.LuckyDraw is not { } plan)
            return;
        claims.Add(sale.Player, Today);
        claims.Add(sale.Player, Got, plan.Draws);
        var bought = claims.CountOf(sale.Player, Today);
        sale.HandOut(new { CanBuy = bought < plan.Limit, BuyNum = bought, DrawNum = DrawsOf(sale.Player) });
    }
}

using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The card that brings a gift on each day of a week.</summary>
sealed class WeekCards(Offers offers, Products products, Gifts gifts, Claims claims, Purse purse, ServerClock clock)
{
    const string Bought = "week card", Collected = "week card days";

    /// <summary>Whoever buys it so late in the evening may miss that day's gift, and has a day more for all of them.</summary>
    static readonly TimeSpan lastHour = TimeSpan.FromHours(1);

    [Post(VornaSwaggerProtocal.AccountWeekcard)]
    public AccountWeekcardModel Tell(ApiCall call) => ToModel(call.PlayerId);

    AccountWeekcardModel ToModel(int player)
    {
        if (offers.WeekCard is not { } card)
            return new();
        var until = EndOf(player, card);
        var isRunning = until > clock.Now;
        return new()
        {
            configModel = new()
            {
                productId = card.Product,
                discount = gifts.ValueOf(card.Gifts, products.Find(card.Product)?.Cents ?? 0) * card.Days,
                isEnabled = true,
                endTimeSpan = long.MaxValue / 1000,
                rewardConfig = [.. card.Gifts.Select(gift => new WeekcardRewardConfigModel
                {
                    rewardType = (int)Gifts.TypeOf(gift),
                    rewardId = gift.Id,
                    rewardCount = gift.Count,
                    rewardImgUrl = gifts.PictureOf(gift),
                })],
            },
            infoModel = !isRunning ? new() { totalNum = card.Days } : new()
            {
                totalNum = card.Days,
                num = claims.CountOf(player, Collected),
                isReceived = IsCollected(player),
                refreshTimeSpan = clock.Today.Next.Start.ToUnixTimeSeconds(),
                endTimeSpan = until!.Value.ToUnixTimeSeconds(),
            },
        };
    }

    /// <summary>One that was bought later than now, while the machine's clock was wrong, ends with its last gift.</summary>
    DateTimeOffset? EndOf(int player, WeekCardPlan card)
    {
        var hasAll = claims.CountOf(player, Collected) >= card.Days;
        if (claims.TimeOf(player, Bought) is not { } bought || bought > clock.Now && hasAll)
            return null;
        var end = GameDay.Of(bought + lastHour).AddDays(card.Days).Start;
        return hasAll && claims.TimeOf(player, Collected) is { } last && GameDay.Of(last).Next.Start is var tomorrow && tomorrow < end ? tomorrow : end;
    }

    string OfToday => $"week card {clock.Today}";

    /// <summary>Also when the day comes twice: the machine's clock was ahead.</summary>
    bool IsCollected(int player) => purse.Has(player, OfToday);

    [Post(VornaSwaggerProtocal.WeekcardRewardReceived)]
    public Answer<WeekcardRewardResultModel> Collect(ApiCall call)
    {
        if (offers.WeekCard is not { } card || !(EndOf(call.PlayerId, card) > clock.Now) || IsCollected(call.PlayerId) || claims.CountOf(call.PlayerId, Collected) >= card.Days
            || !purse.Give(call.PlayerId, OfToday, Reason.Shop, card.Gifts.Select(static gift => gift.Amount)))
            return Refusal.SoldOut;
        claims.Add(call.PlayerId, Collected);
        return new WeekcardRewardResultModel { receiveNum = claims.CountOf(call.PlayerId, Collected), rewardModels = gifts.Results(card.Gifts) };
    }

    /// <summary>A second one would take the rest of the first away.</summary>
    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.WeekCard)
            purchase.Sell(purchase.Waiting == 0 && offers.WeekCard is { } card && !(EndOf(purchase.Player, card) > clock.Now));
    }

    /// <summary>A new card begins a new week. Its first gift can be collected at once, unless today's came with the card before.</summary>
    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.WeekCard)
            return;
        claims.Forget(sale.Player, Bought);
        claims.Forget(sale.Player, Collected);
        claims.Add(sale.Player, Bought);
        sale.HandOut(ToModel(sale.Player));
    }
}

using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Packs for newcomers, which pay out day by day. They are offered after the first game.</summary>
sealed class WelcomePacks(Offers offers, Products products, Gifts gifts, Claims claims, Accounts accounts, Purse purse, Receipts receipts, ServerClock clock)
{
    const int NewplayerActivity = 1;

    static string Bought(WelcomePlan pack) => $"welcome pack {pack.Id}";

    static string Received(WelcomePlan pack, int day) => $"welcome pack {pack.Id} day {day}";

    [Post(VornaSwaggerProtocal.AccountSigninGiftPackModels)]
    public List<AccountSigninGiftPackModel> List(SigninGiftPackParamModel request, ApiCall call) =>
        [.. offers.Welcome.Where(pack => IsOpen(call.PlayerId, pack) || IsRunning(call.PlayerId, pack)).Select(pack => ToModel(call.PlayerId, pack))];

    [Post(VornaSwaggerProtocal.AccountShopActivityModels)]
    public List<AccountShopActivityModel> ListActivities(AccountShopActivityParamModel request, ApiCall call) =>
        [.. List(new(), call).Select(static pack => new AccountShopActivityModel { type = NewplayerActivity, id = pack.packId, giftPackInfo = JsonSerializer.Serialize(pack, JsonText.Options) })];

    public bool HasOffer(int player) => offers.Welcome.Any(pack => IsOpen(player, pack) && receipts.CanPay(player, products.Find(pack.Product)));

    DateTimeOffset EndOf(int player, WelcomePlan pack) => GameDay.Of(accounts.Find(player)!.Registered).AddDays(pack.Days).Start;

    bool IsOpen(int player, WelcomePlan pack) =>
        accounts.Find(player) is { Games: > 0 } && claims.CountOf(player, Bought(pack)) == 0 && EndOf(player, pack) > clock.Now;

    /// <summary>There is still something to come for him.</summary>
    bool IsRunning(int player, WelcomePlan pack) =>
        claims.CountOf(player, Bought(pack)) > 0 && Enumerable.Range(1, pack.Gifts.Count).Any(day => claims.CountOf(player, Received(pack, day)) == 0);

    /// <summary>The first gift is there on the day of the purchase. A purchase that lies ahead was made while the machine's clock was wrong: nobody waits until then for what he has paid.</summary>
    int DaysOpen(int player, WelcomePlan pack) =>
        claims.TimeOf(player, Bought(pack)) is not { } bought ? 0 : GameDay.Of(bought) > clock.Today ? pack.Gifts.Count : clock.Today - GameDay.Of(bought) + 1;

    AccountSigninGiftPackModel ToModel(int player, WelcomePlan pack)
    {
        var open = DaysOpen(player, pack);
        return new()
        {
            packId = pack.Id,
            productId = pack.Product,
            endTimeSpan = EndOf(player, pack).ToUnixTimeSeconds(),
            nextReceiveTimeSpan = clock.Today.Next.Start.ToUnixTimeSeconds(),
            discount = gifts.ValueOf([pack.Top, .. pack.Gifts.SelectMany(static day => day)], products.Find(pack.Product)?.Cents ?? 0),
            popupNum = open > 0 || receipts.CanPay(player, products.Find(pack.Product)) ? pack.PopUps : 0,
            signinNum = open,
            isBuy = open > 0,
            rewardConfig = ToReward((open > 0 ? gifts.Bought(player, pack.Product, [pack.Top]) : gifts.For(player, [pack.Top]))[0]),
            dayRewardConfig = [.. pack.Gifts.Select((day, place) => new SigninGiftPackDayRewardConfigModel
            {
                dayNum = place + 1,
                rewardConfig = [.. day.Select(ToReward)],
                isReceived = claims.CountOf(player, Received(pack, place + 1)) > 0,
                canReceive = place < open && claims.CountOf(player, Received(pack, place + 1)) == 0,
            })],
        };
    }

    SigninGiftPackRewardConfigModel ToReward(Gift gift) => new()
    {
        rewardType = (int)Gifts.TypeOf(gift),
        rewardId = gift.Id,
        rewardCount = gift.Count,
        rewardImgUrl = gifts.PictureOf(gift),
        rewardValueType = (int)gift.Kind,
    };

    [Post(VornaSwaggerProtocal.AccountSigninGiftPackReceived)]
    public Answer<AccountSigninGiftPackRewardModel> Collect(SigninGiftPackReceivedParamModel request, ApiCall call)
    {
        var (player, day) = (call.PlayerId, request.dayNum);
        if (offers.Welcome.FirstOrDefault(pack => pack.Id == request.packId) is not { } pack || day < 1 || day > Math.Min(pack.Gifts.Count, DaysOpen(player, pack))
            || !purse.Give(player, Received(pack, day), Reason.Shop, pack.Gifts[day - 1].Select(static gift => gift.Amount)))
            return Refusal.SoldOut;
        claims.Add(player, Received(pack, day));
        return new AccountSigninGiftPackRewardModel { packId = pack.Id, dayNum = day, isEnd = !IsRunning(player, pack), rewardModels = gifts.Treasures(pack.Gifts[day - 1]) };
    }

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.SigningGift)
            purchase.Sell(purchase is { Order: { } order, Waiting: 0 }
                && offers.Welcome.Any(pack => pack.Id == order.Gift && pack.Product == purchase.Product.Id && IsOpen(purchase.Player, pack)));
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.SigningGift)
            return;
        var pack = offers.Welcome.First(pack => pack.Product == sale.Product.Id);
        var top = gifts.For(sale.Player, pack.Top);
        claims.Add(sale.Player, Bought(pack));
        sale.HandOut(new NewplayerPackPayRes { id = pack.Id, rewardModels = gifts.Results([top]) }, top.Amount);
    }
}

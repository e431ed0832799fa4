using GameHall;

namespace Vorna.LocalServer;

/// <summary>The frames round the faces, as the page that sells them wants them. At each weekend another one costs less.</summary>
sealed class Frames(Purse purse, Wardrobe wardrobe, GoodsCatalogue catalogue, ServerClock clock)
{
    /// <summary>How a frame is got: for money, or with a rank.</summary>
    const int IsBought = 1, IsEarned = 2;

    const int MinutesOfDay = 1440;

    const int DaysOfWeek = 7, Saturday = 5, PercentOfOffer = 70;

    /// <summary>The plain one is what a head has without a frame.</summary>
    readonly List<Good> all = [.. catalogue.Of(GoodsKind.Frames).Where(frame => !frame.IsFree)];

    Good? OfferOf(GameDay week) => all.Where(IsSold).ToArray() is { Length: > 0 } sold ? sold[week.DayNumber / DaysOfWeek % sold.Length] : null;

    bool IsCheaper(Good frame, GameDay day) => day - day.Week >= Saturday && frame == OfferOf(day.Week);

    static bool IsSold(Good frame) => frame.Coins + frame.Diamonds > 0;

    static int Cheaper(int price) => price * PercentOfOffer / 100;

    enum Currency
    {
        Coins = 1,
        Diamonds = 2,
    }

    /// <summary>As an answer has it: he wears this one now.</summary>
    public const int Worn = (int)Operation.Wear;

    enum Operation
    {
        List = 0,
        ListOwned = 1,
        Wear = 2,
        TakeOff = 3,
        Buy = 4,
    }

    [HallCommand(Command.OrnamentsSet)]
    public void Answer(Connection from, OrnamentsRequest request)
    {
        var answer = new OrnamentsResponse { Op = request.Op, Type = request.Type, Id = request.Id };
        var failure = Act((Operation)request.Op, from.PlayerId, request.Id);
        if (failure != ErrorCode.NoneErroe)
            (answer.Result, answer.Code) = (OperateResult.Failed, failure);
        else if ((Operation)request.Op is Operation.List or Operation.ListOwned)
            FillLists(answer, from.PlayerId);
        from.Send(answer);
    }

    ErrorCode Act(Operation operation, int player, int id)
    {
        switch (operation)
        {
            case Operation.Wear:
                return wardrobe.Wear(player, GoodsKind.Frames, id) ? ErrorCode.NoneErroe : ErrorCode.SetInfoFaildForbidden;
            // One that has ended meanwhile has made room for his own already.
            case Operation.TakeOff when wardrobe.WornBy(player, GoodsKind.Frames) == id:
                wardrobe.TakeOff(player, GoodsKind.Frames);
                break;
            case Operation.Buy:
                return Buy(player, id);
        }
        return ErrorCode.NoneErroe;
    }

    ErrorCode Buy(int player, int id)
    {
        if (all.Find(frame => frame.Id == id) is not { } frame || !IsSold(frame))
            return ErrorCode.SetInfoFaildForbidden;
        if (wardrobe.Has(player, GoodsKind.Frames, id))
            return ErrorCode.NoneErroe;
        var isOffer = IsCheaper(frame, clock.Today) || IsCheaper(frame, clock.DayOfTap);
        var (coins, diamonds) = isOffer ? (Cheaper(frame.Coins), Cheaper(frame.Diamonds)) : (frame.Coins, frame.Diamonds);
        var payment = purse.Trade(player, $"frame {id}", Reason.Bought, [Amount.Coins(coins), Amount.Diamonds(diamonds)], new Amount(GoodsKind.Frames, id));
        return payment != Payment.TooLittle ? ErrorCode.NoneErroe : diamonds > 0 ? ErrorCode.NoDiamond : ErrorCode.NoMoney;
    }

    void FillLists(OrnamentsResponse answer, int player)
    {
        var owned = purse.ListOf(player, GoodsKind.Frames).ToDictionary(static frame => frame.Id);
        answer.Ornamentslists.AddRange(all.Select((frame, place) => Describe(frame, place, isLent: owned.GetValueOrDefault(frame.Id)?.Until != null)));
        var worn = wardrobe.WornBy(player, GoodsKind.Frames);
        answer.Lists.AddRange(all.Where(frame => wardrobe.Has(player, GoodsKind.Frames, frame.Id)).Select(frame => new OrnamentsFace
        {
            Id = frame.Id,
            FGotTime = owned.GetValueOrDefault(frame.Id)?.Since.ToUnixTimeMilliseconds() ?? 0,
            isLimited = owned.GetValueOrDefault(frame.Id)?.Until != null ? 1 : 0,
            FExpiresTime = owned.GetValueOrDefault(frame.Id)?.Until?.ToUnixTimeMilliseconds() ?? 0,
            FIsWear = frame.Id == worn ? 1 : 0,
        }));
    }

    OrnamentsFaceItem Describe(Good frame, int place, bool isLent)
    {
        var item = new OrnamentsFaceItem
        {
            FId = frame.Id,
            FGotWay = IsSold(frame) ? IsBought : IsEarned,
            FIsLimit = isLent || frame.Days > 0 ? 1 : 0,
            FEffectiveTime = frame.Days * MinutesOfDay,
            FGotSpendType = (int)(frame.Diamonds > 0 ? Currency.Diamonds : Currency.Coins),
            FGotSpendCount = frame.Diamonds > 0 ? frame.Diamonds : frame.Coins,
            FSort = place,
        };
        if (frame == OfferOf(clock.Today.Week))
            (item.salePrice, item.saleStartTime, item.saleEndTime) = (Cheaper(item.FGotSpendCount),
                clock.Today.Week.AddDays(Saturday).Start.ToUnixTimeMilliseconds(), clock.Today.Week.AddDays(DaysOfWeek).Start.ToUnixTimeMilliseconds() - 1);
        item.descriptionMultiLanguages.AddRange(Languages.Codes.Select((language, index) => new MultiLanguageConfig { languageId = (Common.LanguageIdPelmar)(index + 1), Title = frame.Name.GetValueOrDefault(language, "") }));
        return item;
    }
}

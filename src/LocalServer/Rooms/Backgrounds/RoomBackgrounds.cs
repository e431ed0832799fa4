using System.Globalization;
using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>The owner of a room has chosen another background.</summary>
sealed record RoomLooksNew(Room Room);

/// <summary>What stands behind the seats of a room: its owner buys it, and everybody there sees it.</summary>
sealed class RoomBackgrounds(Rooms rooms, RoomBook book, GoodsCatalogue goods, Purse purse, Royals royals, Accounts accounts, SkinFiles files, ServerClock clock, Happenings happenings)
{
    const int Done = 1, NotHis = 10_017, TooLittle = 10_008;
    const int First = GoodsCatalogue.FirstBackground;

    Good? Find(long id) => id is > 0 and < First ? goods.Find(GoodsKind.RoomBackgrounds, (int)id + First) : null;

    /// <summary>One alone when its number is asked for.</summary>
    [RoomApi(RoomApiProtocal.GetBackgroundShop)]
    public RespBackgroundShop Offer(int player, ReqBackgroundShop request) => new()
    {
        NobleLevel = royals.LevelOf(player),
        Lists = [.. goods.Of(GoodsKind.RoomBackgrounds).Where(good => request.Id == 0 || good.Id == request.Id + First).Select(good => ViewOf(good, player))],
    };

    [RoomApi(RoomApiProtocal.GetRoomBackgrounds)]
    public RespRoomBackgrounds ListOwn(int player, ReqRoomBackgrounds request) => new()
    {
        NobleLevel = royals.LevelOf(player),
        RoomBgId = rooms.OwnedBy(player)?.Background ?? 0,
        Lists = [.. goods.Of(GoodsKind.RoomBackgrounds).Where(good => Owns(player, good)).Select(good => ViewOf(good, player))],
    };

    [RoomApi(RoomApiProtocal.RequestBackgroundDataByID)]
    public RespBackgroundImg? Describe(int player, ReqBackgroundImg request) => Find(request.Id) is not { } good ? null
        : new RespBackgroundImg { Id = request.Id, Url = files.PictureOf(good), SmallUrl = files.PictureOf(good), Animation = Has(good, "moves") ? 1 : 0 };

    [RoomApi(RoomApiProtocal.BuyRoomBackground)]
    public RespBuyRoomBackground Buy(int player, ReqBuyRoomBackground request)
    {
        var answer = new RespBuyRoomBackground { BackgroundId = request.BackgroundId };
        if (Find(request.BackgroundId) is not { } good || !IsForSale(good) || good.Days == 0 && IsHis(player, good))
            return answer;
        var cost = Math.Min(PriceOf(good, clock.Today), PriceOf(good, clock.DayOfTap));
        var price = good.Coins > 0 ? Amount.Coins(cost) : Amount.Diamonds(cost);
        TimeSpan? span = good.Days > 0 ? TimeSpan.FromDays(good.Days) : null;
        var payment = purse.Trade(player, Reason.Bought, [price], new Amount(GoodsKind.RoomBackgrounds, good.Id, 1, span));
        answer.Succ = payment == Payment.Done ? Done : TooLittle;
        return answer;
    }

    [RoomApi(RoomApiProtocal.UseBackground, For = RoomRole.Owner)]
    public RespUseBackground Use(int player, ReqUseBackground request, Room room)
    {
        var answer = new RespUseBackground { BackgroundId = request.BackgroundId };
        if (request.BackgroundId != 0 && (Find(request.BackgroundId) is not { } good || !Owns(player, good)))
        {
            answer.Succ = NotHis;
            return answer;
        }
        Show(room, (int)request.BackgroundId, by: rooms.GuestOf(player));
        if (room.Background > 0)
            happenings.Tell(new RoomLooksNew(room));
        answer.Succ = Done;
        return answer;
    }

    void Show(Room room, int background, RoomGuest? by)
    {
        room.Background = background;
        book.Keep(room);
        room.Tell(new NotifyRoomInfoChange { roomId = room.Id, Types = { RoomInfoType.InfoBackground }, Background = background.ToString(CultureInfo.InvariantCulture) }, by);
    }

    /// <summary>The evening goes on before the background that comes with the game, and the owner is told too.</summary>
    [Hears]
    void FallBack(GoodsChanged change)
    {
        if (rooms.OwnedBy(change.Player) is { Background: > 0 } room && Find(room.Background) is { } shown
            && change.Amounts.Any(amount => amount.Kind == GoodsKind.RoomBackgrounds && amount.Id == shown.Id) && !Owns(change.Player, shown))
            Show(room, 0, by: null);
    }

    /// <summary>A royal level can be lost with the month, and no purse tells it. Whoever comes in is answered so already.</summary>
    [Hears]
    void FallBack(SeesRoom happening)
    {
        if (happening.Guest.Room is { Background: > 0 } room && accounts.Find(room.Owner) != null && Find(room.Background) is { Royal: > 0 } shown && !Owns(room.Owner, shown))
            Show(room, 0, by: null);
    }

    bool Owns(int player, Good good) => good.Royal > 0 ? royals.LevelOf(player) >= good.Royal : purse.CountOf(player, GoodsKind.RoomBackgrounds, good.Id) > 0;

    /// <summary>What is sold for ever can also be bought by whoever has it on loan.</summary>
    bool IsHis(int player, Good good) => Owns(player, good) && (good.Days > 0 || purse.Find(player, GoodsKind.RoomBackgrounds, good.Id)?.Until == null);

    static bool IsForSale(Good good) => good.Coins + good.Diamonds > 0;

    static bool Has(Good good, string trait) => good.Config?.ContainsKey(trait) == true;

    static int FullPriceOf(Good good) => good.Coins + good.Diamonds;

    /// <summary>What is cheaper for a day is so on two days of the week.</summary>
    static bool IsOnSale(Good good, GameDay day) => !Has(good, "today") || day.DayOfWeek is DayOfWeek.Wednesday or DayOfWeek.Saturday;

    static int PriceOf(Good good, GameDay day) => IsOnSale(good, day) && good.Config?["sale"] is { } sale ? sale.GetValue<int>() : FullPriceOf(good);

    RoomBackground ViewOf(Good good, int player) => new()
    {
        Id = good.Id - First,
        Name = good.Name[Language(player)],
        Url = files.PictureOf(good),
        SmallUrl = files.PictureOf(good),
        Owned = IsHis(player, good),
        UsableUntil = purse.Find(player, GoodsKind.RoomBackgrounds, good.Id)?.Until?.ToUnixTimeSeconds() ?? 0,
        Available = IsForSale(good),
        Label = Has(good, "today") && IsOnSale(good, clock.Today) ? (int)GameHall.GoodsTagType.TimeLimit : 0,
        TagResources = good.Config?["tag"] is { } tag ? [tag.GetValue<int>()] : [],
        AvailableUtil = Has(good, "today") && IsOnSale(good, clock.Today) ? clock.Today.Next.Start.ToUnixTimeSeconds() : 0,
        CurrencyType = good.Coins > 0 ? 1 : 0,
        Price = FullPriceOf(good),
        PriceSale = PriceOf(good, clock.Today),
        UsableTime = good.Days * 24 * 60 * 60,
        IsNoble = good.Royal > 0 ? 1 : 0,
        NobleLevel = good.Royal,
        Animation = Has(good, "moves") ? 1 : 0,
        Theme = "",
        Desc = "",
        JumpUrl = "",
    };

    string Language(int player) => accounts.LanguageOf(player) switch { 2 => "ar", 3 => "es", 4 => "pt", _ => "en" };
}

using Web;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Somebody has given something in a room.</summary>
/// <param name="Receivers">More than one when everybody on the seats got it.</param>
/// <param name="Side">The colour of a player at a table that the room watches; −1 for somebody in the room.</param>
sealed record GaveInRoom(RoomGuest Giver, IReadOnlyList<RoomGuest> Receivers, Good Gift, int Count, int Side = RoomGifts.NoSeat)
{
    public bool IsToTable => Side != RoomGifts.NoSeat;

    /// <summary>As the room knows whoever got it: a player who hides himself is only a colour there.</summary>
    public RoomGuest Seen(RoomGuest receiver) => IsToTable && receiver.Person.HidesBroadcasts
        ? new RoomGuest(receiver.Room, new Ludo.TablePlayer(NumberOf(Side), "", "", 0, false) { HidesBroadcasts = true })
        : receiver;

    /// <summary>Clients know colours by these numbers, which are nobody's.</summary>
    public static int NumberOf(int side) => -1 - side;
}

/// <summary>What people in rooms give each other. Prices, stocks and receivers are those of the server, whatever the client says.</summary>
[Service]
sealed class RoomGifts(GoodsCatalogue goods, Purse purse, Claims claims, Contacts contacts, Accounts accounts, Royals royals, SkinFiles files, ServerClock clock, Happenings happenings, GiftHeat heat, GiftWalls walls, Rooms rooms, Database database)
{
    const long EverybodySeated = -1;
    const int MostAtOnce = 199;

    /// <summary>Clocks don't run quite alike.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(2);

    /// <summary>The label of gifts that can pay back.</summary>
    public const int Lucky = 4;

    /// <summary>What a lucky gift pays back, as a multiple of its price, and how often in 1,000 times.</summary>
    static readonly (int Times, int Chance)[] luck = [(50, 4), (5, 30), (2, 120)];

    /// <summary>Wins from here on are told in all rooms. Whoever wants to hear less of gifts is told only of the greatest there.</summary>
    const long GreatWin = 3000, GreatestWin = 50_000;

    /// <summary>Gifts that are worth so much are told in all rooms.</summary>
    const int Famous = 500;

    /// <param name="Source">Whether it is bought now or lies in his bag.</param>
    /// <param name="Seated">Whom he has seen on the seats when it is for everybody there; nobody when his client doesn't say it.</param>
    sealed record Wish(long To, long Gift, int Count, GiftSrc Source, string Round, long[]? Seated = null);

    [RoomApi(RoomApiProtocal.RoomProp)]
    public RespPropList TellGifts(int player, ReqPropList request)
    {
        var answer = new RespPropList { RoomId = request.RoomId, NobleLevel = royals.LevelOf(player) };
        var language = accounts.LanguageOf(player);
        foreach (var gift in goods.Of(GoodsKind.RoomGifts).Where(gift => !gift.Gift!.IsPrize))
            (gift.Gift!.IsBox ? answer.BoxPropLists : gift.Gift.Club > 0 ? answer.MemberPropLists : gift.Royal > 0 ? answer.NoblePropLists : answer.PropLists)
                .Add(Describe(gift, player, language));
        answer.boxConfs.AddRange(goods.Of(GoodsKind.RoomGifts).Where(gift => gift.Gift!.IsBox).Select(box => DescribeBox(box, language)));
        return answer;
    }

    /// <summary>The chances shown are those by which is drawn.</summary>
    BoxPropConf DescribeBox(Good box, int language) => new()
    {
        boxId = box.Id,
        boxName = box.Name.In(language),
        Cells = [.. box.Gift!.Opens.Select(prize => (Good: Prize(prize.Key), Chance: prize.Value)).Select(prize => new BoxPropCell
        {
            propId = prize.Good.Id,
            propName = prize.Good.Name.In(language),
            propImg = files.PictureOf(prize.Good),
            propWeight = prize.Chance,
            getDiam = prize.Good.Diamonds,
            Prob = prize.Chance,
        })],
    };

    Good Prize(int id) => goods.Find(GoodsKind.RoomGifts, id)!;

    public Prop Describe(Good gift, int player, int language)
    {
        const int ForCoins = 1, Free = 2, OfTheWeek = 1;
        var traits = gift.Gift!;
        var star = traits.Label == OfTheWeek ? walls.GreatestGiverOf(gift) : null;
        return new Prop
        {
            Id = gift.Id,
            Name = gift.Name.In(language),
            Price = PriceOf(gift),
            Icon = files.PictureOf(gift),
            GiftType = traits.Most > 0 ? Free : gift.Coins > 0 ? ForCoins : 0,
            ActivityRegions = traits.Label > 0 ? $"{traits.Label}" : "",
            Desc = traits.About.In(language),
            IsWeekstarPopup = star != null,
            WeekstarUserName = star?.nikeName ?? "",
            WeekstarUserAvatar = star?.faceUrl ?? "",
            Continuation = traits.Combo ? 1 : 0,
            FxCnt = traits.Effect.Length > 0 ? 1 : 0,
            Num = traits.Most > 0 ? (int)purse.CountOf(player, GoodsKind.RoomGifts, gift.Id) : 0,
            Max = traits.Most,
            Cooldown = traits.Cooldown,
            IsMg = traits.Club > 0 ? 1 : 0,
            MgLevel = traits.Club,
            IsNoble = gift.Royal > 0 ? 1 : 0,
            NobleLevel = gift.Royal,
            InRoom = true,
            IsMicFx = 1,
            HotPlay = GiftHeat.TakesPart(gift) ? 1 : 0,
            IsCrowdFund = traits.Together > 0 ? 1 : 0,
            CrowdNum = traits.Together,
            CrowdSeconds = traits.TogetherTime,
            TagResources = traits.IsNew ? [(int)GameHall.GoodsTagType.New] : [],
            boxId = traits.IsBox ? gift.Id : 0,
        };
    }

    static int PriceOf(Good gift) => gift.Coins > 0 ? gift.Coins : gift.Diamonds;

    // Giving

    [RoomCommand(Pck.RoomCoinGift, GivesAgain = true)]
    Answer<SendGiftRes> GiveForCoins(RoomGuest guest, SendGiftReq request) =>
        Give(guest, new Wish(request.toId, request.giftId, request.Number, request.Src, request.hotPlayRoundId, request.seatedIds), GoodsKind.Coins) is { } reason ? reason : new SendGiftRes
        {
            Balance = purse.BalanceOf(guest.Person.Id).Coins,
            Src = request.Src,
            giftId = request.giftId,
            backpackId = request.backpackId,
            backpackLeft = LeftOf(guest, request.giftId),
        };

    [RoomCommand(Pck.RoomDiamondGift, GivesAgain = true)]
    Answer<SendDiamondGiftRes> GiveForDiamonds(RoomGuest guest, SendDiamondGiftReq request) =>
        Give(guest, new Wish(request.toId, request.giftId, request.Number, request.Src, request.hotPlayRoundId, request.seatedIds), GoodsKind.Diamonds) is { } reason ? reason : new SendDiamondGiftRes
        {
            Balance = purse.BalanceOf(guest.Person.Id).Diamonds,
            Src = request.Src,
            giftId = request.giftId,
            backpackId = request.backpackId,
            backpackLeft = LeftOf(guest, request.giftId),
        };

    [RoomCommand(Pck.RoomBatchCoinGift, GivesAgain = true)]
    Answer<BatchSendCoinGiftRes> GiveAllForCoins(RoomGuest guest, BatchSendCoinGiftReq request) =>
        Give(guest, new Wish(EverybodySeated, request.giftId, request.Number, request.Src, request.hotPlayRoundId, request.seatedIds), GoodsKind.Coins) is { } reason ? reason : new BatchSendCoinGiftRes
        {
            Balance = purse.BalanceOf(guest.Person.Id).Coins,
            Src = request.Src,
            giftId = request.giftId,
            backpackLeft = LeftOf(guest, request.giftId),
        };

    [RoomCommand(Pck.RoomBatchDiamondGift, GivesAgain = true)]
    Answer<BatchSendDiamondGiftRes> GiveAllForDiamonds(RoomGuest guest, BatchSendDiamondGiftReq request) =>
        Give(guest, new Wish(EverybodySeated, request.giftId, request.Number, request.Src, request.hotPlayRoundId, request.seatedIds), GoodsKind.Diamonds) is { } reason ? reason : new BatchSendDiamondGiftRes
        {
            Balance = purse.BalanceOf(guest.Person.Id).Diamonds,
            Src = request.Src,
            giftId = request.giftId,
            backpackLeft = LeftOf(guest, request.giftId),
        };

    int LeftOf(RoomGuest guest, long gift) => (int)purse.CountOf(guest.Person.Id, GoodsKind.RoomGifts, (int)gift);

    /// <summary>Somebody at a table that the room watches gets something. Null when it is given.</summary>
    /// <param name="player">He is not in the room, and is spoken of there as if he were.</param>
    /// <param name="side">His colour, so that the gift flies to him.</param>
    public Code? GiveAtTable(RoomGuest guest, RoomGuest player, int side, long gift, int count, GiftSrc source, string round) =>
        Give(guest, new Wish(player.Person.Id, gift, count, source, round), PaidWith(gift), player, side);

    public GoodsKind PaidWith(long gift) => gift is > 0 and <= int.MaxValue && goods.Find(GoodsKind.RoomGifts, (int)gift) is { Coins: > 0 } ? GoodsKind.Coins : GoodsKind.Diamonds;

    /// <summary>Null when it is given.</summary>
    Code? Give(RoomGuest guest, Wish wish, GoodsKind currency, RoomGuest? atTable = null, int side = NoSeat)
    {
        if (wish.Gift is <= 0 or > int.MaxValue || goods.Find(GoodsKind.RoomGifts, (int)wish.Gift) is not { Gift.IsPrize: false } gift || gift.Gift.Most > 0 && atTable == null || (gift.Coins > 0 ? GoodsKind.Coins : GoodsKind.Diamonds) != currency)
            return Code.GiftNotFound;
        if (wish.Count is < 1 or > MostAtOnce)
            return Code.ParamErrorFail;
        // He could give away what newcomers get.
        if (contacts.IsGuest(guest.Person.Id))
            return Code.TouristNoRights;
        var receivers = atTable != null ? [atTable] : ReceiversOf(guest, wish);
        if (receivers.Count == 0)
            return wish.To == EverybodySeated ? Code.BatchGiftNoneOnMic : guest.Room.Find(wish.To) is { } other && other != guest ? Code.PchatNotAllow : Code.UserNotFound;
        if (gift.Gift!.Club > guest.ClubLevel)
            return Code.ROOMMGExcept;
        if (gift.Royal > royals.LevelOf(guest.Person.Id))
            return Code.ROOMRoyalExcept;
        var count = (long)wish.Count * receivers.Count;
        var isFree = gift.Gift.Most > 0;
        var cost = isFree || wish.Source == GiftSrc.GiftBackpack ? new Amount(GoodsKind.RoomGifts, gift.Id, count) : new Amount(currency, 0, count * PriceOf(gift));
        if (purse.Take(guest.Person.Id, Reason.RoomGift, cost) != Payment.Done)
            return wish.Source == GiftSrc.GiftBackpack ? Code.PROPInsufficient : currency == GoodsKind.Coins ? Code.CenterCoinInsufficientBalance : Code.CenterNotSufficientFunds;
        if (!isFree)
            heat.Add(guest, wish.Round, gift, count * PriceOf(gift));
        Hand(guest, receivers, gift, wish.Count, TryLuck(guest, gift, count), side);
        return null;
    }

    static IReadOnlyList<RoomGuest> ReceiversOf(RoomGuest guest, Wish wish) =>
        [.. (wish.To == EverybodySeated ? guest.Room.Seated.Where(other => wish.Seated is not { Length: > 0 } seen || seen.Contains(other.Person.Id)) : guest.Room.Guests.Where(other => other.Person.Id == wish.To)).Where(other => other != guest && !other.Blocked.Contains(guest.Person.Id))];

    /// <summary>What a lucky gift brings back; 0 for nothing.</summary>
    long TryLuck(RoomGuest guest, Good gift, long count)
    {
        var won = gift.Gift!.Label == Lucky ? count * DrawWin(gift) : 0;
        return won > 0 && purse.Give(guest.Person.Id, $"luck {claims.Add(guest.Person.Id, "luck in rooms")}", Reason.RoomLuck, Amount.Coins(won)) ? won : 0;
    }

    /// <summary>The same for one gift, before anybody has it.</summary>
    static long DrawWin(Good gift)
    {
        var draw = Random.Shared.Next(1000);
        foreach (var (times, chance) in luck)
        {
            if (draw < chance)
                return (long)PriceOf(gift) * times;
            draw -= chance;
        }
        return 0;
    }

    /// <summary>A guest of the house gives something; nobody pays for it.</summary>
    public void Give(RoomGuest guest, RoomGuest to, Good gift, int count) => Hand(guest, [to], gift, count, won: 0);

    /// <summary>A guest of the house has luck with a lucky gift; nobody pays for it, nor is he paid.</summary>
    public void Win(RoomGuest guest, RoomGuest to, Good gift)
    {
        long won;
        do
            won = DrawWin(gift);
        while (won == 0);
        Hand(guest, [to], gift, 1, won);
    }

    /// <summary>Everybody sees it being given, though nothing changes hands: many have given it before, piece by piece.</summary>
    /// <param name="last">The piece that made it whole.</param>
    public void Show(GaveInRoom last, Good gift) => last.Giver.Tell(new NotifySendDiamondGift
    {
        Gift = ViewOf(gift, 1),
        Room = ViewOf(last.Giver.Room),
        User = last.Giver.AsTiny(),
        toUser = last.Seen(last.Receivers[0]).AsTiny(),
        lotteryAmounts = [],
        gameSeat = last.Side,
    });

    /// <summary>Everybody sees it, the giver too, once it is paid and he has his answer.</summary>
    void Hand(RoomGuest guest, IReadOnlyList<RoomGuest> receivers, Good gift, int count, long won, int side = NoSeat) => database.Afterwards(() => clock.After(TimeSpan.Zero, () =>
    {
        var gave = new GaveInRoom(guest, receivers, gift, count, side);
        var isForAll = receivers.Count > 1;
        var to = gave.Seen(receivers[0]);
        var view = ViewOf(gift, count);
        var room = ViewOf(guest.Room);
        var combo = gift.Gift!.Combo ? 1 : 0;
        long[] wins = won > 0 ? [won] : [];
        var horn = !guest.Person.HidesBroadcasts && IsFamous(gift, count * receivers.Count) ? GiftHornType.GiftHornRegion : GiftHornType.GiftHornNone;
        object notice = (isForAll, gift) switch
        {
            (_, { Gift.Most: > 0 }) when side == NoSeat => new NotifySendFakeGift { Gift = view, Room = room, User = guest.AsTiny(), toUser = to.AsTiny() },
            (false, { Coins: > 0 }) => new NotifySendGift { Gift = view, hornType = horn, Room = room, User = guest.AsTiny(), toUser = to.AsTiny(), lotteryAmounts = wins, Combo = combo, gameSeat = side },
            (false, _) => new NotifySendDiamondGift { Gift = view, hornType = horn, Room = room, User = guest.AsTiny(), toUser = to.AsTiny(), lotteryAmounts = wins, Combo = combo, gameSeat = side },
            (true, { Coins: > 0 }) => new NotifyBatchSendCoinGift { Gift = view, hornType = horn, Room = room, User = guest.AsTiny(), batchType = BatchType.AllMic, lotteryAmounts = wins, Combo = combo },
            _ => new NotifyBatchSendDiamondGift { Gift = view, hornType = horn, Room = room, User = guest.AsTiny(), batchType = BatchType.AllMic, lotteryAmounts = wins, Combo = combo },
        };
        guest.Tell(notice);
        if (horn != GiftHornType.GiftHornNone)
        {
            rooms.TellElsewhere(guest, notice);
            if (notice is NotifySendDiamondGift)
                happenings.Tell(new ToldInAllRooms(guest.Person.Id, WCMsgType.GiftNoticeFormat, notice));
        }
        if (won >= GreatWin)
        {
            var win = new NotifyLuckyGift { Gift = view, Room = room, User = guest.AsTiny(), lotteryAmount = won, giftCurrencyType = GiftCurrencyType.Coin, poolType = won < GreatestWin ? LuckyPoolType.A : LuckyPoolType.B };
            guest.Tell(win);
            if (!guest.Person.HidesBroadcasts)
                rooms.TellElsewhere(guest, win);
        }
        foreach (var receiver in receivers)
        {
            var worth = gift.Gift.IsBox ? Open(gave, receiver) : WorthOf(gift) * count;
            // Hearts belong to seats of the room.
            if (!gave.IsToTable)
                Honour(receiver, worth);
        }
        happenings.Tell(gave);
    }));

    /// <summary>Draws what is in the boxes, hangs it on the receiver's wall, and has everybody look on.</summary>
    /// <returns>What it is worth.</returns>
    int Open(GaveInRoom gave, RoomGuest receiver)
    {
        var (guest, box) = (gave.Giver, gave.Gift);
        var drawn = Enumerable.Range(0, gave.Count).Select(_ => Draw(box.Gift!)).ToArray();
        foreach (var (prize, count) in drawn.CountBy(static prize => prize))
            walls.Add(receiver.Person.Id, guest.Person.Id, prize, count);
        var show = new NotifyUnpackBoxGift { boxId = box.Id, giftId = box.Id, User = guest.AsTiny(), toUser = gave.Seen(receiver).AsTiny(), Room = ViewOf(guest.Room) };
        show.Details.AddRange(drawn.DistinctBy(prize => prize.Id).OrderBy(prize => prize.Diamonds)
            .Select(prize => new BoxGiftItem { Id = prize.Id, Name = prize.Name.In(1), Image = files.PictureOf(prize), isHide = prize.Gift!.IsHidden }));
        guest.Tell(show);
        if (!guest.Person.HidesBroadcasts && show.Details.Exists(prize => prize.isHide))
        {
            rooms.TellElsewhere(guest, show);
            happenings.Tell(new ToldInAllRooms(guest.Person.Id, WCMsgType.BoxUnpackFormat, show));
        }
        return drawn.Sum(prize => prize.Diamonds);
    }

    Good Draw(GiftTraits box)
    {
        var draw = Random.Shared.Next(box.Opens.Values.Sum());
        foreach (var (prize, chance) in box.Opens)
            if ((draw -= chance) < 0)
                return Prize(prize);
        throw new InvalidOperationException("a box without prizes");
    }

    public const int NoSeat = -1;

    static GiftView ViewOf(Good gift, int count) => new()
    {
        Id = gift.Id,
        Name = gift.Name.In(1),
        Price = PriceOf(gift),
        Num = count,
        Fx = 1,
        micEffect = true,
        giftType = gift.MovesOnSeat ? GiftType.GiftMicEffect : GiftType.GiftNormalSmall,
        isWeeklyStar = gift.Gift!.Label == 1,
    };

    static Xclient.RoomView ViewOf(Room room) => new() { Roomid = room.Id, Roomidx = room.Id, Name = room.Name, mgName = room.ClubName };

    public static bool IsFamous(Good gift, int count) => (long)WorthOf(gift) * count >= Famous;

    // Hearts on the seats

    /// <summary>In diamonds.</summary>
    public static int WorthOf(Good gift) => gift.Diamonds > 0 ? gift.Diamonds : Math.Max(1, gift.Coins / 10);

    static void Honour(RoomGuest guest, int worth)
    {
        guest.GiftScore = (int)Math.Min(int.MaxValue, (long)guest.GiftScore + worth);
        guest.Tell(new NotifyUpdateGiftScore { userId = guest.Person.Id, Score = guest.GiftScore });
    }

    /// <summary>The others read them with the news of his seat; the answer to himself has none.</summary>
    [Hears]
    static void Remind(SatDownInRoom happening) => happening.Guest.Hear(new NotifyUpdateGiftScore { userId = happening.Guest.Person.Id, Score = happening.Guest.GiftScore });

    /// <summary>Everybody for himself, and those who run the room for the others.</summary>
    [RoomCommand(Pck.ROOMMICGSReset)]
    static Code BeginAgain(RoomGuest guest, ResetGiftScoreReq request)
    {
        if (guest.Room.Find(request.userId) is not { } other)
            return Code.UserNotFound;
        if (other != guest && !guest.IsInCharge)
            return Code.NoRights;
        other.GiftScore = 0;
        guest.Tell(new NotifyUpdateGiftScore { userId = other.Person.Id });
        return Code.Succ;
    }

    // Free gifts, which grow while somebody is in a room

    [RoomCommand(Pck.RoomFakeGiftSubmit)]
    SubmitFakeGiftRes Grow(RoomGuest guest, SubmitFakeGiftReq request)
    {
        var answer = new SubmitFakeGiftRes { giftId = request.giftId };
        if (goods.Find(GoodsKind.RoomGifts, request.giftId) is not { Gift: { Most: > 0 } traits })
        {
            answer.Code = (int)Code.GiftNotFound;
            return answer;
        }
        answer.Count = LeftOf(guest, request.giftId);
        var since = guest.Grown.GetValueOrDefault(request.giftId, guest.Came);
        if (answer.Count >= traits.Most)
            answer.Code = (int)Code.FakeGiftLimit;
        else if (clock.Elapsed - since < TimeSpan.FromSeconds(traits.Cooldown) - Tolerance)
            answer.Code = (int)Code.FakeGiftTime;
        else if (purse.Give(guest.Person.Id, $"grown {claims.Add(guest.Person.Id, "grown gifts")}", Reason.RoomGrowth, new Amount(GoodsKind.RoomGifts, request.giftId)))
        {
            guest.Grown[request.giftId] = clock.Elapsed;
            answer.Count++;
        }
        return answer;
    }

    /// <summary>Guests can give these too.</summary>
    [RoomCommand(Pck.RoomFakeGiftSend)]
    Answer<SendFakeGiftRes> GiveFree(RoomGuest guest, SendFakeGiftReq request)
    {
        if (request.giftId is <= 0 or > int.MaxValue || goods.Find(GoodsKind.RoomGifts, (int)request.giftId) is not { Gift.Most: > 0 } gift)
            return Code.GiftNotFound;
        if (request.Number < 1 || request.Number > gift.Gift.Most)
            return Code.ParamErrorFail;
        if (guest.Room.Find(request.toId) is not { } receiver || receiver == guest)
            return Code.UserNotFound;
        if (receiver.Blocked.Contains(guest.Person.Id))
            return Code.PchatNotAllow;
        if (purse.Take(guest.Person.Id, Reason.RoomGift, new Amount(GoodsKind.RoomGifts, gift.Id, request.Number)) != Payment.Done)
            return Code.PROPInsufficient;
        Hand(guest, [receiver], gift, request.Number, won: 0);
        return new SendFakeGiftRes { giftId = gift.Id, Number = LeftOf(guest, gift.Id) };
    }

    /// <summary>Clients tell which films they have shown; nobody needs to know here.</summary>
    [RoomCommand(Pck.RoomReporting)]
    static Code TakeReport(RoomGuest guest, ReportingReq request) => Code.Succ;
}

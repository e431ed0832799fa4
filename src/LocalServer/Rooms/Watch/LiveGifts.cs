using Vorna.LocalServer.Ludo;
using Web;
using Xclient;
using Code = Enums.Code;

namespace Vorna.LocalServer;

/// <summary>What rooms give the players whom they watch. After his game each has his share of it, and reads what came and from whom.</summary>
sealed class LiveGifts(
    Rooms rooms, RoomShows shows, RoomGifts gifts, GoodsCatalogue goods, Purse purse, Blocks blocks, Accounts accounts, PlayerCards cards, PrivateMessages messages,
    Database database, LateBookings late)
{
    const int FromHouse = 1, MostShown = 50, MostGames = 50;

    /// <summary>So much of the diamonds that are paid for his gifts reaches the player, in hundredths. Coins never become diamonds.</summary>
    const int Share = 50;

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"DELETE FROM watch_gifts WHERE giver = {gone.Player}");

    /// <summary>The last server ended in the middle of these games.</summary>
    [Begins]
    void TellBroken() => late.Book(() =>
    {
        foreach (var game in database.Read($"SELECT DISTINCT game FROM watch_gifts WHERE told = 0", static row => row.GetInt64(0)).ToArray())
            Tell(game);
    });

    [SchemaStep(50, "gifts to watched players")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE watch_gifts (game INTEGER NOT NULL, player INTEGER NOT NULL, room INTEGER NOT NULL, giver INTEGER NOT NULL, count INTEGER NOT NULL, diamonds INTEGER NOT NULL,
            told INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (game, player, room, giver)) WITHOUT ROWID
        """);

    /// <summary>Who has left the table gets nothing, and it costs nothing.</summary>
    [RoomApi(RoomApiProtocal.live_send_gift)]
    public Answer<RespLiveSendGift> Give(int player, ReqLiveSendGift request)
    {
        if (rooms.GuestOf(player) is not { LooksIn: false } guest || guest.Room.Id != request.RoomId || shows.GameFor(player, request.GameId) is not { } table
            || request.ToUid is <= 0 or > int.MaxValue || !table.IsSeated((int)request.ToUid) || request.ToUid == player)
            return RoomRefusal.NotFound;
        var to = (int)request.ToUid;
        if (blocks.Has(to, player))
            return RoomRefusal.NotForHim;
        var person = table.Request.Players.First(seated => seated.Id == to);
        var refusal = gifts.GiveAtTable(guest, new RoomGuest(guest.Room, person), (int)table.SideOf(to), request.GiftId, request.Amount, request.Src, request.hotPlayRoundId ?? "");
        if (refusal is { } reason)
            return reason switch
            {
                Code.CenterCoinInsufficientBalance => RoomRefusal.TooFewCoins,
                Code.CenterNotSufficientFunds => RoomRefusal.TooFewDiamonds,
                Code.TouristNoRights or Code.ROOMMGExcept or Code.ROOMRoyalExcept => RoomRefusal.NotAllowed,
                _ => RoomRefusal.NotFound,
            };
        var gift = goods.Find(GoodsKind.RoomGifts, (int)request.GiftId)!;
        var share = request.Src == GiftSrc.GiftBackpack ? 0 : (long)gift.Diamonds * request.Amount * Share / 100;
        if (accounts.Find(to) != null)
            database.Execute($"""
                INSERT INTO watch_gifts (game, player, room, giver, count, diamonds) VALUES ({request.GameId}, {to}, {guest.Room.Id}, {player}, {request.Amount}, {share})
                ON CONFLICT DO UPDATE SET count = count + excluded.count, diamonds = diamonds + excluded.diamonds
                """);
        var isForCoins = gifts.PaidWith(request.GiftId) == GoodsKind.Coins;
        var balance = purse.BalanceOf(player);
        return new RespLiveSendGift
        {
            Code = (int)Code.Succ,
            GiftId = request.GiftId,
            GiftType = isForCoins ? 1 : 0,
            Balance = isForCoins ? balance.Coins : balance.Diamonds,
            Src = request.Src,
            BackpackLeft = (int)purse.CountOf(player, GoodsKind.RoomGifts, gift.Id),
        };
    }

    // The letter after the game

    [Hears]
    void Tell(TableEnded ended) => late.Book(() => Tell(ended.Table.RoomId));

    void Tell(long game)
    {
        var sums = database.Read($"SELECT player, count(DISTINCT room), sum(diamonds) FROM watch_gifts WHERE game = {game} AND told = 0 GROUP BY player",
            static row => (Player: row.GetInt32(0), Rooms: row.GetInt32(1), Diamonds: row.GetInt64(2))).ToArray();
        if (sums.Length == 0)
            return;
        database.Execute($"UPDATE watch_gifts SET told = 1 WHERE game = {game}");
        foreach (var (player, count, diamonds) in sums)
        {
            _ = purse.Give(player, $"watched game {game}", Reason.WatchedGame, Amount.Diamonds(diamonds));
            messages.Say(FromHouse, player, ChatMessageType.WATCH_RECEIVE_GIFT,
                new ChatMessageRecord_ReceiveGift { body = new MessageContent_ReceiveGift { game_id = game, room_num = count, income = (int)Math.Min(int.MaxValue, diamonds) } });
        }
    }

    // From whom it came

    [RoomApi(RoomApiProtocal.live_getgift_roomlist)]
    public RespLiveGetGiftRoomList ListRooms(int player, ReqLiveGetGiftRoomList request)
    {
        const int top = 4;
        var answer = new RespLiveGetGiftRoomList();
        foreach (var game in (request.GameIds ?? []).Distinct().Take(MostGames))
        {
            var one = new LiveGetGiftGame { GameId = game };
            one.Lists.AddRange(database.Read($"SELECT DISTINCT room FROM watch_gifts WHERE game = {game} AND player = {player}", static row => row.GetInt64(0)).ToArray()
                .Select(room => ViewOf(player, game, room, top)));
            (one.RoomNum, one.DiamondIncome) = (one.Lists.Count, one.Lists.Sum(static room => room.DiamondIncome));
            if (one.RoomNum > 0)
                answer.GameLists.Add(one);
        }
        return answer;
    }

    [RoomApi(RoomApiProtocal.live_getgift_detail)]
    public RespLiveGetGiftRoomDetail Describe(int player, ReqLiveGetGiftRoomDetail request) =>
        new() { GameId = request.GameId, RoomView = ViewOf(player, request.GameId, request.RoomId, MostShown) };

    LiveGiftSenderRoomView ViewOf(int player, long game, long room, int most)
    {
        var givers = database.Read($"SELECT giver, count, diamonds FROM watch_gifts WHERE game = {game} AND player = {player} AND room = {room} ORDER BY diamonds DESC, giver",
            static row => (Id: row.GetInt32(0), Count: row.GetInt32(1), Diamonds: row.GetInt64(2))).ToArray();
        return new LiveGiftSenderRoomView
        {
            RoomId = room,
            PrettyId = room,
            SenderNum = givers.Length,
            GiftNum = givers.Sum(static giver => giver.Count),
            DiamondIncome = givers.Sum(static giver => giver.Diamonds),
            SenderTops = [.. givers.Take(most).Select((giver, place) => (giver, place, Person: cards.AtTable(giver.Id))).Where(static entry => entry.Person != null)
                .Select(static entry => new LiveGiftSenderView
                {
                    UserId = entry.giver.Id,
                    PrettyId = entry.giver.Id,
                    Num = entry.giver.Count,
                    Contribution = entry.giver.Diamonds,
                    Nickname = entry.Person!.Name,
                    Avatar = entry.Person.FaceUrl,
                    SkinId = entry.Person.Look.Frame,
                    Rank = entry.place + 1,
                })],
        };
    }
}

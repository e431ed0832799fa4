using Web;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Somebody would like to be somebody's friend.</summary>
sealed record WantsFriendship(int Asker, int Asked);

/// <summary>Gifts that come with the wish to be friends. Whoever gets one hears of it as soon as he is in a room.</summary>
[Service]
sealed class FriendGifts(Database database, GoodsCatalogue goods, Purse purse, Friendships friendships, Blocks blocks, GiftWalls walls, PrivateGifts privately, PlayerCards cards, Rooms rooms, SkinFiles files, Accounts accounts, Contacts contacts, Happenings happenings, ServerClock clock)
{
    /// <summary>Enough to stand out, and not so much that it must be thought over. In diamonds, and in coins.</summary>
    const int LeastDiamonds = 50, MostDiamonds = 520, LeastCoins = 100, MostCoins = 500, Offered = 8;

    const int MostWaiting = 50;

    [SchemaStep(27, "gifts of those who would like to be friends")]
    static void CreateTable(Database database) => database.Execute(
        $"CREATE TABLE friend_gifts (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, giver INTEGER NOT NULL, gift INTEGER NOT NULL, time INTEGER NOT NULL)");

    /// <summary>What comes with the wish to be friends; everything else goes to friends.</summary>
    const int WithWish = 1;

    IEnumerable<Good> Gifts => goods.Of(GoodsKind.RoomGifts)
        .Where(gift => gift is { Royal: 0, Gift: { Most: 0, Club: 0, IsPrize: false, IsBox: false }, Diamonds: >= LeastDiamonds and <= MostDiamonds } or { Royal: 0, Gift: { Most: 0, Club: 0, IsPrize: false, IsBox: false }, Coins: >= LeastCoins and <= MostCoins })
        .OrderByDescending(gift => gift.Diamonds > 0).Take(Offered);

    bool MayAsk(int giver, long to) => MayGive(giver, to) && !friendships.AreFriends(giver, (int)to);

    /// <summary>Nobody is asked twice, and nobody gets more gifts than he can look at. The wish can be faster than its gift, and two who ask each other are friends at once.</summary>
    bool MayGive(int giver, long to) => to is > 0 and <= int.MaxValue && to != giver && cards.Of((int)to) != null && !blocks.Has((int)to, giver)
        && database.Number($"SELECT count(*) FROM friend_gifts WHERE player = {to} AND giver = {giver}") == 0 && CountFor((int)to) < MostWaiting;

    /// <summary>His list is not full, nor is that of the other one's requests. The wish can be there already.</summary>
    bool HasPlace(int giver, int to) => friendships.AreFriends(giver, to)
        || !friendships.IsFull(giver) && (accounts.Find(to) == null || friendships.HasAsked(giver, to) || friendships.RequestsTo(to).Count < Friendships.MostRequests);

    [RoomApi(RoomApiProtocal.gift_add_friend)]
    public RespGiftAddFriendCheck Check(int player, ReqGiftAddFriendCheck request) => new() { TargetId = request.TargetId, Ok = MayAsk(player, request.TargetId) };

    /// <summary>They are proposed one after the other, so those come first that he can pay.</summary>
    [RoomApi(RoomApiProtocal.pchat_prop)]
    public RespPChatPropList TellGifts(int player, ReqPChatPropList request)
    {
        if (request.Type != WithWish)
            return privately.TellGifts(player, request);
        var (coins, diamonds) = purse.BalanceOf(player);
        return privately.Describe(player, request, Gifts.OrderByDescending(gift => gift.Coins <= coins && gift.Diamonds <= diamonds));
    }

    [RoomApi(RoomApiProtocal.pchat_send_gift)]
    public Answer<RespPChatSendGift> Give(int player, ReqPChatSendGift request)
    {
        // He could give away what newcomers get.
        if (contacts.IsGuest(player))
            return RoomRefusal.NotForGuests;
        if (request.Type != WithWish)
            return privately.Give(player, request);
        if (Gifts.FirstOrDefault(gift => gift.Id == request.GiftId) is not { } gift || !MayGive(player, request.ToUid))
            return RoomRefusal.NotFound;
        // The hall says why his wish goes nowhere.
        if (!HasPlace(player, (int)request.ToUid))
            return RoomRefusal.Silent;
        var isForCoins = gift.Coins > 0;
        if (purse.Take(player, Reason.PrivateGift, Amount.Coins(gift.Coins), Amount.Diamonds(gift.Diamonds)) != Payment.Done)
            return isForCoins ? RoomRefusal.TooFewCoins : RoomRefusal.TooFewDiamonds;
        Keep(player, (int)request.ToUid, gift);
        Announce((int)request.ToUid);
        var balance = purse.BalanceOf(player);
        return new RespPChatSendGift { GiftId = gift.Id, GiftType = isForCoins ? 1 : 0, Balance = isForCoins ? balance.Coins : balance.Diamonds };
    }

    /// <summary>One of the server's own people gives something; nobody pays for it.</summary>
    public void Give(int computer, int to)
    {
        if (!MayAsk(computer, to))
            return;
        Keep(computer, to, Random.Shared.GetItems(Gifts.ToArray(), 1)[0]);
        Announce(to);
    }

    void Keep(int giver, int to, Good gift)
    {
        // The server's own people don't look at theirs.
        if (accounts.Find(to) != null)
            database.Execute($"INSERT INTO friend_gifts (player, giver, gift, time) VALUES ({to}, {giver}, {gift.Id}, {clock.Milliseconds})");
        walls.Add(to, giver, gift, 1);
        // The giver says it in the hall too, but his line there can be broken, and whoever has got the gift could not say yes.
        happenings.Tell(new WantsFriendship(giver, to));
    }

    /// <summary>Whoever only looks into a room could not ask what it is. He hears of it when he goes in.</summary>
    void Announce(int player)
    {
        if (rooms.GuestOf(player) is { LooksIn: false } guest)
            guest.Hear(new NotifyAddFriendWithGift());
    }

    [Hears]
    void Remind(EnteredRoom happening)
    {
        if (CountFor(happening.Guest.Person.Id) > 0)
            happening.Guest.Hear(new NotifyAddFriendWithGift());
    }

    int CountFor(int player) => (int)database.Number($"SELECT count(*) FROM friend_gifts WHERE player = {player}");

    [RoomCommand(Pck.ROOMGiftPullAddFriend)]
    PullAddFriendWithGiftRes Tell(RoomGuest guest, PullAddFriendWithGiftReq request)
    {
        var player = guest.Person.Id;
        var answer = new PullAddFriendWithGiftRes { Total = CountFor(player) };
        foreach (var (id, giver, giftId) in database.Read($"SELECT id, giver, gift FROM friend_gifts WHERE player = {player} ORDER BY id", row => (row.GetInt64(0), row.GetInt32(1), row.GetInt32(2))))
            if (cards.Of(giver) is { } card && goods.Find(GoodsKind.RoomGifts, giftId) is { } gift)
                answer.Datas.Add(new AddFriendWithGiftItem
                {
                    msgId = id,
                    userId = giver,
                    userName = card.nikeName,
                    userHeadPhoto = card.faceUrl,
                    userHeadStyle = card.faceId,
                    giftId = giftId,
                    giftName = gift.Name.In(accounts.LanguageOf(player)),
                    giftUrl = files.PictureOf(gift),
                    Diamond = RoomGifts.WorthOf(gift),
                    isFriend = friendships.AreFriends(player, giver),
                });
        return answer;
    }

    /// <summary>He has seen it.</summary>
    [RoomCommand(Pck.ROOMGiftCommitAddFriend)]
    CommitAddFriendWithGiftRes Take(RoomGuest guest, CommitAddFriendWithGiftReq request)
    {
        database.Execute($"DELETE FROM friend_gifts WHERE id = {request.msgId} AND player = {guest.Person.Id}");
        return new CommitAddFriendWithGiftRes { msgId = request.msgId, Total = CountFor(guest.Person.Id) };
    }
}

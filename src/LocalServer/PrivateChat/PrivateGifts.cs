using Web;

namespace Vorna.LocalServer;

/// <summary>Somebody has given something to a friend.</summary>
sealed record GavePrivately(int Giver, int Receiver, Good Gift, int Count);

/// <summary>Gifts between friends. They are those of the rooms, without what only clubs and royal levels have.</summary>
[Service]
public sealed class PrivateGifts
{
    const int MostAtOnce = 199;

    readonly Database database;
    readonly GoodsCatalogue goods;
    readonly Purse purse;
    readonly Friendships friendships;
    readonly Blocks blocks;
    readonly Accounts accounts;
    readonly SkinFiles files;
    readonly Happenings happenings;

    public PrivateGifts(Database database, GoodsCatalogue goods, Purse purse, Friendships friendships, Blocks blocks, Accounts accounts, SkinFiles files, Happenings happenings) =>
        (this.database, this.goods, this.purse, this.friendships, this.blocks, this.accounts, this.files, this.happenings) = (database, goods, purse, friendships, blocks, accounts, files, happenings);

    [SchemaStep(14, "gifts on their way")]
    static void CreateTable(Database database) => database.Execute(
        $"CREATE TABLE private_gifts (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, receiver INTEGER NOT NULL, gift INTEGER NOT NULL, count INTEGER NOT NULL)");

    IEnumerable<Good> Offered => goods.Of(GoodsKind.RoomGifts).Where(gift => gift is { Royal: 0, Gift: { Most: 0, Club: 0, IsPrize: false, IsBox: false } });

    internal RespPChatPropList TellGifts(int player, ReqPChatPropList request) => Describe(player, request, Offered);

    internal RespPChatPropList Describe(int player, ReqPChatPropList request, IEnumerable<Good> gifts)
    {
        var language = accounts.LanguageOf(player);
        return new RespPChatPropList
        {
            Open = true,
            Type = request.Type,
            PropLists = [.. gifts.Select(gift => new Prop
            {
                Id = gift.Id,
                Name = gift.Name.In(language),
                Price = PriceOf(gift),
                Icon = files.PictureOf(gift),
                GiftType = gift.Coins > 0 ? 1 : 0,
                Desc = gift.Gift!.About.In(language),
                FxCnt = gift.Gift.Effect.Length > 0 ? 1 : 0,
            })],
        };
    }

    static int PriceOf(Good gift) => gift.Coins > 0 ? gift.Coins : gift.Diamonds;

    internal Answer<RespPChatSendGift> Give(int player, ReqPChatSendGift request)
    {
        if (Offered.FirstOrDefault(gift => gift.Id == request.GiftId) is not { } gift || request.Amount is < 1 or > MostAtOnce
            || request.ToUid is <= 0 or > int.MaxValue || !friendships.AreFriends(player, (int)request.ToUid))
            return RoomRefusal.NotFound;
        if (blocks.Has((int)request.ToUid, player))
            return RoomRefusal.Blocked;
        var (friend, isForCoins) = ((int)request.ToUid, gift.Coins > 0);
        if (purse.Take(player, Reason.PrivateGift, new Amount(isForCoins ? GoodsKind.Coins : GoodsKind.Diamonds, 0, (long)PriceOf(gift) * request.Amount)) != Payment.Done)
            return isForCoins ? RoomRefusal.TooFewCoins : RoomRefusal.TooFewDiamonds;
        database.Execute($"INSERT INTO private_gifts (player, receiver, gift, count) VALUES ({player}, {friend}, {gift.Id}, {request.Amount})");
        happenings.Tell(new GavePrivately(player, friend, gift, request.Amount));
        var balance = purse.BalanceOf(player);
        return new RespPChatSendGift { GiftId = gift.Id, GiftType = isForCoins ? 1 : 0, Balance = isForCoins ? balance.Coins : balance.Diamonds };
    }

    /// <summary>The giver's client writes the message; only what was paid for arrives, and once.</summary>
    public bool Take(int giver, int receiver, string body) =>
        IPrivateMessage.Read(ChatMessageType.SEND_GIFT, body)?.GetContent() is MessageContent_PrivateSendGift gift
        && database.Execute($"""
            DELETE FROM private_gifts WHERE id = (SELECT id FROM private_gifts
                WHERE player = {giver} AND receiver = {receiver} AND gift = {gift.gift_id} AND count = {gift.num} LIMIT 1)
            """) > 0;
}

namespace Vorna.LocalServer;

/// <summary>
/// Whoever has given something to a friend writes to him of it, as his client does by itself. When it was closed or lost its line between the two, the house writes in its place:
/// the gift is paid for.
/// </summary>
sealed class UntoldGifts(PrivateMessages messages, PlayerCards cards, GoodsCatalogue goods, SkinFiles files, Database database, LateBookings late, ServerClock clock)
{
    static readonly TimeSpan patience = TimeSpan.FromMinutes(10);

    [Hears]
    void Watch(GavePrivately gave) => Watch();

    [Begins]
    void Watch()
    {
        var last = database.Number($"SELECT max(id) FROM private_gifts");
        clock.After(patience, () => late.Book(() => TellUntil(last)));
    }

    void TellUntil(long last)
    {
        foreach (var (id, giver, receiver, gift, count) in database.Read($"SELECT id, player, receiver, gift, count FROM private_gifts WHERE id <= {last}",
            static row => (row.GetInt64(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4))))
        {
            database.Execute($"DELETE FROM private_gifts WHERE id = {id}");
            if (goods.Find(GoodsKind.RoomGifts, gift) is { } good && cards.Of(giver) is { } from && cards.Of(receiver) is { } to)
                messages.Say(giver, receiver, ChatMessageType.SEND_GIFT, new ChatMessageRecord_PrivateSendGift
                {
                    from = MessagePlayer.Of(from),
                    to = MessagePlayer.Of(to),
                    content = new MessageContent_PrivateSendGift { gift_id = gift, gift_image = files.PictureOf(good), num = count },
                });
        }
    }
}

using Xclient;

namespace Vorna.LocalServer;

/// <summary>With something great comes a frame for some days. Whoever gets it in a room hears of it when the film is over; everybody else finds it in a letter.</summary>
sealed class FramesOfGifts(Purse purse, Gifts gifts, Claims claims, Mailbox mailbox, Accounts accounts)
{
    [Hears]
    void Give(GaveInRoom gave)
    {
        if (gave.Gift.Gift!.Brings is not { } frame)
            return;
        foreach (var receiver in gave.Receivers)
            if (gave.IsToTable || receiver.Connection == null || gifts.For(receiver.Person.Id, Lent(frame)) is not { Kind: GoodsKind.Frames } own)
                Write(receiver.Person.Id, frame);
            else if (purse.Trade(receiver.Person.Id, Reason.RoomGift, [], own.Amount) == Payment.Done)
                receiver.Hear(new NotifyGainHeadStyle { propId = own.Id, giftId = gave.Gift.Id });
    }

    [Hears]
    void Give(GavePrivately gave)
    {
        if (gave.Gift.Gift!.Brings is { } frame)
            Write(gave.Receiver, frame);
    }

    static Gift Lent(Making frame) => new() { Kind = frame.Kind, Id = frame.Id, Days = frame.Days };

    void Write(int player, Making frame)
    {
        if (accounts.Find(player) != null)
            mailbox.Send(player, "frame of a gift", claims.Add(player, "frames of gifts"), [Lent(frame)]);
    }
}

using Xclient;

namespace Vorna.LocalServer;

/// <summary>With something great comes a frame for some days. Whoever gets it in a room hears of it when the film is over; everybody else finds it in a letter.</summary>
sealed class FramesOfGifts(Purse purse, Claims claims, Mailbox mailbox, Accounts accounts)
{
    [Hears]
    void Give(GaveInRoom gave)
    {
        if (gave.Gift.Gift!.Brings is not { } frame)
            return;
        foreach (var receiver in gave.Receivers)
            if (gave.IsToTable || receiver.Connection == null)
                Write(receiver.Person.Id, frame);
            else if (purse.Trade(receiver.Person.Id, Reason.RoomGift, [], new Amount(frame.Kind, frame.Id, 1, TimeSpan.FromDays(frame.Days))) == Payment.Done)
                receiver.Hear(new NotifyGainHeadStyle { propId = frame.Id, giftId = gave.Gift.Id });
    }

    [Hears]
    void Give(GavePrivately gave)
    {
        if (gave.Gift.Gift!.Brings is { } frame)
            Write(gave.Receiver, frame);
    }

    void Write(int player, Making frame)
    {
        if (accounts.Find(player) != null)
            mailbox.Send(player, "frame of a gift", claims.Add(player, "frames of gifts"), [new Gift { Kind = frame.Kind, Id = frame.Id, Days = frame.Days }]);
    }
}

using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>The games inside a room: so far dice, and numbers that are drawn.</summary>
sealed class RoomGames
{
    const int Sides = 6, Numbers = 100;

    [RoomCommand(Pck.RoomRecCenterRoll)]
    static Answer<RecCenterRollRes> Roll(RoomGuest guest, RecCenterRollReq request) =>
        guest.IsSilenced ? Enums.Code.Silenced : new RecCenterRollRes { Roll = Draw(guest, RecCenterType.Roll, Sides) };

    [RoomCommand(Pck.RoomRecCenterLuckyNumber)]
    static Answer<RecCenterLuckyNumberRes> DrawNumber(RoomGuest guest, RecCenterRollReq request) =>
        guest.IsSilenced ? Enums.Code.Silenced : new RecCenterLuckyNumberRes { luckyNumber = Draw(guest, RecCenterType.LuckyNumber, Numbers) };

    static int Draw(RoomGuest guest, RecCenterType type, int highest)
    {
        var value = Random.Shared.Next(highest) + 1;
        guest.Tell(new NotifyRecCenter { roomId = guest.Room.Id, User = guest.AsTiny(), Type = type, Value = value });
        return value;
    }

    [RoomCommand(Pck.RoomTurntableView)]
    static TurntableViewRes TellTurntable(Connection from, TurntableViewReq request) => new();
}

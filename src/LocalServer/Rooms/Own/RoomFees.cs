using Web;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>What the owner of a room asks of those who want to belong to it.</summary>
[Service]
sealed class RoomFees(Rooms rooms, RoomBook book, Purse purse, ServerClock clock)
{
    const int Highest = 1000;

    /// <summary>So long after a fee was raised, those who still saw the lower one pay that.</summary>
    static readonly TimeSpan Grace = TimeSpan.FromSeconds(1);

    readonly Dictionary<Room, (int Fee, TimeSpan Until)> former = [];

    public int DueNow(Room room) => former.TryGetValue(room, out var before) && before.Until > clock.Elapsed ? Math.Min(before.Fee, room.Fee) : room.Fee;

    public static string KeyOf(Room room) => $"room {room.Id} membership";

    /// <summary>What it costs him: whoever has paid once can come back for nothing.</summary>
    public int For(int player, Room room) => purse.Has(player, KeyOf(room)) ? 0 : room.Fee;

    public static bool IsAllowed(int fee) => fee is >= 0 and <= Highest;

    /// <summary>Its owner knows it from his answer.</summary>
    public void Set(Room room, int fee)
    {
        former[room] = (DueNow(room), clock.Elapsed + Grace);
        room.Fee = fee;
        book.Keep(room);
        foreach (var guest in room.Everybody.Where(guest => guest.Person.Id != room.Owner))
            Tell(guest);
    }

    /// <summary>He hears what it costs him now.</summary>
    public void Tell(RoomGuest guest) => guest.Hear(new NotifyChangeRoomDues { Dues = For(guest.Person.Id, guest.Room) });

    [RoomApi(RoomApiProtocal.RoomDues)]
    public RespRoomDues Tell(int player, ReqRoomDues request) => new() { RoomId = request.RoomId, Dues = rooms.Find(request.RoomId) is { } room ? For(player, room) : 0 };

    [RoomCommand(Pck.RoomRoomDues)]
    Answer<ChangeRoomDuesRes> Change(RoomGuest guest, ChangeRoomDuesReq request)
    {
        if (guest.Role != RoomRole.Owner)
            return Code.NoRights;
        if (!IsAllowed(request.Dues))
            return Code.ParamErrorFail;
        Set(guest.Room, request.Dues);
        return new ChangeRoomDuesRes { Dues = request.Dues };
    }
}

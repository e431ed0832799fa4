using Web;

namespace Vorna.LocalServer;

/// <summary>The owner of a castle can have members leave its list who were away for long. It takes a while, and he is told when it is done.</summary>
sealed class RoomClearing(Rooms rooms, RoomBook book, RoomKinds kinds, ServerClock clock)
{
    const int Accepted = 0, Running = 1, Done = 2;
    const int Start = 1, Castle = 5, LongAway = 30;

    static readonly TimeSpan Time = TimeSpan.FromMinutes(1);

    readonly HashSet<long> running = [];
    readonly Dictionary<long, int> done = [];

    [Hears]
    void KeepVisit(EnteredRoom happening) => book.KeepVisit(happening.Guest.Person.Id, happening.Guest.Room);

    [RoomApi("/room/clear_member_list")]
    public Answer<RespClearRoomMemberList> Clear(int player, ReqClearRoomMemberList request)
    {
        if (rooms.OwnedBy(player) is not { } room)
            return RoomRefusal.NotHisRoom;
        if (running.Contains(room.Id))
            return new RespClearRoomMemberList { Status = Running };
        if (done.Remove(room.Id, out var count))
            return new RespClearRoomMemberList { Status = Done, Count = count };
        if (request.ReqType != Start)
            return new RespClearRoomMemberList();
        if (kinds.TypeOf(room) != Castle)
            return RoomRefusal.NotHisRoom;
        running.Add(room.Id);
        clock.After(Time, () => Clear(room));
        return new RespClearRoomMemberList { Status = Accepted };
    }

    void Clear(Room room)
    {
        running.Remove(room.Id);
        var away = book.AwaySince(room, clock.Now - TimeSpan.FromDays(LongAway));
        foreach (var member in away)
            book.SetRole(member, room, RoomRole.Visitor);
        done[room.Id] = away.Count;
    }
}

using Web;

namespace Vorna.LocalServer;

/// <summary>The owner of a castle can have members leave its list who were away for long. It takes a while, and he is told when it is done.</summary>
sealed class RoomClearing(Rooms rooms, RoomBook book, RoomMembers members, RoomKinds kinds, KeptPlay kept, LateBookings bookings, Database database, ServerClock clock)
{
    const int Accepted = 0, Running = 1, Done = 2;
    const int Start = 1, Castle = 5, LongAway = 30;

    static readonly TimeSpan Time = TimeSpan.FromMinutes(1);

    /// <param name="Count">How many had to go; null while it goes on.</param>
    sealed record Kept(int? Count);

    readonly HashSet<long> running = [];
    readonly Dictionary<long, int> done = [];

    [Hears]
    void KeepVisit(EnteredRoom happening) => book.KeepVisit(happening.Guest.Person.Id, happening.Guest.Room);

    [RoomApi(RoomApiProtocal.clear_member_list, For = RoomRole.Owner)]
    public Answer<RespClearRoomMemberList> Clear(int player, ReqClearRoomMemberList request, Room room)
    {
        if (running.Contains(room.Id))
            return new RespClearRoomMemberList { Status = Running };
        if (done.TryGetValue(room.Id, out var count))
        {
            kept.Drop<Kept>(room.Id, "");
            database.Afterwards(() => done.Remove(room.Id));
            return new RespClearRoomMemberList { Status = Done, Count = count };
        }
        if (request.ReqType != Start)
            return new RespClearRoomMemberList();
        if (kinds.TypeOf(room) != Castle)
            return RoomRefusal.NotHisRoom;
        kept.Keep(room, "", new Kept(null));
        database.Afterwards(() => Begin(room));
        return new RespClearRoomMemberList { Status = Accepted };
    }

    void Begin(Room room)
    {
        running.Add(room.Id);
        clock.After(Time, () => bookings.Book(() => Clear(room)));
    }

    /// <summary>He has left the game meanwhile, and the server with it.</summary>
    [Hears]
    void GoOn(ServerBegins happening)
    {
        foreach (var (id, _, state) in kept.Left<Kept>())
            if (state.Count is { } count)
                done[id] = count;
            else if (rooms.Find(id) is { } room)
                Begin(room);
    }

    void Clear(Room room)
    {
        var away = book.AwaySince(room, clock.Now - TimeSpan.FromDays(LongAway));
        foreach (var member in away)
            members.PartWith(member, room);
        kept.Keep(room, "", new Kept(away.Count));
        database.Afterwards(() =>
        {
            running.Remove(room.Id);
            done[room.Id] = away.Count;
        });
    }
}

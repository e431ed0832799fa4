using Web;

namespace Vorna.LocalServer;

/// <summary>Somebody who runs the room has sent a guest out.</summary>
sealed record SentOutOfRoom(Room Room, int Player, int By);

/// <summary>Who was sent out of which room, and by whom.</summary>
sealed class RoomKicks(Database database, ServerClock clock, RoomBook book, RoomMembers members)
{
    const int PageSize = 20;

    [SchemaStep(18, "who was sent out of rooms")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE room_kicks (id INTEGER PRIMARY KEY, room INTEGER NOT NULL, player INTEGER NOT NULL, kicked_by INTEGER NOT NULL, time INTEGER NOT NULL);
        CREATE INDEX room_kicks_by_room ON room_kicks (room, id);
        """);

    [Hears]
    void Keep(SentOutOfRoom kick) =>
        database.Execute($"INSERT INTO room_kicks (room, player, kicked_by, time) VALUES ({kick.Room.Id}, {kick.Player}, {kick.By}, {clock.Milliseconds})");

    /// <summary>The latest first, for those who run the room.</summary>
    [RoomApi(RoomApiProtocal.KickRecord, For = RoomRole.Admin)]
    public RespKickRecord Tell(int player, ReqKickRecord request, Room room)
    {
        var page = Math.Max(1, request.Page);
        var answer = new RespKickRecord { Page = page };
        var kicks = database.Read($"SELECT player, kicked_by, time FROM room_kicks WHERE room = {room.Id} ORDER BY id DESC LIMIT {PageSize} OFFSET {(page - 1) * PageSize}",
            row => (Player: row.GetInt32(0), By: row.GetInt32(1), Time: row.GetInt64(2)));
        foreach (var kick in kicks)
            if (members.PersonOf(kick.Player) is { } kicked)
                answer.Lists.Add(new KickRec
                {
                    Kicked = RoomMembers.ViewOf(kicked, book.RoleOf(kick.Player, room)),
                    Kicker = members.PersonOf(kick.By) is { } kicker ? RoomMembers.ViewOf(kicker, book.RoleOf(kick.By, room)) : null,
                    KickedTs = kick.Time / 1000,
                });
        return answer;
    }
}

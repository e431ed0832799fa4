namespace Vorna.LocalServer;

/// <summary>Who sits where is kept, so that people are back on their seats when the server has been started again.</summary>
[Service]
sealed class KeptSeats(Database database)
{
    [SchemaStep(31, "seats in rooms")]
    static void CreateSeats(Database database) => database.Execute($"""
        CREATE TABLE room_seats (player INTEGER PRIMARY KEY, room INTEGER NOT NULL, seat INTEGER NOT NULL, is_muted INTEGER NOT NULL)
        """);

    /// <param name="isBack">He has not left: his line broke, and the server knows no more of him.</param>
    public void Follow(RoomGuest guest, bool isBack)
    {
        if (isBack)
            GiveBack(guest);
        guest.SeatChanged = Keep;
        Keep(guest);
    }

    void GiveBack(RoomGuest guest)
    {
        var room = guest.Room;
        foreach (var (seat, isMuted) in database.Read(
            $"SELECT seat, is_muted FROM room_seats WHERE player = {guest.Person.Id} AND room = {room.Id}", row => (row.GetInt32(0), row.GetBoolean(1))))
        {
            var other = room.SeatedAt(seat);
            if (seat >= room.SeatCount || room.LockedSeats.Contains(seat) || guest.IsSilenced || other is { Person.IsComputer: false })
                return;
            other?.StandUp();
            guest.SitDown(seat);
            guest.IsMuted = isMuted;
        }
    }

    void Keep(RoomGuest guest)
    {
        if (guest.IsSeated)
            database.Execute($"INSERT OR REPLACE INTO room_seats VALUES ({guest.Person.Id}, {guest.Room.Id}, {guest.Seat}, {guest.IsMuted})");
        else
            database.Execute($"DELETE FROM room_seats WHERE player = {guest.Person.Id}");
    }
}

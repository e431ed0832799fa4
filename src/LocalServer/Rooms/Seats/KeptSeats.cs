namespace Vorna.LocalServer;

/// <summary>Who sits where, and with how many hearts, is kept, so that people are back on their seats when the server has been started again.</summary>
[Service]
sealed class KeptSeats(Database database)
{
    [SchemaStep(31, "seats in rooms")]
    static void CreateSeats(Database database) => database.Execute($"""
        CREATE TABLE room_seats (player INTEGER PRIMARY KEY, room INTEGER NOT NULL, seat INTEGER NOT NULL, is_muted INTEGER NOT NULL)
        """);

    [SchemaStep(33, "hearts on the seats")]
    static void AddHearts(Database database) => database.Execute($"ALTER TABLE room_seats ADD hearts INTEGER NOT NULL DEFAULT 0");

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
        foreach (var (seat, isMuted, hearts) in database.Read(
            $"SELECT seat, is_muted, hearts FROM room_seats WHERE player = {guest.Person.Id} AND room = {room.Id}", row => (row.GetInt32(0), row.GetBoolean(1), row.GetInt32(2))))
        {
            guest.GiftScore = hearts;
            var other = room.SeatedAt(seat);
            if (seat < 0 || seat >= room.SeatCount || room.LockedSeats.Contains(seat) || guest.IsSilenced || other is { Person.IsComputer: false })
                return;
            other?.StandUp();
            guest.SitDown(seat);
            guest.IsMuted = isMuted;
        }
    }

    void Keep(RoomGuest guest)
    {
        if (guest.IsSeated || guest.GiftScore > 0)
            Write($"INSERT OR REPLACE INTO room_seats VALUES ({guest.Person.Id}, {guest.Room.Id}, {guest.Seat}, {guest.IsMuted}, {guest.GiftScore})");
        else
            Forget(guest);
    }

    void Forget(RoomGuest guest) => Write($"DELETE FROM room_seats WHERE player = {guest.Person.Id}");

    /// <summary>On a full disk only the next server misses it: people sit down and leave all the same.</summary>
    void Write(FormattableString change) => database.Afterwards(() =>
    {
        try
        {
            database.Execute(change);
        }
        catch (DiskFullException)
        {
        }
    });

    /// <summary>He has left, and begins anew when he comes again.</summary>
    public void StopFollowing(RoomGuest guest)
    {
        if (guest.SeatChanged == null)
            return;
        guest.SeatChanged = null;
        Forget(guest);
    }
}

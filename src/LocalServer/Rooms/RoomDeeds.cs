namespace Vorna.LocalServer;

/// <summary>What people do in rooms. The numbers are stored.</summary>
enum RoomDeed
{
    /// <summary>On a seat.</summary>
    Minutes = 1,

    /// <summary>Given away.</summary>
    Diamonds = 3,
    Coins = 4,

    Lines = 5,

    /// <summary>Friends to whom the room was sent.</summary>
    Shares = 6,

    /// <summary>One a day.</summary>
    Visits = 7,

    /// <summary>Watched for the club.</summary>
    Films = 8,

    /// <summary>Diamonds in the games of the house.</summary>
    Staked = 9,

    /// <summary>Has become a member, and has come back after days without a visit.</summary>
    Joined = 10,
    CameBack = 11,

    /// <summary>What tasks and cards bring. Who has enough of it in a day gets points on the next.</summary>
    Activity = 12,

    /// <summary>Points that cards have brought to the club, and to the room's level.</summary>
    ClubCards = 13,
    RoomCards = 14,
}

/// <summary>Somebody has done more of something in a room.</summary>
/// <param name="Before">What he had done of it there on that day.</param>
sealed record DidInRoom(Room Room, int Player, RoomDeed Deed, GameDay Day, long Before, long More)
{
    public long Sum => Before + More;
}

/// <summary>Somebody has become a member of a room.</summary>
sealed record JoinedRoom(Room Room, int Player);

/// <summary>
/// Counts what people do in rooms, by day. The levels of rooms, the tasks and levels of clubs, points and vouchers all read it, each for its own time.
/// What the server's own players do counts while a person is with them. What counts something new is one <see cref="RoomDeed"/>; whoever waits for it hears
/// <see cref="DidInRoom"/>.
/// </summary>
[Service]
sealed class RoomDeeds(Rooms rooms, Database database, Happenings happenings, ServerClock clock)
{
    /// <summary>A month, and the week in which it ends.</summary>
    const int DaysKept = 38;

    /// <summary>After so many days without a visit a member has come back.</summary>
    const int Missed = 3;

    static readonly TimeSpan Minute = TimeSpan.FromMinutes(1);

    bool isCounting;

    /// <summary>Reckoned from the last day on which anybody did something: the machine's clock may be far ahead.</summary>
    [Begins]
    void ForgetOld() => database.Execute($"DELETE FROM room_deeds WHERE day < (SELECT max(day) FROM room_deeds WHERE day < {clock.Today.DayNumber}) - {DaysKept}");

    [Hears]
    void Forget(DeletedPlayer gone)
    {
        database.Execute($"DELETE FROM room_shares WHERE friend = {gone.Player}");
        database.Execute($"DELETE FROM great_gifts WHERE receiver = {gone.Player}");
    }

    [SchemaStep(50, "what people do in rooms")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE room_deeds (
            player INTEGER NOT NULL, day INTEGER NOT NULL, room INTEGER NOT NULL, deed INTEGER NOT NULL, amount INTEGER NOT NULL,
            PRIMARY KEY (player, day, room, deed)) WITHOUT ROWID;
        CREATE INDEX room_deeds_of_room ON room_deeds (room, day, deed, amount);
        INSERT INTO room_deeds SELECT player, day, room, source, amount FROM room_points;
        ALTER TABLE room_points DROP COLUMN amount;
        """);

    public void Add(Room room, int player, RoomDeed deed, long more = 1, GameDay? on = null) => database.Transaction(() =>
    {
        if (more <= 0)
            return;
        var day = on ?? clock.Today;
        clock.ExpectBegun(day);
        var before = Of(room, player, deed, day);
        database.Execute($"""
            INSERT INTO room_deeds VALUES ({player}, {day.DayNumber}, {room.Id}, {(int)deed}, {more})
            ON CONFLICT (player, day, room, deed) DO UPDATE SET amount = amount + excluded.amount
            """);
        happenings.Tell(new DidInRoom(room, player, deed, day, before, more));
    });

    /// <summary>What one has done in one room on a day.</summary>
    public long Of(Room room, int player, RoomDeed deed, GameDay day)
    {
        clock.ExpectBegun(day);
        return database.Number($"SELECT amount FROM room_deeds WHERE player = {player} AND day = {day.DayNumber} AND room = {room.Id} AND deed = {(int)deed}");
    }

    /// <summary>What one has done in all rooms together.</summary>
    public long Of(int player, RoomDeed deed, GameDay first, GameDay last) =>
        database.Number($"SELECT sum(amount) FROM room_deeds WHERE player = {player} AND day BETWEEN {first.DayNumber} AND {last.DayNumber} AND deed = {(int)deed}");

    /// <summary>What all together have done in a room on a day.</summary>
    public long Of(Room room, RoomDeed deed, GameDay day) =>
        database.Number($"SELECT sum(amount) FROM room_deeds WHERE room = {room.Id} AND day = {day.DayNumber} AND deed = {(int)deed}");

    /// <summary>How many have done something of it in a room on a day.</summary>
    public long CountPeople(Room room, RoomDeed deed, GameDay day) =>
        database.Number($"SELECT count(*) FROM room_deeds WHERE room = {room.Id} AND day = {day.DayNumber} AND deed = {(int)deed}");

    /// <summary>Who has done at least so much, in all rooms together.</summary>
    public List<int> Doers(RoomDeed deed, GameDay first, GameDay last, long least) => database.Read(
        $"SELECT player FROM room_deeds WHERE day BETWEEN {first.DayNumber} AND {last.DayNumber} AND deed = {(int)deed} GROUP BY player HAVING sum(amount) >= {least} ORDER BY player",
        static row => row.GetInt32(0));

    /// <summary>Who was in which room on the last days before this one on which anybody was in any.</summary>
    public List<(GameDay Day, int Player, long Room)> LastVisits(GameDay before, int days) => database.Read(
        $"""
        SELECT day, player, room FROM room_deeds WHERE deed = {(int)RoomDeed.Visits}
            AND day IN (SELECT DISTINCT day FROM room_deeds WHERE deed = {(int)RoomDeed.Visits} AND day < {before.DayNumber} ORDER BY day DESC LIMIT {days})
        ORDER BY day
        """, static row => (new GameDay(row.GetInt32(0)), row.GetInt32(1), row.GetInt64(2)));

    // What is told of rooms

    [Hears]
    void Count(EnteredRoom entered)
    {
        if (Counts(entered.Guest))
            CountVisit(entered.Guest);
        if (isCounting || entered.Guest.Person.IsComputer)
            return;
        isCounting = true;
        clock.After(Minute, CountMinute);
    }

    void CountVisit(RoomGuest guest)
    {
        var (room, person) = (guest.Room, guest.Person);
        if (Of(room, person.Id, RoomDeed.Visits, clock.Today) > 0)
            return;
        var last = (int)database.Number($"SELECT max(day) FROM room_deeds WHERE room = {room.Id} AND player = {person.Id} AND deed = {(int)RoomDeed.Visits}");
        if (guest.Role != RoomRole.Visitor && last > 0 && clock.Today.DayNumber - last > Missed)
            Add(room, person.Id, RoomDeed.CameBack);
        Add(room, person.Id, RoomDeed.Visits);
    }

    static bool Counts(RoomGuest guest) => !guest.Person.IsComputer || guest.Room.IsWatched;

    void CountMinute()
    {
        isCounting = rooms.All.Any(static room => room.Guests.Any(static guest => !guest.Person.IsComputer));
        if (isCounting)
            clock.After(Minute, CountMinute);
        foreach (var guest in rooms.All.Where(static room => room.IsWatched).SelectMany(static room => room.Seated).Where(static guest => guest.Person.IsComputer || guest.Connection != null).ToArray())
            Add(guest.Room, guest.Person.Id, RoomDeed.Minutes);
        // Whoever stays over the beginning of a day is there on the new one too.
        foreach (var guest in rooms.All.SelectMany(static room => room.Guests).Where(static guest => guest is { Person.IsComputer: false, Connection: not null }).ToArray())
            CountVisit(guest);
    }

    [Hears]
    void Count(SpokeInRoom spoke)
    {
        if (Counts(spoke.Guest))
            Add(spoke.Guest.Room, spoke.Guest.Person.Id, RoomDeed.Lines);
    }

    /// <summary>Gifts that grow by themselves count nothing.</summary>
    [Hears]
    void Count(GaveInRoom gave)
    {
        if (!Counts(gave.Giver) || gave.Gift.Gift!.Most > 0)
            return;
        var count = (long)gave.Count * gave.Receivers.Count;
        Add(gave.Giver.Room, gave.Giver.Person.Id, gave.Gift.Coins > 0 ? RoomDeed.Coins : RoomDeed.Diamonds, count * (gave.Gift.Coins > 0 ? gave.Gift.Coins : gave.Gift.Diamonds));
    }

    /// <summary>Whoever leaves and comes back is no new member.</summary>
    [Hears]
    void Count(JoinedRoom joined)
    {
        if (database.Number($"SELECT count(*) FROM room_deeds WHERE room = {joined.Room.Id} AND player = {joined.Player} AND deed = {(int)RoomDeed.Joined}") == 0)
            Add(joined.Room, joined.Player, RoomDeed.Joined);
    }

    /// <summary>The same friend counts once a day.</summary>
    [Hears]
    void Count(WrotePrivately wrote)
    {
        if (wrote.Type == ChatMessageType.SHARE && rooms.GuestOf(wrote.Sender) is { Person.IsComputer: false } guest && IPrivateMessage.Read(wrote.Type, wrote.Body)?.GetContent() is MessageContent_Share share && share.roomId == guest.Room.Id
            && database.Execute($"INSERT OR IGNORE INTO room_shares VALUES ({wrote.Sender}, {guest.Room.Id}, {wrote.Receiver}, {clock.Today.DayNumber})") > 0)
            Add(guest.Room, wrote.Sender, RoomDeed.Shares);
    }

    [SchemaStep(50, "to whom rooms were sent")]
    static void CreateShares(Database database) => database.Execute($"""
        CREATE TABLE room_shares (player INTEGER NOT NULL, room INTEGER NOT NULL, friend INTEGER NOT NULL, day INTEGER NOT NULL, PRIMARY KEY (player, room, friend, day)) WITHOUT ROWID
        """);

    [Hears]
    void Count(FilmWatched film)
    {
        if (film.Type == AdType.ChatRoom && rooms.GuestOf(film.Player) is { } guest)
            Add(guest.Room, film.Player, RoomDeed.Films);
    }
}

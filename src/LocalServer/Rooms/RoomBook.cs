namespace Vorna.LocalServer;

/// <summary>What is kept of the rooms: those that players have opened, who is a member where, and who follows which.</summary>
[Service]
sealed class RoomBook(Database database, LateBookings late, Vips vips, ClubCrowd crowd, ServerClock clock)
{
    static readonly TimeSpan sentOutFor = TimeSpan.FromMinutes(SentOut.Minutes);

    [SchemaStep(6, "rooms")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE rooms (
            id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE, name TEXT NOT NULL, notice TEXT NOT NULL, cover TEXT NOT NULL,
            country INTEGER NOT NULL, label INTEGER NOT NULL, layout INTEGER NOT NULL, locked_seats TEXT NOT NULL, is_for_all INTEGER NOT NULL);
        INSERT INTO sqlite_sequence VALUES ('rooms', 200000);
        CREATE TABLE room_members (
            player INTEGER NOT NULL, room INTEGER NOT NULL, role INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID;
        CREATE INDEX room_members_by_room ON room_members (room, role, time);
        CREATE TABLE room_follows (player INTEGER NOT NULL, room INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID;
        """);

    [SchemaStep(7, "blocked in rooms")]
    static void CreateBlocked(Database database) => database.Execute($"""
        CREATE TABLE room_blocked (
            player INTEGER NOT NULL, room INTEGER NOT NULL, blocked_by INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID
        """);

    [SchemaStep(11, "settings of rooms")]
    static void AddSettings(Database database) => database.Execute($"""
        ALTER TABLE rooms ADD COLUMN club_name TEXT NOT NULL DEFAULT '';
        ALTER TABLE rooms ADD COLUMN club_named INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE rooms ADD COLUMN fee INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE rooms ADD COLUMN is_in_feed INTEGER NOT NULL DEFAULT 1;
        ALTER TABLE rooms ADD COLUMN admin_rights INTEGER NOT NULL DEFAULT 7;
        """);

    [SchemaStep(14, "backgrounds of rooms")]
    static void AddBackground(Database database) => database.Execute($"ALTER TABLE rooms ADD COLUMN background INTEGER NOT NULL DEFAULT 0");

    [SchemaStep(24, "kinds of rooms")]
    static void AddKinds(Database database) => database.Execute($"""
        ALTER TABLE rooms ADD COLUMN kind INTEGER NOT NULL DEFAULT 1;
        ALTER TABLE rooms ADD COLUMN castle_until INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE rooms ADD COLUMN castle_renews INTEGER NOT NULL DEFAULT 0;
        """);

    [SchemaStep(50, "who is not drawn")]
    static void CreateUndrawn(Database database) => database.Execute($"CREATE TABLE room_undrawn (player INTEGER PRIMARY KEY)");

    /// <summary>Whether he may be drawn at truth or dare.</summary>
    public bool MayBeDrawn(int player) => database.Number($"SELECT count(*) FROM room_undrawn WHERE player = {player}") == 0;

    public void LetDraw(int player, bool isOn)
    {
        if (isOn)
            database.Execute($"DELETE FROM room_undrawn WHERE player = {player}");
        else
            database.Execute($"INSERT OR IGNORE INTO room_undrawn VALUES ({player})");
    }

    public List<Room> Rooms() => database.Read(
        $"""
        SELECT id, player, name, notice, cover, country, label, layout, locked_seats, is_for_all, club_name, club_named, fee, is_in_feed, admin_rights, background,
            kind, castle_until, castle_renews
        FROM rooms
        """,
        row => new Room(row.GetInt64(0), row.GetInt32(1))
        {
            Name = row.GetString(2),
            Notice = row.GetString(3),
            Cover = row.GetString(4),
            Country = row.GetInt32(5),
            Label = row.GetInt32(6),
            Layout = row.GetInt32(7),
            LockedSeats = [.. row.GetString(8).Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)],
            IsForAll = row.GetBoolean(9),
            ClubName = row.GetString(10),
            ClubNamed = row.GetInt64(11) is > 0 and var named ? DateTimeOffset.FromUnixTimeMilliseconds(named) : null,
            Fee = row.GetInt32(12),
            IsInFeed = row.GetBoolean(13),
            AdminRights = (RoomRights)row.GetInt32(14),
            Background = row.GetInt32(15),
            Kind = row.GetInt32(16),
            CastleUntil = row.GetInt64(17) is > 0 and var end ? DateTimeOffset.FromUnixTimeMilliseconds(end) : null,
            CastleRenews = row.GetBoolean(18),
        });

    /// <summary>Each player has one room at most.</summary>
    public Room Open(int owner, string name, string cover, int country)
    {
        database.Execute($"INSERT OR IGNORE INTO rooms (player, name, notice, cover, country, label, layout, locked_seats, is_for_all) VALUES ({owner}, {name}, '', {cover}, {country}, 1, {Room.Voice}, '', 1)");
        return Rooms().Single(room => room.Owner == owner);
    }

    /// <summary>
    /// The room is as it is already: while the disk is full, only the next server has to wait for it. The house's own rooms are as their file says, and nothing of them is kept.
    /// </summary>
    public void Keep(Room room) => database.Afterwards(() => late.Book(() => database.Execute($"""
        UPDATE rooms SET name = {room.Name}, notice = {room.Notice}, cover = {room.Cover}, label = {room.Label}, layout = {room.Layout},
            locked_seats = {string.Join(' ', room.LockedSeats)}, is_for_all = {room.IsForAll}, club_name = {room.ClubName},
            club_named = {room.ClubNamed?.ToUnixTimeMilliseconds() ?? 0}, fee = {room.Fee}, is_in_feed = {room.IsInFeed}, admin_rights = {(int)room.AdminRights},
            background = {room.Background}, kind = {room.Kind}, castle_until = {room.CastleUntil?.ToUnixTimeMilliseconds() ?? 0}, castle_renews = {room.CastleRenews}
        WHERE id = {room.Id}
        """)));

    /// <summary>What somebody pays for is his once that is booked.</summary>
    public void KeepKind(Room room, int kind, DateTimeOffset? castleUntil, bool castleRenews)
    {
        database.Execute($"UPDATE rooms SET kind = {kind}, castle_until = {castleUntil?.ToUnixTimeMilliseconds() ?? 0}, castle_renews = {castleRenews} WHERE id = {room.Id}");
        database.Afterwards(() => (room.Kind, room.CastleUntil, room.CastleRenews) = (kind, castleUntil, castleRenews));
    }

    public void Forget(Room room) => database.Transaction(() =>
    {
        database.Execute($"DELETE FROM rooms WHERE id = {room.Id}");
        database.Execute($"DELETE FROM room_members WHERE room = {room.Id}");
        database.Execute($"DELETE FROM room_follows WHERE room = {room.Id}");
        database.Execute($"DELETE FROM room_blocked WHERE room = {room.Id}");
        database.Execute($"DELETE FROM room_silenced WHERE room = {room.Id}");
        database.Execute($"DELETE FROM room_sent_out WHERE room = {room.Id}");
    });

    // Members

    public RoomRole RoleOf(int player, Room room) => player == room.Owner ? RoomRole.Owner
        : crowd.MembersOf(room).Contains(player) ? RoomRole.Member
        : (RoomRole)database.Number($"SELECT role FROM room_members WHERE player = {player} AND room = {room.Id}");

    /// <summary>Whether he is a member who had joined on that day, or while the machine's clock was ahead.</summary>
    public bool Belonged(int player, Room room, GameDay day) => player == room.Owner || database.Number($"""
        SELECT count(*) FROM room_members WHERE player = {player} AND room = {room.Id} AND (time < {day.Next.Start.ToUnixTimeMilliseconds()} OR time > {clock.Milliseconds})
        """) > 0;

    public void SetRole(int player, Room room, RoomRole role)
    {
        if (role == RoomRole.Visitor)
            database.Execute($"DELETE FROM room_members WHERE player = {player} AND room = {room.Id}");
        else
            database.Execute($"INSERT INTO room_members (player, room, role, time) VALUES ({player}, {room.Id}, {(int)role}, {clock.Milliseconds}) ON CONFLICT (player, room) DO UPDATE SET role = {(int)role}");
    }

    [SchemaStep(29, "when members were in their rooms")]
    static void AddVisits(Database database)
    {
        database.Execute($"ALTER TABLE room_members ADD COLUMN seen INTEGER NOT NULL DEFAULT 0");
        database.Execute($"UPDATE room_members SET seen = unixepoch() * 1000");
    }

    public void KeepVisit(int player, Room room) => database.Execute($"UPDATE room_members SET seen = {clock.Milliseconds} WHERE player = {player} AND room = {room.Id}");

    /// <summary>Members who have neither come nor joined since then; admins stay.</summary>
    public List<int> AwaySince(Room room, DateTimeOffset time) => database.Read(
        $"SELECT player FROM room_members WHERE room = {room.Id} AND role = {(int)RoomRole.Member} AND max(seen, time) < {time.ToUnixTimeMilliseconds()}", row => row.GetInt32(0));

    /// <summary>Those of the house's own clubs have always been there.</summary>
    public int CountJoined(Room room) => (int)database.Number($"SELECT count(*) FROM room_members WHERE room = {room.Id}");

    public int CountMembers(Room room) => CountJoined(room) + crowd.MembersOf(room).Count;

    /// <summary>Without the owner; admins first.</summary>
    public List<(int Player, RoomRole Role)> MembersOf(Room room, int skip, int most)
    {
        var joined = database.Read(
            $"SELECT player, role FROM room_members WHERE room = {room.Id} ORDER BY role, time LIMIT {most} OFFSET {skip}", row => (row.GetInt32(0), (RoomRole)row.GetInt32(1)));
        return [.. joined, .. crowd.MembersOf(room).Skip(Math.Max(0, skip - CountJoined(room))).Take(most - joined.Count).Select(static person => (person, RoomRole.Member))];
    }

    public List<long> JoinedBy(int player) =>
        database.Read($"SELECT room FROM room_members WHERE player = {player} ORDER BY role, time DESC", row => row.GetInt64(0));

    // Those who may not come in

    public bool IsBlocked(int player, Room room) => database.Number($"SELECT count(*) FROM room_blocked WHERE player = {player} AND room = {room.Id}") > 0;

    /// <summary>False when the room blocks too many already.</summary>
    public bool TryBlock(int player, Room room, int by)
    {
        if (!IsBlocked(player, room) && database.Number($"SELECT count(*) FROM room_blocked WHERE room = {room.Id}") >= vips.Of(room.Owner).Blocked)
            return false;
        database.Execute($"INSERT OR IGNORE INTO room_blocked VALUES ({player}, {room.Id}, {by}, {clock.Milliseconds})");
        return true;
    }

    /// <summary>He may come back at once.</summary>
    public void Unblock(int player, Room room) => database.Transaction(() =>
    {
        database.Execute($"DELETE FROM room_blocked WHERE player = {player} AND room = {room.Id}");
        database.Execute($"DELETE FROM room_sent_out WHERE player = {player} AND room = {room.Id}");
    });

    /// <summary>The latest first.</summary>
    public List<(int Player, int By, long Time)> BlockedIn(Room room) => database.Read(
        $"SELECT player, blocked_by, time FROM room_blocked WHERE room = {room.Id} ORDER BY time DESC, player", row => (row.GetInt32(0), row.GetInt32(1), row.GetInt64(2)));

    // Those who may not do something for now

    [SchemaStep(25, "who is silent in rooms, and who was sent out")]
    static void CreateOrder(Database database) => database.Execute($"""
        CREATE TABLE room_silenced (player INTEGER NOT NULL, room INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID;
        CREATE TABLE room_sent_out (player INTEGER NOT NULL, room INTEGER NOT NULL, until INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID;
        """);

    public bool IsSilenced(int player, Room room) => database.Number($"SELECT count(*) FROM room_silenced WHERE player = {player} AND room = {room.Id}") > 0;

    public void Silence(int player, Room room, bool isSilenced)
    {
        if (isSilenced)
            database.Execute($"INSERT OR IGNORE INTO room_silenced VALUES ({player}, {room.Id})");
        else
            database.Execute($"DELETE FROM room_silenced WHERE player = {player} AND room = {room.Id}");
    }

    /// <summary>Whoever was sent out stays outside for a while. An end that is further off than that came from a wrong clock.</summary>
    public bool IsSentOut(int player, Room room) =>
        database.Number($"SELECT until FROM room_sent_out WHERE player = {player} AND room = {room.Id}") - clock.Milliseconds is > 0 and var left && left <= sentOutFor.TotalMilliseconds;

    public void SendOut(int player, Room room)
    {
        var until = clock.Milliseconds + (long)sentOutFor.TotalMilliseconds;
        database.Execute($"INSERT INTO room_sent_out VALUES ({player}, {room.Id}, {until}) ON CONFLICT (player, room) DO UPDATE SET until = {until}");
    }

    public bool MayEnter(int player, Room room) => !IsBlocked(player, room) && !IsSentOut(player, room);

    // Followers

    public bool Follows(int player, Room room) => database.Number($"SELECT count(*) FROM room_follows WHERE player = {player} AND room = {room.Id}") > 0;

    public void Follow(int player, Room room) => database.Execute($"INSERT OR IGNORE INTO room_follows VALUES ({player}, {room.Id}, {clock.Milliseconds})");

    public void Unfollow(int player, Room room) => database.Execute($"DELETE FROM room_follows WHERE player = {player} AND room = {room.Id}");

    public List<long> FollowedBy(int player) => database.Read($"SELECT room FROM room_follows WHERE player = {player} ORDER BY time DESC", row => row.GetInt64(0));

    // The owner's words for people

    [SchemaStep(10, "labels in rooms")]
    static void CreateLabels(Database database) => database.Execute($"""
        CREATE TABLE room_labels (room INTEGER NOT NULL, player INTEGER NOT NULL, label INTEGER NOT NULL, PRIMARY KEY (room, player)) WITHOUT ROWID
        """);

    public int LabelOf(int player, Room room) => (int)database.Number($"SELECT label FROM room_labels WHERE room = {room.Id} AND player = {player}");

    public IReadOnlyList<(int Player, int Label)> LabelsOf(Room room) =>
        database.Read($"SELECT player, label FROM room_labels WHERE room = {room.Id} ORDER BY label, player", row => (row.GetInt32(0), row.GetInt32(1)));

    /// <param name="label">0 for none.</param>
    public void SetLabel(int player, Room room, int label)
    {
        database.Execute($"DELETE FROM room_labels WHERE room = {room.Id} AND player = {player}");
        if (label != 0)
            database.Execute($"INSERT INTO room_labels VALUES ({room.Id}, {player}, {label})");
    }
}

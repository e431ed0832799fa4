namespace Vorna.LocalServer;

/// <summary>What members have earned for their clubs, by week, and which level it has brought them.</summary>
[Service]
sealed class ClubBook(Database database, ClubCrowd crowd, ServerClock clock)
{
    public const int LastLevel = 50;

    /// <summary>So many points lead to the second level, and each next one needs somewhat more than the last.</summary>
    const double FirstStep = 50, Growth = 1.6;

    const int WeeksKept = 6;

    [SchemaStep(50, "points of clubs")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE club_points (room INTEGER NOT NULL, week INTEGER NOT NULL, player INTEGER NOT NULL, points INTEGER NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (room, week, player)) WITHOUT ROWID;
        CREATE INDEX club_points_ranked ON club_points (room, week, points DESC, time);
        CREATE TABLE club_members (player INTEGER NOT NULL, room INTEGER NOT NULL, points INTEGER NOT NULL, told INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID;
        CREATE TABLE club_scores (room INTEGER NOT NULL, week INTEGER NOT NULL, task INTEGER NOT NULL, points INTEGER NOT NULL, PRIMARY KEY (room, week, task)) WITHOUT ROWID;
        CREATE TABLE club_weeks (room INTEGER NOT NULL, week INTEGER NOT NULL, place INTEGER NOT NULL, PRIMARY KEY (room, week)) WITHOUT ROWID;
        """);

    public static int PointsFor(int level) => (int)(Math.Round(FirstStep * Math.Pow(level - 1, Growth) / 10) * 10);

    public static int LevelFor(long points)
    {
        var level = 1;
        while (level < LastLevel && points >= PointsFor(level + 1))
            level++;
        return level;
    }

    public long PointsOf(int player, Room room) => database.Number($"SELECT points FROM club_members WHERE player = {player} AND room = {room.Id}");

    public int LevelOf(int player, Room room) => crowd.LevelOf(room, player) ?? LevelFor(PointsOf(player, room));

    /// <param name="task">The member's task that has brought them; 0 for the tasks of all.</param>
    public void Add(int player, Room room, int week, int task, int points)
    {
        database.Execute($"""
            INSERT INTO club_points VALUES ({room.Id}, {week}, {player}, {points}, {clock.Milliseconds})
            ON CONFLICT (room, week, player) DO UPDATE SET points = points + excluded.points, time = excluded.time
            """);
        database.Execute($"INSERT INTO club_members VALUES ({player}, {room.Id}, {points}, 1) ON CONFLICT (player, room) DO UPDATE SET points = points + excluded.points");
        database.Execute($"INSERT INTO club_scores VALUES ({room.Id}, {week}, {task}, {points}) ON CONFLICT (room, week, task) DO UPDATE SET points = points + excluded.points");
    }

    // Levels that a member has reached and not seen yet

    public int ToldLevel(int player, Room room) => (int)Math.Max(1, database.Number($"SELECT told FROM club_members WHERE player = {player} AND room = {room.Id}"));

    public void Tell(int player, Room room, int level) =>
        database.Execute($"UPDATE club_members SET told = max(told, {Math.Min(level, LevelOf(player, room))}) WHERE player = {player} AND room = {room.Id}");

    // Weeks

    public long PointsOf(int player, Room room, int week) => database.Number($"SELECT points FROM club_points WHERE room = {room.Id} AND week = {week} AND player = {player}");

    public long PointsOf(Room room, int week) => database.Number($"SELECT sum(points) FROM club_points WHERE room = {room.Id} AND week = {week}");

    public long PointsBy(Room room, int week, int task) => database.Number($"SELECT points FROM club_scores WHERE room = {room.Id} AND week = {week} AND task = {task}");

    /// <summary>Those who did most. With the same points whoever had them first goes before.</summary>
    public List<(int Player, long Points)> BestOf(Room room, int week, int most) => database.Read(
        $"SELECT player, points FROM club_points WHERE room = {room.Id} AND week = {week} ORDER BY points DESC, time LIMIT {most}", static row => (row.GetInt32(0), row.GetInt64(1)));

    /// <summary>How many stand before somebody in that order.</summary>
    public long CountBefore(int player, Room room, int week)
    {
        var (points, time) = database.ReadOne($"SELECT points, time FROM club_points WHERE room = {room.Id} AND week = {week} AND player = {player}",
            static row => (row.GetInt64(0), row.GetInt64(1)));
        return database.Number($"SELECT count(*) FROM club_points WHERE room = {room.Id} AND week = {week} AND (points > {points} OR points = {points} AND time < {time})");
    }

    /// <summary>A week that was over too early, by a clock that was ahead, ends with the better place.</summary>
    public void Keep(Room room, int week, int place) =>
        database.Execute($"INSERT INTO club_weeks VALUES ({room.Id}, {week}, {place}) ON CONFLICT DO UPDATE SET place = min(place, excluded.place)");

    /// <summary>0 for a club that had none.</summary>
    public int PlaceOf(Room room, int week) => (int)database.Number($"SELECT place FROM club_weeks WHERE room = {room.Id} AND week = {week}");

    /// <summary>The latest first.</summary>
    public List<(int Week, int Place)> WeeksOf(Room room) =>
        database.Read($"SELECT week, place FROM club_weeks WHERE room = {room.Id} ORDER BY week DESC", static row => (row.GetInt32(0), row.GetInt32(1)));

    public void Forget(int week)
    {
        database.Execute($"DELETE FROM club_points WHERE week < {week - WeeksKept}");
        database.Execute($"DELETE FROM club_scores WHERE week < {week - WeeksKept}");
        database.Execute($"DELETE FROM club_weeks WHERE week < {week - WeeksKept}");
    }
}

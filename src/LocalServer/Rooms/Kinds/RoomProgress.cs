using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>
/// How far rooms have come. People bring them forward by the time that they sit there and by what they give; each person, each way and each room
/// only so far a day.
/// </summary>
[Service]
sealed class RoomProgress(Rooms rooms, Database database, ServerClock clock, ComputerPlayers computers)
{
    const int MostOfOne = 200, MostOfRoom = 2000;

    /// <summary>The total in the answer about a room's day.</summary>
    const int Together = 5;

    /// <summary>Points from each level to the next; the last number fills the highest, which leads nowhere.</summary>
    static readonly int[] steps = [50, 150, 300, 1000, 4000, 10_000, 20_000, 40_000, 80_000];

    static readonly Way[] ways = [new(RoomDeed.Minutes, 10, 5, 500), new(RoomDeed.Diamonds, 10, 1, 1000), new(RoomDeed.Coins, 1000, 1, 500)];

    readonly Dictionary<long, int> earned =
        database.Read($"SELECT room, sum(points) FROM room_points GROUP BY room", static row => (Room: row.GetInt64(0), Points: row.GetInt32(1))).ToDictionary(static sum => sum.Room, static sum => sum.Points);

    /// <param name="Unit">So many minutes, diamonds or coins bring the points.</param>
    /// <param name="Most">Points a day in one room.</param>
    sealed record Way(RoomDeed Source, int Unit, int Points, int Most);

    [SchemaStep(12, "points of rooms")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE room_points (
            room INTEGER NOT NULL, day INTEGER NOT NULL, player INTEGER NOT NULL, source INTEGER NOT NULL, amount INTEGER NOT NULL, points INTEGER NOT NULL,
            PRIMARY KEY (room, day, player, source)) WITHOUT ROWID
        """);

    public int LevelOf(Room room) => StandOf(room).Level;

    /// <summary>Points since the last level, and how many lead to the next.</summary>
    public (int Level, int Points, int Needed) StandOf(Room room)
    {
        var points = room.StartExperience + earned.GetValueOrDefault(room.Id);
        var level = 0;
        while (level < steps.Length - 1 && points >= steps[level])
            points -= steps[level++];
        return (level + 1, level == steps.Length - 1 ? steps[level] : points, steps[level]);
    }

    /// <summary>What the server's own players do costs nobody anything, and brings no room forward.</summary>
    [Hears]
    void Add(DidInRoom did)
    {
        var (room, player, source) = (did.Room, did.Player, did.Deed);
        if (computers.Find(player) != null)
            return;
        var today = clock.Today.DayNumber;
        var had = (int)database.Number($"SELECT points FROM room_points WHERE room = {room.Id} AND day = {today} AND player = {player} AND source = {(int)source}");
        var more = source == RoomDeed.RoomCards ? (int)did.More
            : Array.Find(ways, way => way.Source == source) is { } way ? (int)Math.Min(did.Sum / way.Unit * way.Points - had, Math.Min(LeftFor(room, player), way.Most - PointsBy(room, source)))
            : 0;
        if (more <= 0)
            return;
        database.Execute($"INSERT INTO room_points VALUES ({room.Id}, {today}, {player}, {(int)source}, {more}) ON CONFLICT (room, day, player, source) DO UPDATE SET points = points + excluded.points");
        database.Afterwards(() =>
        {
            var before = LevelOf(room);
            earned[room.Id] = earned.GetValueOrDefault(room.Id) + more;
            if (LevelOf(room) != before)
                room.Tell(new NotifyRoomInfoChange { roomId = room.Id, Types = { RoomInfoType.InfoGrade }, Grade = LevelOf(room) }, by: null);
        });
    }

    /// <summary>There is no higher level.</summary>
    public bool IsAtTop(Room room) => LevelOf(room) == steps.Length;

    /// <summary>How far somebody can still bring a room forward today.</summary>
    public int LeftFor(Room room, int player) => Math.Min(MostOfOne - PointsOf(room, player), MostOfRoom - PointsOf(room));

    int PointsOf(Room room) => (int)database.Number($"SELECT sum(points) FROM room_points WHERE room = {room.Id} AND day = {clock.Today.DayNumber}");

    int PointsOf(Room room, int player) =>
        (int)database.Number($"SELECT sum(points) FROM room_points WHERE room = {room.Id} AND day = {clock.Today.DayNumber} AND player = {player}");

    /// <summary>All that somebody has ever done for a room.</summary>
    public long ScoreOf(Room room, int player) => database.Number($"SELECT sum(points) FROM room_points WHERE room = {room.Id} AND player = {player}");

    int PointsBy(Room room, RoomDeed source) =>
        (int)database.Number($"SELECT sum(points) FROM room_points WHERE room = {room.Id} AND day = {clock.Today.DayNumber} AND source = {(int)source}");

    [RoomApi(RoomApiProtocal.RoomExpInfo)]
    public RespRoomExpInfo Tell(int player, ReqRoomExpInfo request)
    {
        var answer = new RespRoomExpInfo { RoomIdx = request.RoomIdx, UserMax = MostOfOne, RoomMax = MostOfRoom };
        if (rooms.Find(request.RoomIdx) is not { } room)
            return answer;
        answer.UserContribute = PointsOf(room, player);
        answer.ExpSums.AddRange(ways.Select(way => new ExpSum { FType = (int)way.Source, exp_sum = PointsBy(room, way.Source), ExpMax = way.Most, Single = way.Unit, Experience = way.Points }));
        answer.ExpSums.Add(new ExpSum { FType = Together, exp_sum = PointsOf(room), ExpMax = MostOfRoom });
        return answer;
    }
}

using Web;

namespace Vorna.LocalServer;

/// <summary>Somebody has told the house what another player does.</summary>
sealed record Reported(int Player, int By);

/// <summary>One of the server's own players bothers a room.</summary>
sealed record BotheredRoom(RoomGuest Guest);

/// <summary>Everybody behaves well until a report about him is right: the house has heard it itself. Each kind day brings some of it back.</summary>
sealed class Conduct(Database database, ServerClock clock, Rooms rooms, ForbiddenWords forbidden)
{
    const int Best = 100, Cost = 25, BackEachDay = 5;

    static readonly TimeSpan Remembered = TimeSpan.FromHours(1);

    /// <summary>When somebody was rude for the last time. One report is enough for it.</summary>
    readonly Dictionary<int, TimeSpan> rude = [];

    [SchemaStep(54, "reports that were right")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE bad_conduct (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, day INTEGER NOT NULL);
        CREATE INDEX bad_conduct_by_player ON bad_conduct (player);
        """);

    [Hears]
    void Note(BotheredRoom happening) => rude[happening.Guest.Person.Id] = clock.Elapsed;

    [Hears]
    void Note(SpokeInRoom happening)
    {
        if (forbidden.AreInChat(happening.Text))
            rude[happening.Guest.Person.Id] = clock.Elapsed;
    }

    [Hears]
    void Check(Reported report)
    {
        if (report.Player == report.By || !rude.Remove(report.Player, out var time) || clock.Elapsed > time + Remembered)
            return;
        database.Execute($"DELETE FROM bad_conduct WHERE day <= {clock.Today.DayNumber - Cost / BackEachDay}");
        database.Execute($"INSERT INTO bad_conduct (player, day) VALUES ({report.Player}, {clock.Today.DayNumber})");
    }

    int ScoreOf(int player) => (int)Math.Max(0, Best - database.Number(
        $"SELECT coalesce(sum(max(0, {Cost} - {BackEachDay} * ({clock.Today.DayNumber} - day))), 0) FROM bad_conduct WHERE player = {player} AND day <= {clock.Today.DayNumber}"));

    /// <summary>His points are his own affair, and that of those who run the room in which he is.</summary>
    [RoomApi(RoomApiProtocal.CreditScore)]
    public RespCreditScore Tell(int player, ReqCreditScore request) => new()
    {
        UserId = request.UserId,
        Score = request.UserId == player || rooms.GuestOf(player) is { IsInCharge: true } host && host.Room.Find(request.UserId) != null ? ScoreOf((int)request.UserId) : Best,
        Interval = SeatPictures.Interval,
    };
}

using ChessGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>What a ranking counts.</summary>
enum Ranking
{
    /// <summary>Coins won at any table.</summary>
    All = 0,

    /// <summary>Coins won where magic things lie on the board.</summary>
    Magic = 1,
}

/// <summary>
/// The coins that everybody wins in a week. Those of people are counted. The players whom the server plays win through the whole week,
/// some little and some much, so that there is always somebody to overtake.
/// </summary>
[Service]
sealed class Winnings(Database database, ServerClock clock, ComputerPlayers computers)
{
    const int DaysInWeek = 7;
    const double LeastGoal = 1_500, MostGoal = 400_000;

    [SchemaStep(12, "winnings of the week")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE winnings (player INTEGER NOT NULL, week INTEGER NOT NULL, ranking INTEGER NOT NULL, coins INTEGER NOT NULL, PRIMARY KEY (week, ranking, player)) WITHOUT ROWID
        """);

    public int Week => clock.Today.DayNumber / DaysInWeek;

    public static DateTimeOffset StartOf(int week) => new GameDay(week * DaysInWeek).Start;

    [Hears]
    void Count(GameEnded ended)
    {
        if (ended.Prize <= 0)
            return;
        Add(Ranking.All, ended);
        if (ended.Table.Type == RoomType.Prop)
            Add(Ranking.Magic, ended);
    }

    void Add(Ranking ranking, GameEnded ended)
    {
        database.Execute($"DELETE FROM winnings WHERE week < {Week - 1}");
        database.Execute($"""
            INSERT INTO winnings VALUES ({ended.Player}, {Week}, {(int)ranking}, {ended.Prize})
            ON CONFLICT DO UPDATE SET coins = coins + excluded.coins
            """);
    }

    /// <summary>Whoever won something in that week, the most first.</summary>
    public List<(int Player, long Coins)> Of(Ranking ranking, int week) =>
    [
        .. database.Read($"SELECT player, coins FROM winnings WHERE week = {week} AND ranking = {(int)ranking}", row => (Player: row.GetInt32(0), Coins: row.GetInt64(1)))
            .Concat(computers.All().Select(computer => (Player: computer.Id, Coins: OfComputer(computer, ranking, week))))
            .Where(static place => place.Coins > 0)
            .OrderByDescending(static place => place.Coins).ThenBy(static place => place.Player),
    ];

    long OfComputer(TablePlayer computer, Ranking ranking, int week)
    {
        var begun = Math.Clamp((clock.Now - StartOf(week)) / TimeSpan.FromDays(DaysInWeek), 0, 1);
        var luck = new Random(computer.Id * 31 + week * 7 + (int)ranking).NextDouble();
        var goal = LeastGoal * Math.Pow(MostGoal / LeastGoal, (luck + computer.Skill) / 2);
        return (long)(goal * begun) / 100 * 100;
    }
}

using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>What a ranking counts.</summary>
public enum Ranking
{
    /// <summary>Coins won at any table.</summary>
    All = 0,

    /// <summary>Things thrown at others there, each by its price.</summary>
    Throws = 2,

    Experience = 3,

    /// <summary>Games that were played to their end, at the board and at bingo.</summary>
    Challenge = 4,
}

/// <summary>
/// What everybody gathers in a week. Of people each sum is kept; the players whom the server plays are <see cref="Crowd"/>, with what they win at tables here on top.
/// Of equal sums the one that was reached first stands higher.
/// </summary>
[Service]
public sealed class Winnings(Database database, ServerClock clock, Weeks weeks, Crowd crowd, RankPlans plans)
{
    /// <summary>The players with this and higher numbers are played by the server.</summary>
    public const int FirstComputer = 900_000_001;

    [SchemaStep(12, "winnings of the week")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE winnings (player INTEGER NOT NULL, week INTEGER NOT NULL, ranking INTEGER NOT NULL, coins INTEGER NOT NULL, PRIMARY KEY (week, ranking, player)) WITHOUT ROWID
        """);

    [SchemaStep(42, "winnings in their order")]
    static void AddOrder(Database database) => database.Execute($"""
        ALTER TABLE winnings ADD COLUMN since INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX winnings_in_order ON winnings (week, ranking, coins DESC, since);
        """);

    public int Week => weeks.Now;

    [Hears]
    void Count(GameEnded ended) => Add(ended.Player, Ranking.All, ended.Prize);

    [Hears]
    void Count(IAnyGameEnded game) => Add(game.Player, Ranking.Challenge, game.HasWon ? plans.Current.Challenge.Win : game.HasLeft ? 0 : plans.Current.Challenge.Game);

    [Hears]
    void Count(ComputerPlayed game) => Add(game.Player, Ranking.All, game.Prize);

    [Hears]
    void Count(GainedExperience gained) => Add(gained.Player, Ranking.Experience, gained.Experience);

    [Hears]
    void Count(ThrewAtTable threw) => Add(threw.Player, Ranking.Throws, threw.Points);

    /// <summary>The week before is still looked at: the last one in which anybody won something, since the machine's clock may be weeks ahead.</summary>
    [Hears]
    void Forget(WeekEnded ended) => database.Execute(
        $"DELETE FROM winnings WHERE week < (SELECT DISTINCT week FROM winnings WHERE week <= {ended.Week} ORDER BY week DESC LIMIT 1 OFFSET 1)");

    /// <summary>What has had its prize lies under other numbers until its week has ended once more, and is seen again then.</summary>
    const int HadPrize = 100;

    internal static void PutAside(Database database, int first, int next) => Move(database, first, next, HadPrize);

    internal static void TakeBack(Database database, int week) => Move(database, week, week + 1, -HadPrize);

    static void Move(Database database, int first, int next, int by)
    {
        database.Execute($"""
            INSERT INTO winnings SELECT player, week, ranking + {by}, coins, since FROM winnings WHERE week >= {first} AND week < {next} AND (ranking < {HadPrize}) = ({by} > 0)
            ON CONFLICT DO UPDATE SET coins = coins + excluded.coins, since = max(since, excluded.since)
            """);
        database.Execute($"DELETE FROM winnings WHERE week >= {first} AND week < {next} AND (ranking < {HadPrize}) = ({by} > 0)");
    }

    void Add(int player, Ranking ranking, long more)
    {
        if (more > 0)
            database.Execute($"""
                INSERT INTO winnings VALUES ({player}, {Week}, {(int)ranking}, {more}, {clock.Milliseconds})
                ON CONFLICT DO UPDATE SET coins = coins + excluded.coins, since = excluded.since
                """);
    }

    /// <summary>The first so many of a week.</summary>
    internal List<(int Player, long Sum)> Best(Ranking ranking, int week, int count)
    {
        var people = database.Read(
            $"SELECT player, coins FROM winnings WHERE week = {week} AND ranking = {(int)ranking} AND player < {FirstComputer} ORDER BY coins DESC, since LIMIT {count}", ReadSum);
        return [.. people.Concat(Computers(ranking, week)).OrderByDescending(static place => place.Sum).Take(count)];
    }

    /// <summary>Where somebody stands, and with what; place 0 for whoever has nothing yet.</summary>
    internal (int Place, long Sum) PlaceOf(int player, Ranking ranking, int week)
    {
        var (sum, since) = database.ReadOne($"SELECT coins, since FROM winnings WHERE week = {week} AND ranking = {(int)ranking} AND player = {player}",
            static row => (row.GetInt64(0), row.GetInt64(1)));
        if (sum == 0)
            return (0, 0);
        var ahead = database.Number($"""
            SELECT count(*) FROM winnings WHERE week = {week} AND ranking = {(int)ranking} AND player < {FirstComputer} AND (coins > {sum} OR coins = {sum} AND since < {since})
            """);
        return ((int)ahead + Computers(ranking, week).Count(place => place.Sum > sum) + 1, sum);
    }

    /// <summary>What somebody has won in a week, whoever he is.</summary>
    internal long SumOf(int player, Ranking ranking, int week) =>
        database.Number($"SELECT coins FROM winnings WHERE week = {week} AND ranking = {(int)ranking} AND player = {player}") + crowd.SumsOf(ranking, week).GetValueOrDefault(player);

    IEnumerable<(int Player, long Sum)> Computers(Ranking ranking, int week)
    {
        var here = database.Read($"SELECT player, coins FROM winnings WHERE week = {week} AND ranking = {(int)ranking} AND player >= {FirstComputer}", ReadSum).ToDictionary();
        return crowd.SumsOf(ranking, week).Select(place => (Player: place.Key, Sum: place.Value + here.GetValueOrDefault(place.Key))).Where(static place => place.Sum > 0);
    }

    static (int Player, long Sum) ReadSum(Microsoft.Data.Sqlite.SqliteDataReader row) => (row.GetInt32(0), row.GetInt64(1));
}

using System.Runtime.CompilerServices;

namespace Vorna.LocalServer;

/// <summary>
/// The coins of a game of chance that belong to no player. What players lose comes in here, and what they win goes out, so that all coins together stay the same.
/// </summary>
/// <param name="House">What the house has won; less than nothing when it has lent the others more.</param>
/// <param name="Prizes">For the winners of the day.</param>
public sealed record GameFund(long House = 0, long Jackpot = 0, long Prizes = 0)
{
    public static GameFund operator +(GameFund one, GameFund other) => new(checked(one.House + other.House), checked(one.Jackpot + other.Jackpot), checked(one.Prizes + other.Prizes));
}

/// <summary>Keeps the funds of the games of chance, each by its name: <c>funds.Add("cards", new(House: 500))</c>.</summary>
[Service]
public sealed class GameFunds(Database database)
{
    [SchemaStep(47, "funds of games of chance")]
    static void Create(Database database) => database.Execute($"""
        CREATE TABLE game_funds (game TEXT PRIMARY KEY, house INTEGER NOT NULL, jackpot INTEGER NOT NULL, prizes INTEGER NOT NULL) WITHOUT ROWID
        """);

    public GameFund Of(string game) => Find(game) ?? new();

    /// <summary>
    /// Books what a round brings, as one transaction. Coins only go from one to the other there: when there are more or fewer of them afterwards, a sign is wrong
    /// or somebody was forgotten, and the test that came across it fails.
    /// </summary>
    public T Balance<T>(Func<T> round, [CallerFilePath] string file = "", [CallerMemberName] string member = "") => database.Transaction(() =>
    {
        var (before, last) = (OnTables, database.Number($"SELECT max(number) FROM goods_changes"));
        var result = round();
        var more = OnTables - before + database.Number($"SELECT sum(count) FROM goods_changes WHERE number > {last} AND kind = {GoodsKind.Coins}");
        if (more != 0)
            Wiring.Fault($"a round has made {more} coins out of nothing in {Path.GetFileNameWithoutExtension(file)}.{member}");
        return result;
    });

    public void Balance(Action round, [CallerFilePath] string file = "", [CallerMemberName] string member = "") => Balance(() =>
    {
        round();
        return true;
    }, file, member);

    long OnTables => database.Number($"SELECT (SELECT coalesce(sum(coins), 0) FROM laid_coins) + (SELECT coalesce(sum(house + jackpot + prizes), 0) FROM game_funds)");

    GameFund? Find(string game) => database.ReadOne($"SELECT house, jackpot, prizes FROM game_funds WHERE game = {game}",
        static row => new GameFund(row.GetInt64(0), row.GetInt64(1), row.GetInt64(2)));

    /// <summary>What the jackpot begins with is lent by the house.</summary>
    public void Begin(string game, long jackpot)
    {
        if (Find(game) == null)
            Add(game, new(-jackpot, jackpot));
    }

    public void Add(string game, GameFund change)
    {
        var now = Of(game) + change;
        database.Execute($"INSERT OR REPLACE INTO game_funds VALUES ({game}, {now.House}, {now.Jackpot}, {now.Prizes})");
    }
}

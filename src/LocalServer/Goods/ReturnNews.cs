using System.Globalization;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>Somebody has come back to his game after its end, and sees its result there.</summary>
public sealed record SawResult(int Player);

/// <summary>What has become of a game, or of the whole database, while a player was away: he reads it soon after he has come into the hall, or at once when he is there.</summary>
[Service]
sealed class ReturnNews(Database database, OnlinePlayers online, ServerClock clock, ServerOptions options)
{
    static readonly TimeSpan afterArrival = TimeSpan.FromSeconds(4);

    readonly Dictionary<string, Words> texts = DataFile.Read<Dictionary<string, Words>>(options, "Mail/broken-games.json") ?? [];

    [SchemaStep(60, "games that ended without their players")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE missed_games (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, news TEXT NOT NULL, coins INTEGER NOT NULL);
        INSERT INTO missed_games (player, news, coins) SELECT player, CASE WHEN coins > 0 THEN 'bingo won' ELSE 'bingo' END, coins FROM missed_bingo;
        DROP TABLE missed_bingo;
        """);

    /// <summary>A game has ended.</summary>
    /// <param name="isThere">He has seen it, unless his line is dead.</param>
    /// <param name="news">One of assets/Mail/broken-games.json.</param>
    public void Keep(int player, bool isThere, string news, long coins)
    {
        var isInHall = online.Has(player);
        if (isThere && isInHall)
            return;
        database.Execute($"INSERT INTO missed_games (player, news, coins) VALUES ({player}, {news}, {coins})");
        if (isInHall)
            Tell(player);
    }

    /// <summary>Whoever plays in another window than the one that starts the server, or at a friend's, reads it nowhere else.</summary>
    [Hears]
    void TellOfCopy(ServerBegins happening)
    {
        if (database.CopiedAt == null)
            return;
        database.Transaction(() =>
        {
            database.Execute($"INSERT INTO missed_games (player, news, coins) SELECT id, 'copy', 0 FROM players WHERE name <> ''");
            database.ForgetCopy();
        });
    }

    [Hears]
    void Tell(CameOnline arrival) => Tell(arrival.Player);

    void Tell(int player)
    {
        foreach (var (id, news, coins) in database.Read($"SELECT id, news, coins FROM missed_games WHERE player = {player}", static row => (row.GetInt64(0), row.GetString(1), row.GetInt64(2))))
            Tell(player, news, coins, () => database.Execute($"DELETE FROM missed_games WHERE id = {id}") > 0);
    }

    [Hears]
    void Forget(SawResult seen) => database.Execute($"DELETE FROM missed_games WHERE player = {seen.Player}");

    /// <param name="news">One of assets/Mail/broken-games.json.</param>
    /// <param name="forget">Whoever goes again at once hears it the next time, so it is forgotten only when it is told. False when he has learnt it by then.</param>
    public void Tell(int player, string news, long coins, Func<bool> forget)
    {
        if (texts.GetValueOrDefault(news) is not { } text)
            return;
        var line = online.Find(player);
        var now = clock.Milliseconds;
        var notice = new SysMessage { Id = (int)(now / 1000 % int.MaxValue), sTime = now, eTime = now + (long)TimeSpan.FromHours(1).TotalMilliseconds };
        notice.Msgs.AddRange(text.All.Select(words => new MessagePacket
        {
            Lid = words.Language,
            Msg = string.Format(CultureInfo.InvariantCulture, words.Text, coins.ToString("N0", CultureInfo.InvariantCulture)),
            Title = "",
        }));
        clock.After(afterArrival, () =>
        {
            if (line != null && online.Find(player) == line && forget())
                line.Send(new SystemMessage { Msgs = { notice } });
        });
    }
}

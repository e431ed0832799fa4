using System.Globalization;
using System.Security.Cryptography;
using MiniGame;

namespace Vorna.LocalServer.MiniGames;

/// <summary>The one game of each kind that everybody can have begun.</summary>
[Service]
sealed class RunningPuzzles(Database database, LateBookings late)
{
    /// <summary>What has found no room on the disk yet.</summary>
    readonly Dictionary<(int Player, int Game), RunningPuzzle> unwritten = [];

    [SchemaStep(42, "games of blocks and fruits")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE puzzles (player INTEGER NOT NULL, game INTEGER NOT NULL, room INTEGER NOT NULL, sign TEXT NOT NULL, played INTEGER NOT NULL, since INTEGER NOT NULL,
            revives INTEGER NOT NULL, shares INTEGER NOT NULL, may_share INTEGER NOT NULL, grown INTEGER NOT NULL, saved BLOB, score INTEGER, PRIMARY KEY (player, game));
        CREATE TABLE bought_helpers (player INTEGER NOT NULL, helper INTEGER NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (player, helper)) WITHOUT ROWID;
        """);

    public RunningPuzzle? Find(int player, int game) => unwritten.GetValueOrDefault((player, game)) ?? database.ReadOne(
        $"SELECT room, sign, played, since, revives, shares, may_share, grown, saved, score FROM puzzles WHERE player = {player} AND game = {game}",
        row => new RunningPuzzle(player, game, row.GetInt64(0), row.GetString(1), TimeSpan.FromMilliseconds(row.GetInt64(2)), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(3)),
            row.GetInt32(4), row.GetInt32(5), row.GetBoolean(6), row.GetInt32(7), row.IsDBNull(8) ? null : (byte[])row[8], row.IsDBNull(9) ? null : row.GetInt64(9)));

    public void Keep(RunningPuzzle puzzle)
    {
        database.Execute($"""
            INSERT OR REPLACE INTO puzzles VALUES ({puzzle.Player}, {puzzle.Game}, {puzzle.Room}, {puzzle.Sign}, {(long)puzzle.Played.TotalMilliseconds},
                {puzzle.Since.ToUnixTimeMilliseconds()}, {puzzle.Revives}, {puzzle.Shares}, {puzzle.MayShare}, {puzzle.Grown}, {puzzle.Saved}, {puzzle.Score})
            """);
        database.Afterwards(() => unwritten.Remove((puzzle.Player, puzzle.Game)));
    }

    /// <summary>For what costs nothing: he plays on while the disk is full.</summary>
    public void KeepSoon(RunningPuzzle puzzle)
    {
        var key = (puzzle.Player, puzzle.Game);
        var waits = unwritten.ContainsKey(key);
        unwritten[key] = puzzle;
        if (!waits)
            late.Book(() =>
            {
                if (unwritten.TryGetValue(key, out var last))
                    Keep(last);
            });
    }

    /// <summary>By the calendar all sittings have begun so much later.</summary>
    public void Postpone(TimeSpan span) => database.Execute($"UPDATE puzzles SET since = since + {(long)span.TotalMilliseconds}");

    /// <summary>A number and a secret that nobody can guess.</summary>
    public static (long Room, string Sign) NewSitting() =>
        (Random.Shared.NextInt64(1, 1L << 40), Convert.ToHexString(RandomNumberGenerator.GetBytes(12)).ToLower(CultureInfo.InvariantCulture));

    /// <summary>How many of a helper somebody has bought in his game of fruits.</summary>
    public int BoughtBy(int player, ItemType helper) =>
        (int)database.Number($"SELECT coalesce(sum(count), 0) FROM bought_helpers WHERE player = {player} AND helper = {(int)helper}");

    public void CountBought(int player, ItemType helper) =>
        database.Execute($"INSERT INTO bought_helpers VALUES ({player}, {(int)helper}, 1) ON CONFLICT DO UPDATE SET count = count + 1");

    public void ForgetBought(int player) => late.Book(() => database.Execute($"DELETE FROM bought_helpers WHERE player = {player}"));
}

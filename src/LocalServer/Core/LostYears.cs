using System.Runtime.CompilerServices;

namespace Vorna.LocalServer;

/// <summary>
/// Where the battery of its clock is empty, a machine begins years behind, and hears the time from the network a minute later. What was written in that minute is moved to when the
/// clock is right: what somebody has paid for lasts as long as it should, and what he has begun goes on.
/// </summary>
static class LostYears
{
    const int Seconds = 1000, Milliseconds = 1;

    /// <summary>What begins or ends by a time, with its unit. 0 stands for none.</summary>
    static readonly (int Unit, string Table, string[] Columns)[] times =
    [
        (Milliseconds, "players", ["registered"]),
        (Milliseconds, "goods", ["since", "until"]),
        (Milliseconds, "goods_changes", ["time"]),
        (Milliseconds, "receipts", ["time", "paid"]),
        (Milliseconds, "play_money", ["time"]),
        (Milliseconds, "shop_claims", ["time"]),
        (Milliseconds, "rooms", ["castle_until"]),
        (Milliseconds, "travellers", ["since", "rested_at", "begun", "seen"]),
        (Seconds, "chest_places", ["until"]),
        (Seconds, "won_chests", ["start", "end", "opened"]),
        (Seconds, "mail", ["time", "paid_until"]),
        (Seconds, "visits", ["last"]),
        (Seconds, "invitation_goals", ["start"]),
        (Seconds, "invitation_points", ["time"]),
    ];

    /// <summary>The last server has ended before its clock was put right.</summary>
    public static void MakeUp(Database database, ServerClock clock)
    {
        if (LastChange(database) is > 0 and var last && !clock.IsYearsBehind)
            Move(database, clock.Milliseconds - last);
    }

    /// <summary>A clock that has gone further back meanwhile, as by hand, makes nothing last for all those years.</summary>
    public static void MakeUp(Database database, ServerClock clock, TimeSpan leap)
    {
        if (clock.HasFoundTime(leap))
            Move(database, Math.Min((long)leap.TotalMilliseconds, clock.Milliseconds - LastChange(database)));
    }

    static long LastChange(Database database) => database.Number($"""
        SELECT max(time) FROM (SELECT time FROM goods_changes ORDER BY number DESC LIMIT 1000) WHERE time < {ServerClock.FirstDay.ToUnixTimeMilliseconds()}
        """);

    static void Move(Database database, long by)
    {
        var first = ServerClock.FirstDay.ToUnixTimeMilliseconds();
        try
        {
            database.Transaction(() =>
            {
                foreach (var (unit, table, columns) in times)
                    foreach (var column in columns)
                        database.Execute(FormattableStringFactory.Create($"UPDATE {table} SET {column} = {column} + {{0}} WHERE {column} > 0 AND {column} < {{1}}", by / unit, first / unit));
            });
        }
        catch (DiskFullException)
        {
            // The next start finds it still.
        }
    }
}

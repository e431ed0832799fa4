using System.Diagnostics;

namespace Vorna.LocalServer;

/// <summary>What somebody has had of the shop's offers, by the offer's name, such as "pack 300004".</summary>
[Service]
public sealed class Claims(Database database, ServerClock clock)
{
    [SchemaStep(10, "offers that were taken")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE shop_claims (player INTEGER NOT NULL, offer TEXT NOT NULL, count INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, offer)) WITHOUT ROWID
        """);

    public int CountOf(int player, string offer) => (int)database.Number($"SELECT coalesce(sum(count), 0) FROM shop_claims WHERE player = {player} AND offer = {offer}");

    /// <summary>What he has had of the offers whose names begin so.</summary>
    public IReadOnlyList<(string Offer, int Count)> ListOf(int player, string beginning) =>
        database.Read($"SELECT offer, count FROM shop_claims WHERE player = {player} AND offer GLOB {beginning + "*"}", static row => (row.GetString(0), row.GetInt32(1)));

    /// <summary>When it was taken for the last time.</summary>
    public DateTimeOffset? TimeOf(int player, string offer) =>
        database.Number($"SELECT coalesce(max(time), 0) FROM shop_claims WHERE player = {player} AND offer = {offer}") is > 0 and var time
            ? DateTimeOffset.FromUnixTimeMilliseconds(time) : null;

    /// <summary>Returns how often he has had it now.</summary>
    [StackTraceHidden]
    public int Add(int player, string offer, int count = 1)
    {
        clock.ExpectBegun(offer);
        database.Execute($"""
            INSERT INTO shop_claims VALUES ({player}, {offer}, {count}, {clock.Milliseconds})
            ON CONFLICT (player, offer) DO UPDATE SET count = count + {count}, time = {clock.Milliseconds}
            """);
        return CountOf(player, offer);
    }

    public void Forget(int player, string offer) => database.Execute($"DELETE FROM shop_claims WHERE player = {player} AND offer = {offer}");
}

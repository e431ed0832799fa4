using System.Diagnostics;
using System.Globalization;

namespace Vorna.LocalServer;

/// <summary>
/// What players own, money included. All of it is given and taken here, and written down: the sum of somebody's records is what he has.
/// A change has a key of its player's own, such as "table 58213 prize", and happens once. Only who pays anew each time needs none.
/// </summary>
[Service]
public sealed class Purse
{
    readonly Database database;
    readonly Happenings happenings;
    readonly ServerClock clock;

    public Purse(Database database, Happenings happenings, ServerClock clock)
    {
        (this.database, this.happenings, this.clock) = (database, happenings, clock);
        AwaitEnds();
        try
        {
            database.Transaction(BringBack);
        }
        catch (DiskFullException)
        {
            // Until there is room nothing is written after it, and the next start finds it still.
        }
    }

    /// <summary>How many presents there were so far: what came once, for nothing.</summary>
    internal int Presents { get; private set; }

    /// <summary>How many times somebody has paid so far.</summary>
    internal int Payments { get; private set; }

    /// <summary>
    /// Gives things, once: <c>purse.Give(player, "week card 2026-12-24", Reason.Shop, Amount.Coins(500), new Amount(GoodsKind.Frames, 100003))</c>.
    /// False when it has happened before.
    /// </summary>
    [StackTraceHidden]
    public bool Give(int player, string key, Reason reason, params IEnumerable<Amount> goods) => Change(player, key, reason, [], goods) == Payment.Done;

    /// <summary>Takes all of it or nothing, once.</summary>
    [StackTraceHidden]
    public Payment Take(int player, string key, Reason reason, params IEnumerable<Amount> price) => Change(player, key, reason, price, []);

    /// <summary>Takes all of it or nothing, each time anew.</summary>
    [StackTraceHidden]
    public Payment Take(int player, Reason reason, params IEnumerable<Amount> price) => Change(player, null, reason, price, []);

    /// <summary>
    /// Takes the price and gives the goods, both or neither, once:
    /// <c>purse.Trade(player, "frame 100003", Reason.Bought, [Amount.Coins(5000)], new Amount(GoodsKind.Frames, 100003))</c>.
    /// </summary>
    [StackTraceHidden]
    public Payment Trade(int player, string key, Reason reason, IEnumerable<Amount> price, params IEnumerable<Amount> goods) => Change(player, key, reason, price, goods);

    /// <summary>Takes the price and gives the goods, both or neither, each time anew. Without a price it gives what somebody can get again and again, like a find in a game.</summary>
    [StackTraceHidden]
    public Payment Trade(int player, Reason reason, IEnumerable<Amount> price, params IEnumerable<Amount> goods) => Change(player, null, reason, price, goods);

    [StackTraceHidden]
    Payment Change(int player, string? key, Reason reason, IEnumerable<Amount> price, IEnumerable<Amount> goods)
    {
        database.DemandFreshChecks();
        clock.ExpectBegun(key ?? "");
        return database.Transaction(() =>
        {
            if (key != null && Has(player, key))
                return Payment.DoneBefore;
            TakeEnded();
            var changes = price.Select(static amount => -Checked(amount)).Concat(goods.Select(Checked))
                .GroupBy(amount => (amount.Kind, amount.Id)).Select(Sum).Where(amount => amount.Count != 0).ToList();
            if (changes.Exists(change => CountOf(player, change.Kind, change.Id) + change.Count < 0))
                return Payment.TooLittle;
            if (key != null && changes.Count > 0 && changes.TrueForAll(static change => change.Count > 0))
                Presents++;
            if (changes.Exists(static change => change.Count < 0))
                Payments++;
            key ??= $"{reason} {database.Number($"SELECT max(number) FROM goods_changes") + 1}";
            foreach (var change in changes)
                Write(player, key, reason, change, Find(player, change.Kind, change.Id));
            Tell(player, changes, reason);
            return Payment.Done;
        });
    }

    static Amount Checked(Amount amount) => amount.Count >= 0 ? amount
        : throw new ArgumentOutOfRangeException(nameof(amount), $"{amount.Count} of {amount.Kind}: Give and Take say which way it goes");

    /// <summary>Whether the change with this key has happened.</summary>
    public bool Has(int player, string key) => database.Number($"SELECT count(*) FROM goods_changes WHERE player = {player} AND key = {key}") > 0;

    /// <summary>What the change with this key has brought; nothing when it is so long ago that nobody asks.</summary>
    public IReadOnlyList<Amount> BroughtBy(int player, string key) => database.Read(
        $"SELECT kind, id, count FROM goods_changes WHERE player = {player} AND key = {key} AND count > 0", static row => new Amount((GoodsKind)row.GetInt32(0), row.GetInt32(1), row.GetInt64(2)));

    /// <summary>What somebody has given there beside his stake: whatever had a key that begins with the table, such as "table 58213 undo 1". A card that was used up is there for another day.</summary>
    public IEnumerable<Amount> PaidAt(long table, int player) => database.Read($"""
        SELECT kind, id, -sum(count) FROM goods_changes
        WHERE player = {player} AND key > {$"table {table} "} AND key < {$"table {table}!"} AND reason <> {Reason.TableStake} AND count < 0 GROUP BY kind, id
        """, static row => new Amount((GoodsKind)row.GetInt32(0), row.GetInt32(1), row.GetInt64(2)))
        .Select(paid => paid with { For = Find(player, paid.Kind, paid.Id) is { } left ? left.Until == null ? null : TimeSpan.Zero : paid.Kind == GoodsKind.UndoCards ? TimeSpan.FromDays(1) : null });

    public Balance BalanceOf(int player) => new(CountOf(player, GoodsKind.Coins), CountOf(player, GoodsKind.Diamonds));

    public long CountOf(int player, GoodsKind kind, int id = 0) => Find(player, kind, id)?.Count ?? 0;

    public Owned? Find(int player, GoodsKind kind, int id) => ListOf(player, kind).FirstOrDefault(owned => owned.Id == id);

    /// <summary>All that somebody has of a kind.</summary>
    public IReadOnlyList<Owned> ListOf(int player, GoodsKind kind) => database.Read(
        $"SELECT id, count, since, until FROM goods WHERE player = {player} AND kind = {kind} AND (until IS NULL OR until > {clock.Milliseconds})",
        row => new Owned(kind, row.GetInt32(0), row.GetInt64(1), TimeOf(row.GetInt64(2)), row.IsDBNull(3) ? null : TimeOf(row.GetInt64(3))));

    /// <summary>Where somebody's coins, or what else the kind says, have come from and gone to; the newest first.</summary>
    public IReadOnlyList<GoodsRecord> RecordsOf(int player, GoodsKind kind, int most, int skip = 0) => database.Read(
        $"SELECT reason, id, count, left, time, key FROM goods_changes WHERE player = {player} AND kind = {kind} ORDER BY number DESC LIMIT {most} OFFSET {skip}",
        row => new GoodsRecord((Reason)row.GetInt32(0), kind, row.GetInt32(1), row.GetInt64(2), row.GetInt64(3), TimeOf(row.GetInt64(4)), row.GetString(5)));

    void AwaitEnds()
    {
        foreach (var end in database.Read($"SELECT DISTINCT until FROM goods WHERE until IS NOT NULL", row => TimeOf(row.GetInt64(0))))
            TakeAt(end);
    }

    void TakeAt(DateTimeOffset end) => clock.At(end, () =>
    {
        if (clock.Now < end)
            TakeAt(end);
        else
            database.Transaction(TakeEnded);
    });

    void TakeEnded()
    {
        var ended = database.Read($"SELECT player, kind, id, count, since, until FROM goods WHERE until <= {clock.Milliseconds}",
            row => (Player: row.GetInt32(0), Owned: new Owned((GoodsKind)row.GetInt32(1), row.GetInt32(2), row.GetInt64(3), TimeOf(row.GetInt64(4)), TimeOf(row.GetInt64(5)))));
        foreach (var (player, owned) in ended)
        {
            var loss = new Amount(owned.Kind, owned.Id, -owned.Count);
            Write(player, $"{owned.Kind} {owned.Id} until {owned.Until:O}", Reason.Ended, loss, owned);
            TellSoon(player, loss);
        }
    }

    /// <summary>At the server's start others still have to come who listen.</summary>
    void TellSoon(int player, Amount change) =>
        database.Afterwards(() => clock.After(TimeSpan.Zero, () => happenings.Tell(new GoodsChanged(player, [change], Reason.Ended))));

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        if (leapt.By < TimeSpan.Zero)
            database.Transaction(BringBack);
        else if (clock.HasFoundTime(leapt.By))
            AwaitEnds();
    }

    /// <summary>
    /// The machine's clock was ahead and has been put right: what has ended only by it still lasts. One that is years behind brings back nothing that he didn't have by then.
    /// </summary>
    void BringBack()
    {
        var last = database.Number($"SELECT number FROM goods_changes WHERE time <= {clock.Milliseconds} ORDER BY number DESC LIMIT 1");
        foreach (var (number, player, lost, key) in database.Read($"""
            SELECT number, player, kind, id, -count, key FROM goods_changes AS ends WHERE number > {last} AND reason = {Reason.Ended}
            AND EXISTS (SELECT * FROM goods_changes WHERE player = ends.player AND kind = ends.kind AND id = ends.id AND number <= {last})
            """, static row => (row.GetInt64(0), row.GetInt32(1), new Amount((GoodsKind)row.GetInt32(2), row.GetInt32(3), row.GetInt64(4)), row.GetString(5))))
        {
            var until = DateTimeOffset.Parse(key.Split(' ')[^1], CultureInfo.InvariantCulture);
            if (until <= clock.Now)
                continue;
            // Its end comes again, under the same key.
            database.Execute($"DELETE FROM goods_changes WHERE number = {number}");
            // Whoever has bought it anew meanwhile has both, and the new end, which is later.
            database.Execute($"""
                INSERT INTO goods VALUES ({player}, {lost.Kind}, {lost.Id}, {lost.Count}, {clock.Milliseconds}, {until.ToUnixTimeMilliseconds()})
                ON CONFLICT DO UPDATE SET count = excluded.count + iif(until <= {clock.Milliseconds}, 0, count), until = max(until, excluded.until)
                """);
            TakeAt(until);
            TellSoon(player, lost);
        }
    }

    void Write(int player, string key, Reason reason, Amount change, Owned? before)
    {
        var count = (before?.Count ?? 0) + change.Count;
        var until = change.For is { } span ? (before == null ? clock.Now : before.Until) + span
            : change.Count > 0 ? null : before?.Until;
        if (until is { } end && change.For != null)
            TakeAt(end);
        if (count == 0)
            database.Execute($"DELETE FROM goods WHERE player = {player} AND kind = {change.Kind} AND id = {change.Id}");
        else
            database.Execute($"""
                INSERT OR REPLACE INTO goods
                VALUES ({player}, {change.Kind}, {change.Id}, {count}, {(before?.Since ?? clock.Now).ToUnixTimeMilliseconds()}, {until?.ToUnixTimeMilliseconds()})
                """);
        database.Execute($"""
            INSERT INTO goods_changes (player, key, reason, kind, id, count, left, time)
            VALUES ({player}, {key}, {reason}, {change.Kind}, {change.Id}, {change.Count}, {count}, {clock.Milliseconds})
            """);
    }

    void Tell(int player, IReadOnlyCollection<Amount> changes, Reason reason) => database.Afterwards(() => happenings.Tell(new GoodsChanged(player, changes, reason)));

    static Amount Sum(IEnumerable<Amount> amounts) =>
        amounts.Aggregate((sum, next) => sum with { Count = sum.Count + next.Count, For = sum.For + next.For });

    static DateTimeOffset TimeOf(long milliseconds) => DateTimeOffset.FromUnixTimeMilliseconds(milliseconds);
}

using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vorna.LocalServer;

/// <summary>
/// Adds up what players got and lost long ago, so that the records don't grow for ever: of all that somebody paid or got for one reason in a month one record stays, and the
/// sum of his records is still what he has. His newest are left as they are, and so is everything whose key somebody could ask for again: a key is forgotten only when it
/// says, by a number or a day, that nobody can. A new key that comes often gets its word in the list below.
/// </summary>
sealed partial class OldRecords(Database database, ServerClock clock)
{
    /// <summary>As many as the lists of the game show.</summary>
    const int NewestOfKind = 300;

    const int ReadAtOnce = 200, WorkOfKind = 10;

    static readonly TimeSpan afterStart = TimeSpan.FromMinutes(1), pause = TimeSpan.FromMilliseconds(100), untilNext = TimeSpan.FromDays(1);

    /// <summary>Prizes of a day, a week or a calendar are asked for within a month.</summary>
    static readonly TimeSpan recent = TimeSpan.FromDays(10), askedFor = TimeSpan.FromDays(60);

    readonly Dictionary<Sort, Sum> sums = [];
    (int Player, int Kind, long Number) place;
    Task written = Task.CompletedTask;

    sealed record Row(long Number, string Key, Reason Reason, int Id, long Count, DateTimeOffset Time);

    /// <summary>What is added up together. Gains and losses stay apart, since riches follow from what was spent.</summary>
    readonly record struct Sort(GameDay Month, Reason Reason, int Id, bool IsGain);

    /// <param name="Number">The record that holds it.</param>
    readonly record struct Sum(long Number, long Count);

    [Hears]
    void Begin(ServerBegins happening) => clock.After(afterStart, GoOn);

    void GoOn()
    {
        if (!written.IsCompleted)
        {
            clock.After(pause, GoOn);
            return;
        }
        var next = untilNext;
        try
        {
            if (database.Transaction(AddUpSome))
                next = pause;
            else
                BeginAnew();
        }
        catch
        {
            BeginAnew();
            throw;
        }
        finally
        {
            written = database.WriteBack();
            clock.After(next, GoOn);
        }
    }

    void BeginAnew()
    {
        place = default;
        sums.Clear();
    }

    /// <summary>So little that nobody notices it in his play. False when everybody's records have been looked through.</summary>
    bool AddUpSome()
    {
        for (var work = 0; work < ReadAtOnce; work += WorkOfKind)
        {
            var rows = Next();
            work += rows.Count;
            AddUp(rows.Where(IsOver));
            if (rows.Count == ReadAtOnce && clock.Now - rows[^1].Time > recent)
                place.Number = rows[^1].Number;
            else if (!GoToNextKind())
                return false;
        }
        return true;
    }

    List<Row> Next() => database.Read($"""
        SELECT number, key, reason, id, count, time FROM goods_changes
        WHERE player = {place.Player} AND kind = {place.Kind} AND number > {place.Number}
            AND number <= (SELECT number FROM goods_changes WHERE player = {place.Player} AND kind = {place.Kind} ORDER BY number DESC LIMIT 1 OFFSET {NewestOfKind})
        ORDER BY number LIMIT {ReadAtOnce}
        """, static row => new Row(row.GetInt64(0), row.GetString(1), (Reason)row.GetInt32(2), row.GetInt32(3), row.GetInt64(4), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(5))));

    bool GoToNextKind()
    {
        sums.Clear();
        place = database.ReadOne($"SELECT player, kind FROM goods_changes WHERE (player, kind) > ({place.Player}, {place.Kind}) ORDER BY player, kind LIMIT 1",
            static row => (row.GetInt32(0), row.GetInt32(1), 0L));
        return place != default;
    }

    /// <summary>The last record of each sort takes in those before it: what was left after it is still true.</summary>
    void AddUp(IEnumerable<Row> rows)
    {
        var gone = new List<long>();
        foreach (var sort in rows.GroupBy(static row => new Sort(GameDay.Of(row.Time).Month, row.Reason, row.Id, row.Count > 0)))
        {
            var before = sums.TryGetValue(sort.Key, out var known) ? known : default;
            var sum = sums[sort.Key] = new Sum(sort.Last().Number, before.Count + sort.Sum(static row => row.Count));
            var taken = sort.Select(static row => row.Number).Append(before.Number).Where(number => number != 0 && number != sum.Number).ToArray();
            if (taken.Length == 0)
                continue;
            gone.AddRange(taken);
            database.Execute($"UPDATE goods_changes SET count = {sum.Count} WHERE number = {sum.Number}");
        }
        if (gone.Count > 0)
            database.Execute($"DELETE FROM goods_changes WHERE number IN (SELECT value FROM json_each({JsonSerializer.Serialize(gone)}))");
    }

    bool IsOver(Row row) => clock.Now - row.Time is var age && age > recent && row.Reason != Reason.RoyalExchange
        && (row.Key.StartsWith($"{row.Reason} ", StringComparison.Ordinal) || Counted().IsMatch(row.Key) || age > askedFor && OfDay().IsMatch(row.Key));

    /// <summary>
    /// Keys with a number that never comes again. Whatever isn't named here is kept: "wage 12 739000", for one, is asked for again when the owner of the room comes back,
    /// even after years.
    /// </summary>
    [GeneratedRegex(@"^(table \d+ (stake|prize|stake back|undo \d+)|bingo \d+ (diamonds|helper)|(slot spin|slots|cards|dice|luck|grown|royal coins|coin chest|bingo draw|watched game) \d+|guessed number \d+ in \d+|chest \d+( sooner| doubled)?)$")]
    private static partial Regex Counted();

    [GeneratedRegex(@"^task \d+$|\b\d{4}-\d\d-\d\d\b")]
    private static partial Regex OfDay();
}

namespace Vorna.LocalServer;

/// <summary>
/// Remembers what the server's own players have said, wherever it was: what was said longest ago comes next, so that an evening passes before a line comes again, and who
/// comes on the next one hears something else.
/// </summary>
[Service]
sealed class SaidLines(Database database, LateBookings late, ServerClock clock)
{
    const int Remembered = 1000;

    /// <summary>Who has heard it keeps it in his ear for so long.</summary>
    static readonly TimeSpan Echo = TimeSpan.FromHours(1.5);

    /// <param name="Number">What was said later has a higher one.</param>
    readonly record struct Saying(long Number, TimeSpan Time);

    [SchemaStep(63, "lines that were said")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE said_lines (number INTEGER PRIMARY KEY, line TEXT NOT NULL UNIQUE, time INTEGER NOT NULL)");

    Dictionary<string, Saying> Said => field ??= database.Read($"SELECT line, number, time FROM said_lines",
        row => KeyValuePair.Create(row.GetString(0), new Saying(row.GetInt64(1), MomentOf(row.GetInt64(2))))).ToDictionary();

    /// <summary>What a clock that was ahead has written down is long past.</summary>
    TimeSpan MomentOf(long time) => time > clock.Milliseconds ? TimeSpan.MinValue : clock.Elapsed - TimeSpan.FromMilliseconds(clock.Milliseconds - time);

    public bool IsNew(string line) => !Said.ContainsKey(line);

    /// <summary>It would be too soon to say it again, so better nothing is said.</summary>
    public bool IsInTheAir(string line) => Said.TryGetValue(line, out var saying) && clock.Elapsed < saying.Time + Echo;

    /// <summary>What somebody can say who needn't say anything.</summary>
    public string[] NotInTheAir(string[] lines) => Array.FindAll(lines, line => !IsInTheAir(line));

    /// <summary>One that nobody has said yet, or the one that was said longest ago.</summary>
    public T Next<T>(IReadOnlyList<T> choice, Func<T, string> lineOf)
    {
        var fresh = choice.Where(each => IsNew(lineOf(each))).ToArray();
        var next = fresh.Length > 0 ? Random.Shared.GetItems(fresh, 1)[0] : choice.MinBy(each => Said[lineOf(each)].Number)!;
        Remember(lineOf(next));
        return next;
    }

    void Remember(string line)
    {
        var number = Said.Values.Select(static saying => saying.Number).DefaultIfEmpty().Max() + 1;
        Said[line] = new(number, clock.Elapsed);
        var oldest = Said.Count > Remembered ? Said.MinBy(static saying => saying.Value.Number).Key : "";
        Said.Remove(oldest);
        var time = clock.Milliseconds;
        late.Book(() =>
        {
            database.Execute($"DELETE FROM said_lines WHERE line = {oldest}");
            database.Execute($"INSERT OR REPLACE INTO said_lines VALUES ({number}, {line}, {time})");
        });
    }

    /// <summary>For where there is always something to say: the fewer lines are left, the more often it is null, so that none comes again soon.</summary>
    public string? Seldom(string[] lines) => NotInTheAir(lines) is var left && Random.Shared.Next(Math.Max(1, lines.Length)) < left.Length ? Next(left) : null;

    public string Next(IReadOnlyList<string> lines) => Next(lines, static line => line);
}

namespace Vorna.LocalServer;

/// <summary>Remembers what the server's own players have said, wherever it was: what was said longest ago comes next, so that an evening passes before a line comes again.</summary>
[Service]
sealed class SaidLines(ServerClock clock)
{
    const int Remembered = 1000;

    /// <summary>Who has heard it keeps it in his ear for so long.</summary>
    static readonly TimeSpan Echo = TimeSpan.FromHours(1.5);

    readonly List<string> said = [];
    readonly Dictionary<string, TimeSpan> times = [];

    public bool IsNew(string line) => !said.Contains(line);

    /// <summary>It would be too soon to say it again, so better nothing is said.</summary>
    public bool IsInTheAir(string line) => times.TryGetValue(line, out var time) && clock.Elapsed < time + Echo;

    /// <summary>What somebody can say who needn't say anything.</summary>
    public string[] NotInTheAir(string[] lines) => Array.FindAll(lines, line => !IsInTheAir(line));

    /// <summary>One that nobody has said yet, or the one that was said longest ago.</summary>
    public T Next<T>(IReadOnlyList<T> choice, Func<T, string> lineOf)
    {
        var fresh = choice.Where(each => IsNew(lineOf(each))).ToArray();
        var next = fresh.Length > 0 ? Random.Shared.GetItems(fresh, 1)[0] : choice.MinBy(each => said.IndexOf(lineOf(each)))!;
        said.Remove(lineOf(next));
        said.Add(lineOf(next));
        times[lineOf(next)] = clock.Elapsed;
        if (said.Count > Remembered)
        {
            times.Remove(said[0]);
            said.RemoveAt(0);
        }
        return next;
    }

    /// <summary>For where there is always something to say: the fewer lines are left, the more often it is null, so that none comes again soon.</summary>
    public string? Seldom(string[] lines) => NotInTheAir(lines) is var left && Random.Shared.Next(Math.Max(1, lines.Length)) < left.Length ? Next(left) : null;

    public string Next(IReadOnlyList<string> lines) => Next(lines, static line => line);
}

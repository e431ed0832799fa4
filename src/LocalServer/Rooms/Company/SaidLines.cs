namespace Vorna.LocalServer;

/// <summary>Remembers what the server's own players have said, wherever it was: what was said longest ago comes next, so that an evening passes before a line comes again.</summary>
[Service]
sealed class SaidLines
{
    const int Remembered = 1000;

    readonly List<string> said = [];

    public bool IsNew(string line) => !said.Contains(line);

    /// <summary>One that nobody has said yet, or the one that was said longest ago.</summary>
    public T Next<T>(IReadOnlyList<T> choice, Func<T, string> lineOf)
    {
        var fresh = choice.Where(each => IsNew(lineOf(each))).ToArray();
        var next = fresh.Length > 0 ? Random.Shared.GetItems(fresh, 1)[0] : choice.MinBy(each => said.IndexOf(lineOf(each)))!;
        said.Remove(lineOf(next));
        said.Add(lineOf(next));
        if (said.Count > Remembered)
            said.RemoveAt(0);
        return next;
    }

    public string Next(IReadOnlyList<string> lines) => Next(lines, static line => line);
}

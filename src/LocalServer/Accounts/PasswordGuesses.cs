namespace Vorna.LocalServer;

/// <summary>
/// Whoever guesses passwords has to wait after ten wrong ones. They count for the network address from which they come, so that nobody can lock
/// another player out.
/// </summary>
[Service]
public sealed class PasswordGuesses(ServerClock clock)
{
    const int Most = 10;
    static readonly TimeSpan Window = TimeSpan.FromMinutes(10);

    readonly Dictionary<string, (int Count, DateTimeOffset Until)> wrong = [];

    public bool IsAllowed(string from) => wrong.GetValueOrDefault(from) is var (count, until) && (count < Most || until < clock.Now);

    /// <summary>Each guess counts as wrong until it turns out to be right.</summary>
    public void Add(string from)
    {
        foreach (var (address, (_, until)) in wrong)
            if (until < clock.Now)
                wrong.Remove(address);
        wrong[from] = (wrong.GetValueOrDefault(from).Count + 1, clock.Now + Window);
    }

    public void WasRight(string from)
    {
        if (wrong.TryGetValue(from, out var guesses))
            wrong[from] = guesses with { Count = guesses.Count - 1 };
    }
}

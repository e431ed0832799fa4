namespace Vorna.LocalServer;

/// <summary>
/// What strangers may only do so many times in a while. It counts for the network address from which they come, so that nobody can lock
/// other players out.
/// </summary>
public class TriesByPlace(ServerClock clock, int most, TimeSpan window)
{
    readonly Dictionary<string, (int Count, TimeSpan Until)> tries = [];

    public bool IsAllowed(string from) => tries.GetValueOrDefault(from) is var (count, until) && (count < most || until < clock.Elapsed);

    public void Add(string from)
    {
        foreach (var (address, (_, until)) in tries)
            if (until < clock.Elapsed)
                tries.Remove(address);
        var (count, end) = tries.GetValueOrDefault(from, (0, clock.Elapsed + window));
        tries[from] = (count + 1, end);
    }

    /// <summary>False, and not counted, when it was too often.</summary>
    public bool Take(string from)
    {
        if (!IsAllowed(from))
            return false;
        Add(from);
        return true;
    }

    public void TakeBack(string from)
    {
        if (tries.TryGetValue(from, out var known))
            tries[from] = known with { Count = known.Count - 1 };
    }
}

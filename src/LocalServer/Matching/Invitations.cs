using GameHall;

namespace Vorna.LocalServer;

/// <summary>Who may call whom to a table. Each invitation opens a window at the other one.</summary>
[Service]
public sealed class Invitations(Blocks blocks, Accounts accounts, ComputerPlayers computers, ServerClock clock)
{
    /// <summary>By then he may invite as many as at first.</summary>
    static readonly TimeSpan recovered = TimeSpan.FromSeconds(30);

    readonly Dictionary<int, Allowance> hosts = [];
    readonly Dictionary<(int Host, int Guest), Allowance> pairs = [];

    public ErrorCode RefusalOf(int host, int guest)
    {
        // Something is kept of each guest, and somebody could invite all numbers there are.
        if (computers.Find(guest) == null && accounts.Find(guest) == null)
            return ErrorCode.SetInfoFaildForbidden;
        if (!hosts.TryGetValue(host, out var all))
            hosts[host] = all = new Allowance(atOnce: 12, perSecond: 0.5);
        if (!pairs.TryGetValue((host, guest), out var toHim))
            pairs[(host, guest)] = toHim = new Allowance(atOnce: 2, perSecond: 0.1);
        return !blocks.Has(guest, host) && toHim.Take(clock.Elapsed) && all.Take(clock.Elapsed) ? ErrorCode.NoneErroe : ErrorCode.SetInfoFaildForbidden;
    }

    [Hears]
    void Forget(WentOffline gone) => clock.After(recovered, () =>
    {
        hosts.Remove(gone.Player);
        foreach (var pair in pairs.Keys.Where(pair => pair.Host == gone.Player).ToArray())
            pairs.Remove(pair);
    });
}

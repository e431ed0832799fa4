using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>The prizes of tables that wait for room on the disk.</summary>
[Service]
public sealed class WaitingPrizes(ServerOptions options, ILogger<WaitingPrizes> log) : WaitingList<WaitingPrize>(options, "waiting-prizes.json", log)
{
    public bool IsEmpty => All.Count == 0;

    public bool Has(long table, int player) => All.Any(prize => prize.Table == table && prize.Player == player);

    /// <summary>False when some still have to wait.</summary>
    public bool Pay(Predicate<WaitingPrize> pay)
    {
        Remove(pay);
        return IsEmpty;
    }
}

public sealed record WaitingPrize(long Table, int Player, long Prize, bool HasWon, bool Counts = true, int Told = 0);

using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>Rounds of games of chance that wait for room on the disk.</summary>
[Service]
public sealed class WaitingRounds(ServerOptions options, ILogger<WaitingRounds> log) : WaitingList<PlayedRound>(options, "waiting-rounds.json", log)
{
    /// <summary>When they are booked, so much more lies on the table for him.</summary>
    public long LaidBy(string game, int player) =>
        All.Where(round => round.Game == game).SelectMany(static round => round.Shares).Where(share => share.Player == player).Sum(static share => share.Laid);
}

using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer.Bingo;

/// <summary>What rounds of bingo have brought, while it waits for room on the disk.</summary>
[Service]
public sealed class WaitingGains(ServerOptions options, ILogger<WaitingGains> log) : WaitingList<BingoGain>(options, "waiting-bingo.json", log);

/// <summary>What a round brings somebody beside its coins.</summary>
/// <param name="Counts">Whether he has really played it.</param>
public sealed record BingoGain(long Room, int Player, long Diamonds, int Experience, bool HasWon, bool Counts);

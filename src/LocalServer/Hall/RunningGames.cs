using GameHall;

namespace Vorna.LocalServer;

/// <summary>The way back into a game that still runs.</summary>
[Service]
internal sealed class RunningGames
{
    public MatchInfo? Find(int playerId) => null;
}

namespace Vorna.LocalServer.Ludo;

/// <summary>How the stakes of a game are shared out. The client shows the same shares before the game.</summary>
public static class Prizes
{
    public const int RakePercent = 10;

    /// <summary>Shares of the pot by place at a table of four, before the house takes its part off the first.</summary>
    public static IReadOnlyList<int> PercentByPlace { get; } = [60, 30, 10, 0];

    /// <summary>The prizes from the first place on.</summary>
    public static IReadOnlyList<long> Of(long stake, int players)
    {
        var pot = stake * players;
        var rake = pot * RakePercent / 100.0;
        return players < GameRules.MaxPlayers
            ? [(long)(pot - rake)]
            : [.. PercentByPlace.Select((percent, place) => (long)(pot * percent / 100.0 - (place == 0 ? rake : 0)))];
    }
}

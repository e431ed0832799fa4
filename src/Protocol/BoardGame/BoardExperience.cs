namespace Vorna;

/// <summary>What the board announces to a player for what he does there. He gets at least that for the game.</summary>
public static class BoardExperience
{
    public const int Capture = 3;

    const int Arrival = 5;

    /// <summary>Games of four take longer.</summary>
    public static int ForArrival(int players, bool isTeam) => players == 4 || isTeam ? 2 * Arrival : Arrival;
}

using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>What brings points in a race. The client has the first two numbers.</summary>
public enum RaceDeed
{
    Capture = 1,
    Arrival = 2,
    Thing = 100,
}

/// <summary>A race that goes on while people play: what a table tells it, and shows of it.</summary>
/// <param name="PointsOf">Somebody's points; null for whoever takes no part.</param>
/// <param name="Score">He has earned something this moment.</param>
/// <param name="ThingsOf">So many things somebody has found.</param>
/// <param name="ThingFor">The picture of what lies on the board; null for whoever can't join any more.</param>
/// <param name="Things">So many lie there when a game begins.</param>
public sealed record TableRace(Func<int, GameRankData?> PointsOf, Action<int, RaceDeed> Score, Func<int, int> ThingsOf, Func<int, string?> ThingFor, int ThingId, int Things)
{
    /// <summary>Whether it counts when the first sends a piece of the second home. Is asked once for each.</summary>
    public Func<int, int, bool> CountsCapture { get; init; } = static (_, _) => true;
}

using ChessGame;

namespace Vorna.LocalServer.Ludo;

// Games of a few rounds only. Each stage of some rounds brings a further rule.
public sealed partial class Game
{
    public const int CapturesForFlight = 2;

    const int RoundsOfStage = 5;

    public int Round { get; private set; } = 1;

    /// <summary>With the one that is being played. None when the last has been.</summary>
    public int RoundsLeft => Math.Max(0, Rules.Rounds - Round + 1);

    /// <summary>The last round has ended, and some are equally far: it goes on round by round until one is ahead.</summary>
    public bool IsOvertime { get; private set; }

    /// <summary>Overtime is one more.</summary>
    public int Stage => IsOvertime ? Rules.Rounds / RoundsOfStage + 1 : (Math.Min(Round, Rules.Rounds) - 1) / RoundsOfStage + 1;

    /// <summary>Captures of this turn.</summary>
    public int Combo { get; private set; }

    /// <summary>Who still plays, the furthest first.</summary>
    public IEnumerable<GamePlayer> Race => Players.Where(player => player.IsPlaying).OrderByDescending(WayOf);

    static int WayOf(GamePlayer player) => player.Pieces.Sum(piece => piece.Steps);

    public bool HasBlockades => Rules.Blockades && !Has(GankRoundStrategyType.GankRoundStrategyNoBlock);

    bool Has(GankRoundStrategyType strategy) => Rules.Strategies.TryGetValue(strategy, out var stage) && Stage >= stage;

    /// <summary>True when it was the last round.</summary>
    bool EndRound()
    {
        if (Rules.Rounds == 0)
            return false;
        Round++;
        if (RoundsLeft > 0)
            return false;
        if (IsUndecided)
        {
            IsOvertime = true;
            return false;
        }
        if (Players.MaxBy(player => WayOf(player) + (player.Partner is { } partner ? WayOf(partner) : 0)) is { Partner: { } second } first)
            Reward([first, second]);
        else
            RankRace();
        End();
        return true;
    }

    /// <summary>Each place has a prize of its own.</summary>
    bool IsUndecided => Rules.Teams
        ? Players.Select(player => WayOf(player) + WayOf(player.Partner!)).Distinct().Count() == 1
        : Race.Select(WayOf).Distinct().Count() < Race.Count();

    void RankRace()
    {
        foreach (var player in Race.ToArray())
            player.Place = NextPlace;
    }

    bool WinsFlight()
    {
        Combo++;
        if (Combo < CapturesForFlight || !Has(GankRoundStrategyType.GankRoundStrategyEatToEnd))
            return false;
        Combo = 0;
        moves.Clear();
        moves.AddRange(Owner.Pieces.Where(piece => !piece.Cell.IsGoal).Select(piece => new Move(piece, 0, Cell.Goal(piece.Colour))));
        return true;
    }

    bool GoThroughPortal(Piece piece)
    {
        if (!Has(GankRoundStrategyType.GankRoundStrategyPortal) || piece.Cell != Cell.PortalOf(piece.Colour))
            return false;
        var exit = Cell.ExitOf(piece.Colour);
        if (piecesOnRing[exit.RingIndex] > 0)
            return false;
        Put(piece, exit);
        return true;
    }

    /// <summary>Where portals lead on at the moment, one for each colour.</summary>
    public IEnumerable<Cell> Portals => Has(GankRoundStrategyType.GankRoundStrategyPortal) ? Players.Select(player => Cell.PortalOf(player.Colour)) : [];
}

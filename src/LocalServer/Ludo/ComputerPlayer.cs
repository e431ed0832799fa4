namespace Vorna.LocalServer.Ludo;

/// <summary>
/// Chooses a move as a careful person would: each move is worth the steps it wins, and the steps that
/// opponents are likely to take back next time count against it.
/// </summary>
public static class ComputerPlayer
{
    const double GoalWorth = 25;
    const double LeavingWorth = 18;
    const double FirstCaptureWorth = 60;
    const double HelperWeight = .3;
    const double LeavingWorthInRace = 8;
    const double CautionInRace = .15;
    const double BlockadeWorth = 3;
    const double PropWorth = 7;
    const double LeavingChance = 15 / 36.0;

    /// <summary>The chance that one throw covers a distance: with one die, or with both one after the other.</summary>
    static readonly double[] ReachChance = [0, .31, .33, .36, .39, .42, .47, .17, .14, .11, .08, .06, .03];

    /// <summary>By how many steps somebody who doesn't care at all misjudges a move.</summary>
    const double Carelessness = 3000;

    public static Move Choose(Game game) => game.Moves.MaxBy(move => Worth(game, move))!;

    /// <summary>Who is less sharp misjudges moves: the careless ones even captures, the better ones only small differences.</summary>
    /// <param name="skill">From 0, careless, to 1, sharp.</param>
    public static Move Choose(Game game, double skill, Dice dice)
    {
        var error = Math.Pow(Carelessness, 1 - skill) - 1;
        return game.Moves.Count == 1 ? game.Moves[0] : game.Moves.MaxBy(move => Worth(game, move) + dice.Between(-error, error))!;
    }

    static double Worth(Game game, Move move)
    {
        var worth = (move.Target.StepsFromStart(move.Piece.Colour) - move.Piece.Steps) * Weight(game, move.Piece);
        if (move.Piece.Cell.IsYard)
            worth += IsRace(game) ? LeavingWorthInRace : LeavingWorth;
        if (move.Target.IsGoal)
            worth += GoalWorth;
        if (game.CapturedBy(move) is { } captured)
            worth += captured.Steps + game.Rules.CaptureBonus + (OpensColumn(game) ? FirstCaptureWorth : 0);
        if (game.Props.ContainsKey(move.Target))
            worth += PropWorth;
        if (IsBlockade(game, move.Piece, move, move.Target))
            worth += BlockadeWorth;
        var danger = Danger(game, move);
        return worth - (IsRace(game) ? danger * CautionInRace : danger);
    }

    /// <summary>One piece decides the game: the others only help it, and being first counts more than being safe.</summary>
    static bool IsRace(Game game) => game.Rules.PiecesToFinish < GameRules.PiecesPerPlayer;

    static double Weight(Game game, Piece piece) =>
        IsRace(game) && game.Owner.Pieces.Any(other => other.Steps > piece.Steps) ? HelperWeight : 1;

    static bool OpensColumn(Game game) => game.Rules.ColumnNeedsCapture && !game.Owner.HasCaptured;

    /// <summary>The steps that the player on turn may expect to lose after the move, before he moves again.</summary>
    static double Danger(Game game, Move move)
    {
        var captured = game.CapturedBy(move);
        return game.Owner.Pieces.Sum(piece =>
        {
            var cell = CellAfter(piece, move);
            if (!cell.IsRing || piece.IsProtected || IsBlockade(game, piece, move, cell))
                return 0;
            var escape = 1.0;
            foreach (var opponent in game.Players.Where(player => player.IsPlaying && player != game.Owner && player != game.Owner.Partner))
            {
                if (cell == Cell.Start(opponent.Colour))
                {
                    if (opponent.Pieces.Any(other => other.Cell.IsYard))
                        escape *= 1 - LeavingChance;
                }
                else if (!cell.IsSafe)
                {
                    escape *= opponent.Pieces.Where(other => other != captured)
                        .Aggregate(1.0, (chance, other) => chance * (1 - ChanceToReach(game, opponent, other, cell)));
                }
            }
            return (1 - escape) * (cell.StepsFromStart(piece.Colour) + LeavingWorth) * Weight(game, piece);
        });
    }

    static double ChanceToReach(Game game, GamePlayer opponent, Piece piece, Cell cell)
    {
        if (!piece.Cell.IsRing)
            return 0;
        var distance = Cell.Distance(piece.Cell, cell);
        var turnsOff = !game.Rules.ColumnNeedsCapture || opponent.HasCaptured;
        if (distance >= ReachChance.Length || turnsOff && distance > Cell.Distance(piece.Cell, new Cell(opponent.Colour, 0)))
            return 0;
        return ReachChance[distance];
    }

    static Cell CellAfter(Piece piece, Move move) => piece == move.Piece ? move.Target : piece.Cell;

    static bool IsBlockade(Game game, Piece piece, Move move, Cell cell) =>
        game.HasBlockades && cell.IsRing
        && (game.Owner.Pieces.Any(other => other != piece && CellAfter(other, move) == cell) || game.Owner.Partner?.Pieces.Any(other => other.Cell == cell) == true);
}

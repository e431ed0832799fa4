using ChessGame;

namespace Vorna.LocalServer.Ludo;

// The race that goes on in the hall, as far as it is run at the table.
public sealed partial class LudoTable
{
    bool hasThings;

    /// <summary>Null when this game counts for none.</summary>
    public TableRace? Race { get; init; }

    /// <summary>They lie where pieces can be captured, never side by side.</summary>
    void LayThings()
    {
        if (hasThings)
            return;
        hasThings = true;
        while (game.Extras.Count < Race?.Things)
            game.Extras.Add(dice.Pick([.. Cell.Ring.Where(cell => game.HasRoom(cell) && !game.Extras.Any(cell.IsBeside))]));
    }

    /// <summary>What lies on the board, and what he has found of it so far.</summary>
    public void TellThings(int playerId)
    {
        if (Race == null || SeatOf(playerId) is not { } seat || !seat.Allows(1, clock.Elapsed))
            return;
        LayThings();
        var message = new FlushActivityPropResponse { numAll = Race.ThingsOf(playerId) };
        message.gridProps.AddRange(game.Extras.Select(static cell => new GridProp { Area = cell.Area, gridPosition = cell.Grid }));
        seat.Send?.Invoke(message);
    }

    public void TellRacePoints(int playerId)
    {
        if (SeatOf(playerId) is { } seat && seat.Allows(1, clock.Elapsed))
            TellRacePoints(seat);
    }

    void TellRacePoints(Seat seat) => seat.Send?.Invoke(new FlushGameRankInfoResponse { gameRankData = Race?.PointsOf(seat.Id) });

    void Score(Seat seat, RaceDeed deed)
    {
        if (Race == null || !seat.IsStillHis)
            return;
        Race.Score(seat.Id, deed);
        SetRight(seat);
    }

    /// <summary>His client counts along. It is told the points when it has shown where the last ones came from: before, it would count them twice.</summary>
    void SetRight(Seat seat)
    {
        var deeds = ++seat.RaceDeeds;
        clock.At(AllShown + Pace.RacePoints, () =>
        {
            if (deeds == seat.RaceDeeds)
                TellRacePoints(seat);
        });
    }

    void ScoreMove(Seat seat, MoveOutcome outcome)
    {
        if (Race != null && seat.IsStillHis && outcome.Captured is { } captured)
        {
            if (Race.CountsCapture(seat.Id, seats.First(other => other.Player.Pieces.Contains(captured)).Id))
                Score(seat, RaceDeed.Capture);
            else
                SetRight(seat);
        }
        if (outcome.ReachedGoal)
            Score(seat, RaceDeed.Arrival);
        // A rocket or a portal can have brought it on from there.
        var piece = outcome.Move.Piece;
        foreach (var cell in (Cell[])[outcome.Move.Target, piece.Cell])
            if (game.Extras.Remove(cell))
                Score(seats.First(other => other.Player.Pieces.Contains(piece)), RaceDeed.Thing);
    }
}

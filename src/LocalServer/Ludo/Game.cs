using ChessGame;

namespace Vorna.LocalServer.Ludo;

public enum GamePhase
{
    /// <summary>The player on turn has to throw.</summary>
    Throw,
    /// <summary>The player on turn has to choose one of <see cref="Game.Moves"/>.</summary>
    Choose,
    /// <summary>The throw allows no move; <see cref="Game.EndThrow"/> goes on.</summary>
    NoMove,
    /// <summary>The third double in a row: no move; <see cref="Game.EndThrow"/> goes on.</summary>
    ThirdDouble,
    Over,
}

/// <summary>What a double asks of a player who holds a blockade.</summary>
public enum BlockadeDuty { None, Open, CannotOpen }

public sealed class Piece(int id, ChessMapArea colour, int index)
{
    /// <summary>From 1 up, since the messages use 0 for "no piece".</summary>
    public int Id { get; } = id;
    public ChessMapArea Colour { get; } = colour;
    public Cell Yard { get; } = Cell.Yard(colour, index);
    public Cell Cell { get; internal set; } = Cell.Yard(colour, index);
    public int Steps => Cell.StepsFromStart(Colour);

    /// <summary>Grows with every move of the game, so that it tells who came to a cell last.</summary>
    internal int Arrival { get; set; }

    /// <summary>Own turns that an invisible piece still has.</summary>
    public int CloakedTurns { get; internal set; }
    public bool HasShield { get; internal set; }
    public bool IsProtected => CloakedTurns > 0 || HasShield;
}

public sealed class GamePlayer(ChessMapArea colour)
{
    public ChessMapArea Colour { get; } = colour;
    public IReadOnlyList<Piece> Pieces { get; } =
        [.. Enumerable.Range(0, GameRules.PiecesPerPlayer).Select(index => new Piece((int)colour * GameRules.PiecesPerPlayer + index + 1, colour, index))];
    public bool HasCaptured { get; internal set; }
    public bool HasLeft { get; internal set; }

    /// <summary>Throws to come that are sure to be doubles.</summary>
    public int GoldenDice { get; internal set; }

    /// <summary>The finishing place from 1, or 0.</summary>
    public int Place { get; internal set; }

    public bool IsHome => Pieces.All(piece => piece.Cell.IsGoal);

    /// <summary>The other one of his team, at a table with teams.</summary>
    public GamePlayer? Partner { get; internal set; }

    /// <summary>Who leaves a team is played on for, so that his partner is not left alone.</summary>
    public bool IsPlaying => Place == 0 && (!HasLeft || Partner != null);
}

/// <summary>A move on offer. Leaving the yard counts as 5 steps, whatever dice pay for it; a flight to the goal counts none.</summary>
public sealed record Move(Piece Piece, int Steps, Cell Target)
{
    public bool IsFlight => Steps == 0;
}

/// <summary>What a move did.</summary>
public sealed record MoveOutcome(Move Move, Cell From, Piece? Captured)
{
    public bool ReachedGoal => Move.Target.IsGoal;

    /// <summary>Steps won by the move, and whether any piece can walk them.</summary>
    public int Bonus { get; init; }
    public bool BonusCanBeUsed { get; init; }
    public bool HasFinished { get; init; }

    /// <summary>What lay on the target, if anything.</summary>
    public Prop? Taken { get; init; }
    public bool UsedPortal { get; init; }

    /// <summary>Captures in a row have won a flight to the goal.</summary>
    public bool WonFlight { get; init; }
}

/// <summary>
/// The rules of one game. It knows no time, no messages and no people: whoever holds it calls
/// <see cref="Throw"/>, <see cref="Play"/> and <see cref="EndThrow"/> as <see cref="Phase"/> asks.
/// </summary>
public sealed partial class Game
{
    const int LeavingNumber = 5;
    const int DoublesLimit = 3;

    static readonly ChessMapArea[][] ColoursByPlayers =
    [
        [ChessMapArea.Red, ChessMapArea.Yellow],
        [ChessMapArea.Red, ChessMapArea.Green, ChessMapArea.Yellow],
        [ChessMapArea.Red, ChessMapArea.Green, ChessMapArea.Yellow, ChessMapArea.Blue],
    ];

    readonly Dice dice;
    readonly int[] piecesOnRing = new int[Cell.RingLength];
    readonly List<GamePlayer> leavers = [];
    readonly List<Move> moves = [];
    readonly int[] thrown = new int[2];
    readonly bool[] used = new bool[2];
    int turn;
    int doubles;
    bool isCounted;
    int arrivals;
    Piece? movedLast;

    /// <param name="first">Who begins; where rounds are counted, always the first.</param>
    public Game(GameRules rules, int players, Dice dice, int first = 0)
    {
        Rules = rules;
        turn = rules.Rounds > 0 ? 0 : first;
        this.dice = dice;
        Players = [.. ColoursByPlayers[players - 2].Select(colour => new GamePlayer(colour))];
        FormTeams();
        foreach (var player in Players)
        {
            foreach (var piece in player.Pieces.Take(rules.PiecesOutAtStart))
                Put(piece, Cell.Start(player.Colour));
        }
        LayProps();
    }

    public GameRules Rules { get; }
    public IReadOnlyList<GamePlayer> Players { get; }
    public GamePhase Phase { get; private set; }
    public GamePlayer Current => Players[turn];
    public IReadOnlyList<Move> Moves => moves;

    /// <summary>The two numbers of the last throw; empty before the throw.</summary>
    public IReadOnlyList<int> Thrown => Phase is GamePhase.Throw ? [] : thrown;

    /// <summary>Whether a die of the last throw has been spent.</summary>
    public bool IsUsed(int die) => used[die];

    /// <summary>Steps won by the last move and still to be walked, or 0.</summary>
    public int Bonus { get; private set; }
    public BlockadeDuty Blockade { get; private set; }

    /// <summary>A throw can be taken back until the first move with it.</summary>
    public bool CanTakeBack { get; private set; }

    /// <summary>First to last: who finished, who was still playing, and who left, the first to leave at the end.</summary>
    public IEnumerable<GamePlayer> Ranking => Rules.Teams ? TeamRanking :
        Players.Where(player => player.Place > 0).OrderBy(player => player.Place)
            .Concat(Players.Where(player => player.IsPlaying))
            .Concat(Enumerable.Reverse(leavers).Where(player => player.Place == 0));

    /// <summary>What was thrown last was thrown with golden dice.</summary>
    public bool IsGolden { get; private set; }

    public void Throw()
    {
        var first = dice.Roll();
        var isGolden = SpendGoldenDice();
        Throw(first, isGolden ? first : dice.Roll(), isGolden);
    }

    /// <summary>A throw with given numbers.</summary>
    /// <param name="isGolden">A double that was a present is not counted: as the third it would end the turn.</param>
    public void Throw(int first, int second, bool isGolden = false)
    {
        Expect(GamePhase.Throw);
        (thrown[0], thrown[1], IsGolden) = (first, second, isGolden);
        Array.Clear(used);
        CanTakeBack = true;
        isCounted = IsDouble && !isGolden;
        if (isCounted)
            doubles++;
        if (doubles >= DoublesLimit)
        {
            Phase = GamePhase.ThirdDouble;
            return;
        }
        OfferMoves();
        LimitToBlockades();
        Phase = moves.Count > 0 ? GamePhase.Choose : GamePhase.NoMove;
    }

    public void TakeBackThrow()
    {
        if (!CanTakeBack)
            throw new InvalidOperationException("The throw has been played.");
        if (isCounted)
            doubles--;
        StartThrow();
    }

    public MoveOutcome Play(Move move)
    {
        Expect(GamePhase.Choose);
        if (!moves.Contains(move))
            throw new ArgumentException("This move is not on offer.", nameof(move));

        var player = Owner;
        var from = move.Piece.Cell;
        Spend(move);
        CanTakeBack = false;
        Blockade = BlockadeDuty.None;
        var captured = CapturedBy(move);
        if (captured != null)
        {
            Put(captured, captured.Yard);
            player.HasCaptured = true;
        }
        else if (VictimOf(move) is { } unharmed)
        {
            SpendProtection(unharmed);
        }
        Put(move.Piece, move.Target);
        movedLast = move.Piece;

        var outcome = new MoveOutcome(move, from, captured) { Taken = TakeProp(move.Piece), UsedPortal = GoThroughPortal(move.Piece) };
        if (move.Target.IsGoal && player.Pieces.Count(piece => piece.Cell.IsGoal) >= Rules.PiecesToFinish)
        {
            Finish(player);
            outcome = outcome with { HasFinished = true };
            if (!Rules.Teams || Phase is GamePhase.Over)
                return outcome;
        }

        if (captured != null && WinsFlight())
            return outcome with { WonFlight = true };

        Bonus = captured != null ? Rules.CaptureBonus : move.Target.IsGoal ? Rules.GoalBonus : 0;
        outcome = outcome with { Bonus = Bonus };
        if (Bonus > 0)
        {
            OfferMoves();
            if (moves.Count > 0)
                return outcome with { BonusCanBeUsed = true };
            Bonus = 0;
        }
        OfferMoves();
        if (moves.Count == 0)
            PassDice();
        return outcome;
    }

    /// <summary>Ends a throw that allows no move. Gives the piece that a third double sends home, if any.</summary>
    public Piece? EndThrow()
    {
        if (Phase is not GamePhase.ThirdDouble)
        {
            Expect(GamePhase.NoMove);
            PassDice();
            return null;
        }
        var lost = Rules.ThirdDoubleCostsPiece && movedLast is { Cell.IsRing: true } ? movedLast : null;
        if (lost != null)
            Put(lost, lost.Yard);
        NextTurn();
        return lost;
    }

    public void Leave(GamePlayer player)
    {
        if (player.HasLeft)
            return;
        var wasPlaying = player.IsPlaying;
        player.HasLeft = true;
        leavers.Add(player);
        if (Rules.Teams || !wasPlaying || Phase is GamePhase.Over)
            return;
        foreach (var piece in player.Pieces.Where(piece => !piece.Cell.IsGoal))
            Put(piece, piece.Yard);
        if (EndsHere())
            return;
        if (player == Current)
            NextTurn();
    }

    /// <summary>Sets a piece down. Every move ends here, and a position can be set up this way before a throw.</summary>
    public void Put(Piece piece, Cell cell)
    {
        if (piece.Cell.IsRing)
            piecesOnRing[piece.Cell.RingIndex]--;
        piece.Cell = cell;
        piece.Arrival = ++arrivals;
        if (cell.IsRing)
            piecesOnRing[cell.RingIndex]++;
        if (cell.IsYard || cell.IsGoal)
            (piece.CloakedTurns, piece.HasShield) = (0, false);
    }

    bool IsDouble => thrown[0] == thrown[1];

    void Expect(GamePhase phase)
    {
        if (Phase != phase)
            throw new InvalidOperationException($"The game is at {Phase}, not at {phase}.");
    }

    void StartThrow()
    {
        moves.Clear();
        Bonus = 0;
        CanTakeBack = false;
        Blockade = BlockadeDuty.None;
        Phase = GamePhase.Throw;
    }

    void PassDice()
    {
        if (IsDouble)
            StartThrow();
        else
            NextTurn();
    }

    void NextTurn()
    {
        do
        {
            turn = (turn + 1) % Players.Count;
            if (turn == 0 && EndRound())
                return;
        }
        while (!Current.IsPlaying);
        Combo = 0;
        doubles = 0;
        movedLast = null;
        AgeCloaks();
        StartThrow();
    }

    void Finish(GamePlayer player)
    {
        foreach (var piece in player.Pieces)
            Put(piece, Cell.Goal(player.Colour));
        if (!Rules.Teams)
            player.Place = NextPlace;
        if (!EndsHere() && !Rules.Teams)
            NextTurn();
    }

    int NextPlace => Players.Count(player => player.Place > 0) + 1;

    bool EndsHere()
    {
        if (Rules.Teams)
            return EndsForTeams();
        if (Players.Count(player => player.IsPlaying) > 1)
            return false;
        if (Players.FirstOrDefault(player => player.IsPlaying) is { } last)
            last.Place = NextPlace;
        End();
        return true;
    }

    void End()
    {
        StartThrow();
        Phase = GamePhase.Over;
    }

    void OfferMoves()
    {
        moves.Clear();
        foreach (var piece in Owner.Pieces)
        {
            if (Bonus > 0)
                OfferWalk(piece, Bonus);
            else if (piece.Cell.IsYard)
                OfferLeaving(piece);
            else
                OfferDice(piece);
        }
    }

    void OfferDice(Piece piece)
    {
        if (!used[0])
            OfferWalk(piece, thrown[0]);
        if (!used[1] && (used[0] || !IsDouble))
            OfferWalk(piece, thrown[1]);
        if (!used[0] && !used[1] && Has(GankRoundStrategyType.GankRoundStrategyAddSumNum))
            OfferWalk(piece, thrown[0] + thrown[1]);
    }

    void OfferLeaving(Piece piece)
    {
        var start = Cell.Start(piece.Colour);
        var move = new Move(piece, LeavingNumber, start);
        if ((!IsBlocked(start) || CapturedBy(move) != null) && (UnusedDie(LeavingNumber) >= 0 || SumLeaves))
            moves.Add(move);
    }

    bool SumLeaves => !used[0] && !used[1] && thrown[0] + thrown[1] == LeavingNumber;

    int UnusedDie(int number) => !used[0] && thrown[0] == number ? 0 : !used[1] && thrown[1] == number ? 1 : -1;

    void OfferWalk(Piece piece, int steps)
    {
        if (piece.Cell.IsYard || piece.Cell.IsGoal)
            return;
        var columnOpen = !Rules.ColumnNeedsCapture || Owner.HasCaptured;
        var cell = piece.Cell;
        for (var step = 0; step < steps; step++)
        {
            if (cell.IsGoal)
                return;
            cell = cell.Next(piece.Colour, columnOpen);
            if (IsBlocked(cell))
                return;
        }
        moves.Add(new Move(piece, steps, cell));
    }

    /// <summary>After a double a player has to open a blockade of his own, if he can.</summary>
    void LimitToBlockades()
    {
        Blockade = BlockadeDuty.None;
        if (!IsDouble || !HasBlockades || !Owner.Pieces.Any(IsInBlockade))
            return;
        if (moves.Any(move => IsInBlockade(move.Piece)))
        {
            Blockade = BlockadeDuty.Open;
            moves.RemoveAll(move => !IsInBlockade(move.Piece));
        }
        else if (moves.Count > 0)
        {
            Blockade = BlockadeDuty.CannotOpen;
        }
    }

    bool IsInBlockade(Piece piece) =>
        piece.Cell.IsRing && Owner.Pieces.Any(other => other != piece && other.Cell == piece.Cell);

    void Spend(Move move)
    {
        if (move.IsFlight)
            return;
        if (Bonus > 0)
            Bonus = 0;
        else if (UnusedDie(move.Steps) is var die and >= 0)
            used[die] = true;
        else
            used[0] = used[1] = true;
    }

    /// <summary>
    /// A piece that stands alone on an unsafe cell of the ring is captured. Whoever leaves the yard also takes
    /// his start cell from others, from the one that came last if there are two.
    /// </summary>
    public Piece? CapturedBy(Move move) => VictimOf(move) is { IsProtected: false } victim ? victim : null;

    Piece? VictimOf(Move move)
    {
        if (!move.Target.IsRing || piecesOnRing[move.Target.RingIndex] == 0)
            return null;
        if (!move.Piece.Cell.IsYard && (move.Target.IsSafe || piecesOnRing[move.Target.RingIndex] > 1))
            return null;
        return Players.Where(player => player != Owner && player != Owner.Partner)
            .SelectMany(player => player.Pieces)
            .Where(piece => piece.Cell == move.Target)
            .OrderBy(piece => piece.IsProtected)
            .ThenByDescending(piece => piece.Arrival)
            .FirstOrDefault();
    }
}

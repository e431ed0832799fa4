using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>
/// A place on the board: the side it lies on and its number there. 0 to 16 are the side's part of the ring,
/// −1 to −7 the column that leads to the middle, −8 is the goal, and everything above 100 a place in the yard.
/// </summary>
public readonly record struct Cell(ChessMapArea Area, int Grid)
{
    public const int RingLength = 4 * SideLength;
    const int SideLength = 17;
    const int StartGrid = 5;
    const int GoalGrid = -8;
    const int YardGrid = 101;

    public static IEnumerable<Cell> Ring => Enumerable.Range(0, RingLength).Select(index => new Cell((ChessMapArea)(index / SideLength), index % SideLength));

    public bool IsYard => Grid >= YardGrid;
    public bool IsGoal => Grid == GoalGrid;
    public bool IsRing => Grid is >= 0 and < SideLength;
    public bool IsSafe => Grid is 0 or StartGrid or 12;

    /// <summary>The cell's number on the ring, counted in the direction of play.</summary>
    public int RingIndex => (int)Area * SideLength + Grid;

    public bool IsBeside(Cell other) => Distance(this, other) is 1 or RingLength - 1;

    public static Cell Yard(ChessMapArea colour, int piece) => new(colour, YardGrid + piece);
    public static Cell Start(ChessMapArea colour) => new(colour, StartGrid);
    public static Cell Goal(ChessMapArea colour) => new(colour, GoalGrid);

    /// <summary>A piece that lands exactly here is carried to <see cref="ExitOf"/>.</summary>
    public static Cell PortalOf(ChessMapArea colour) => new(Turned(colour, 1), 10);
    public static Cell ExitOf(ChessMapArea colour) => new(Turned(colour, 2), 7);

    static ChessMapArea Turned(ChessMapArea area, int sides) => (ChessMapArea)(((int)area + sides) % 4);

    /// <summary>The next cell for a piece of the colour, which turns off the ring only where its column is open.</summary>
    public Cell Next(ChessMapArea colour, bool columnOpen) => Grid switch
    {
        < 0 => this with { Grid = Grid - 1 },
        0 when columnOpen && Area == colour => this with { Grid = -1 },
        SideLength - 1 => new(Turned(Area, 1), 0),
        _ => this with { Grid = Grid + 1 },
    };

    /// <summary>
    /// How far a piece of the colour has come from its start cell: 63 at the gate of its column, 71 in the goal.
    /// Whoever had to pass the gate is behind the start again.
    /// </summary>
    public int StepsFromStart(ChessMapArea colour)
    {
        var gate = new Cell(colour, 0);
        return IsYard ? 0 : Distance(Start(colour), gate) - (IsRing ? Distance(this, gate) : Grid);
    }

    /// <summary>Steps along the ring from one cell to another.</summary>
    public static int Distance(Cell from, Cell to) => (to.RingIndex - from.RingIndex + RingLength) % RingLength;
}

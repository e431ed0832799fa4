using BingoGame;

namespace Vorna.LocalServer.Bingo;

/// <summary>A card of five columns, each with five numbers of its own fifteen. The cell in the middle is marked from the start.</summary>
public sealed class BingoCard
{
    public const int Side = 5;
    const int NumbersOfColumn = BingoRules.Balls / Side;

    /// <summary>Rows, columns, both diagonals, and the corners with the middle; by the places of their cells.</summary>
    public static int[][] Lines => Xclient.BingoGameCard.BingoOrder;

    readonly GameMap map;

    public BingoCard(int index, Random chance)
    {
        map = new GameMap { Index = index };
        foreach (var x in Enumerable.Range(0, Side))
        {
            var numbers = Enumerable.Range(x * NumbersOfColumn + 1, NumbersOfColumn).ToArray();
            chance.Shuffle(numbers);
            map.Grids.AddRange(Enumerable.Range(0, Side).Select(y => new Grid { Index = index, X = x, Y = y, Num = numbers[y], Click = x == Side / 2 && y == Side / 2 }));
        }
    }

    /// <summary>As its player is told of it.</summary>
    public GameMap Map => map;

    public IReadOnlyList<Grid> Cells => map.Grids;

    /// <summary>The bingo that it has won, from 1 on; 0 for none.</summary>
    public int Place
    {
        get => map.Bingo;
        set => map.Bingo = value;
    }

    /// <summary>Until then, in milliseconds, it may not call bingo.</summary>
    public long Penalty
    {
        get => map.punishTime;
        set => map.punishTime = value;
    }

    public bool HasLine => Array.Exists(Lines, line => Array.TrueForAll(line, place => map.Grids[place].Click));

    public Grid? Find(Place place) =>
        place is { X: >= 0 and < Side, Y: >= 0 and < Side } ? map.Grids[place.X * Side + place.Y] : null;

    /// <summary>Some of its free cells.</summary>
    public Grid[] Pick(int count, Random chance, Func<Grid, bool>? fits = null)
    {
        var free = map.Grids.Where(cell => !cell.Click && fits?.Invoke(cell) != false).ToArray();
        chance.Shuffle(free);
        return free[..Math.Min(count, free.Length)];
    }
}

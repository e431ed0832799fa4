using Xclient;

namespace Vorna.LocalServer;

/// <summary>Balls and cards by chance.</summary>
static class BingoNumbers
{
    public const int Balls = BingoGameCard.NumbersOfColumn * BingoGameCard.Side;

    public static int[] Draw(Random chance)
    {
        var balls = Enumerable.Range(1, Balls).ToArray();
        chance.Shuffle(balls);
        return balls;
    }

    /// <summary>Fills the empty cells of a card; all of them when there are none yet.</summary>
    public static int[] Fill(Random chance, IReadOnlyList<int>? chosen = null)
    {
        var numbers = chosen?.ToArray() ?? new int[BingoGameCard.Size];
        for (var column = 0; column < BingoGameCard.Side; column++)
        {
            var free = Enumerable.Range(column * BingoGameCard.NumbersOfColumn + 1, BingoGameCard.NumbersOfColumn).Except(numbers).ToArray();
            chance.Shuffle(free);
            var next = 0;
            foreach (ref var cell in numbers.AsSpan(column * BingoGameCard.Side, BingoGameCard.Side))
                if (cell == 0)
                    cell = free[next++];
        }
        return numbers;
    }

    public static IEnumerable<BingoGameCardCell> Cells(IEnumerable<int> balls) => balls.Select(static ball => new BingoGameCardCell { Number = ball });
}

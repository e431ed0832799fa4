namespace Xclient;

public partial class BingoGameCard
{
    public const int Side = 5, Size = Side * Side;

    /// <summary>Each column has numbers of its own.</summary>
    public const int NumbersOfColumn = 15;

    /// <summary>Columns, rows, both diagonals, and the corners with the middle. Cells are counted down the columns.</summary>
    public static readonly int[][] BingoOrder =
    [
        .. Enumerable.Range(0, Side).Select(static x => Enumerable.Range(0, Side).Select(y => x * Side + y).ToArray()),
        .. Enumerable.Range(0, Side).Select(static y => Enumerable.Range(0, Side).Select(x => x * Side + y).ToArray()),
        [0, 6, 12, 18, 24], [4, 8, 12, 16, 20], [0, 4, 12, 20, 24],
    ];

    /// <summary>By its cells; 0 for an empty one.</summary>
    public static BingoGameCard Of(int sn, IEnumerable<int> numbers)
    {
        var card = new BingoGameCard { Sn = sn };
        card.SetNumbers(numbers);
        return card;
    }

    public IEnumerable<BingoGameCardCell> AllCells => Columns.SelectMany(static column => column.Cells);

    /// <summary>As many as a card has; 0 where a cell is empty or missing.</summary>
    public int[] Numbers => [.. Enumerable.Range(0, Size).Select(GetNumber)];

    /// <summary>The number in a cell, counted down the columns; 0 when the card has no such cell.</summary>
    public int GetNumber(int index) => GetCell(index)?.Number ?? 0;

    public BingoGameCardCell? GetCell(int index) => index < 0 ? null : Columns.ElementAtOrDefault(index / Side)?.Cells.ElementAtOrDefault(index % Side);

    public void SetNumbers(IEnumerable<int> numbers)
    {
        Columns.Clear();
        foreach (var column in numbers.Chunk(Side))
        {
            var filled = new BingoGameCardColumn();
            filled.Cells.AddRange(column.Select(static number => new BingoGameCardCell { Number = number }));
            Columns.Add(filled);
        }
        IsFilled = Numbers.All(static number => number != 0);
    }

    /// <summary>Whether each number belongs into its column, and none stands there twice. Cells may be empty.</summary>
    public static bool IsAllowed(IReadOnlyList<int> numbers) =>
        numbers.Count == Size && numbers.Index().All(static cell => cell.Item == 0 || cell.Item > 0 && (cell.Item - 1) / NumbersOfColumn == cell.Index / Side)
        && numbers.Where(static number => number != 0) is var chosen && chosen.Distinct().Count() == chosen.Count();
}

public partial class BingoLotteryUser
{
    public BingoGameCard? GetCard(int sn) => Cards.Find(card => card.Sn == sn);

    /// <summary>They stay in their order, by which marks are kept.</summary>
    public void UpdateCard(BingoGameCard newCard)
    {
        Cards.RemoveAll(card => card.Sn == newCard.Sn);
        Cards.Add(newCard);
        Cards.Sort(static (one, other) => one.Sn.CompareTo(other.Sn));
    }
}

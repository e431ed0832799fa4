using Xclient;

namespace SlotMachine;

/// <summary>Alike signs on a line, counted from the left.</summary>
/// <param name="Symbol">What pays; <see cref="SlotSymbol.SymWild"/> when there are only wild signs.</param>
public readonly record struct SlotRun(int Length, SlotSymbol Symbol);

/// <summary>The twenty lines over the five reels. Client and server look at them in the same way.</summary>
public static class SlotLines
{
    public const int Count = 20, Reels = 5, Rows = 3;

    const int Row1 = 1, Row2 = 2, BitsOfReel = 3;

    /// <summary>Three bits for each reel, the first one lowest; the bit says the row.</summary>
    static readonly int[] masks =
    [
        9362, 4681, 18724, 5393, 17492, 18569, 4772, 10378, 8866, 17553, 5268, 17482, 5410, 17490, 5394, 10377, 8868, 18570, 4770, 17481,
    ];

    static readonly int[][] rows = [.. masks.Select(static mask => Enumerable.Range(0, Reels).Select(reel => (mask >> reel * BitsOfReel) switch
    {
        var bits when (bits & Row1) != 0 => 0,
        var bits when (bits & Row2) != 0 => 1,
        _ => 2,
    }).ToArray())];

    public static int GetRowIdx(int lineIdx, int colIdx) => rows[Math.Clamp(lineIdx, 0, Count - 1)][colIdx];

    /// <summary>A wild sign stands for any other; a balloon or a frozen sign ends the run.</summary>
    /// <param name="signs">Reel after reel, each from the top.</param>
    public static SlotRun RunOf(int line, ReadOnlySpan<SlotSymbol> signs)
    {
        var pays = SlotSymbol.SymWild;
        for (var reel = 0; reel < Reels; reel++)
        {
            var sign = signs[reel * Rows + rows[line][reel]];
            if (sign is SlotSymbol.SymScatter or SlotSymbol.SymScatter2 || sign != SlotSymbol.SymWild && pays != SlotSymbol.SymWild && sign != pays)
                return new(reel, pays);
            if (sign != SlotSymbol.SymWild)
                pays = sign;
        }
        return new(Reels, pays);
    }
}

/*
 * Works out where the touch areas of pieces on the board should shift so that neighbours overlap
 * less. PieceCircle refills one shared table: pieces near each other in cell order form runs and
 * are shifted by their place in the run, while two on one cell are pushed apart.
 * ExecutePieceStrategy only looks up the strongest shift, so it answers for the latest layout and
 * has to be called after it.
 */
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Moves the touch areas of pieces that can be chosen away from each other: cells are narrower than a finger, and pieces share them.
/// </summary>
public static class PieceTool
{
    const float Straight = 35, Slant = 25;
    /// <summary>
    /// A slanting shift outranks a plain one, whichever was added first.
    /// </summary>
    const int Corner = 2, Side = 1;

    static readonly Vector2 left = new(-Straight, 0), right = new(Straight, 0), top = new(0, Straight), bottom = new(0, -Straight);
    static readonly Vector2 leftTop = new(-Slant, Slant), leftBottom = new(-Slant, -Slant), rightTop = new(Slant, Slant), rightBottom = new(Slant, -Slant);

    static readonly AppStatic<Dictionary<int, List<Shift>>> pieceStrategys = new(() => []);

    /// <summary>A way that an area could go; the highest priority wins, and among equals the first.</summary>
    readonly record struct Shift(int Priority, Vector2 Offset);

    enum Place
    {
        First,
        Middle,
        Last,
    }

    /// <summary>Lays out the areas of these pieces, and forgets all others.</summary>
    public static void PieceCircle(IEnumerable<Piece> pieces)
    {
        var shifts = pieceStrategys.Value;
        shifts.Clear();
        var listed = pieces.Where(piece => piece.currentMapIndex < LDConfig.LD_MAP_POS.Length).OrderBy(piece => piece.currentMapIndex).ToList();
        // The steps below index the table without a check, so the lists must exist first; one that
        // stays empty means no shift.
        foreach (var piece in listed)
            shifts.TryAdd(piece.ChessId, []);
        foreach (var run in Runs(listed))
        {
            for (var i = 0; i < run.Count; i++)
                AddNear(run, i, Sharing(listed, run[i]).Count > 0);
        }
        foreach (var piece in listed)
        {
            // Matches exactly one other piece. With three or more on a cell none of them is
            // shifted, since AddNear skips shared cells too.
            if (Sharing(listed, piece) is [var other])
                shifts[piece.ChessId].Add(new Shift(Side, AwayFrom(piece.SubLocalPos, other.SubLocalPos, piece.ChessId < other.ChessId)));
        }
    }

    public static Vector2 ExecutePieceStrategy(Piece piece) =>
        pieceStrategys.Value.TryGetValue(piece.ChessId, out var shifts) && shifts.Count > 0 ? shifts.MaxBy(shift => shift.Priority).Offset : Vector2.Zero;

    static List<Piece> Sharing(List<Piece> pieces, Piece piece) => pieces.FindAll(other => other != piece && other.currentMapIndex == piece.currentMapIndex);

    /// <summary>Pieces on neighbouring cells, two or more in a row.</summary>
    static List<List<Piece>> Runs(List<Piece> sorted)
    {
        var runs = new List<List<Piece>>();
        for (var i = 1; i < sorted.Count; i++)
        {
            if (!LDConfig.TwoPieceNear(sorted[i - 1].currentMapIndex, sorted[i].currentMapIndex))
                continue;
            // A near pair extends the run that ends in its first piece, or else opens a new one.
            // If 4-5 and 5-6 are near but 6-20 is not, then 4, 5, 6, 20 give one run of three, and
            // 20 is in none.
            if (runs.Count == 0 || runs[^1][^1] != sorted[i - 1])
                runs.Add([sorted[i - 1]]);
            runs[^1].Add(sorted[i]);
        }
        return runs;
    }

    /// <summary>
    /// In a run on 7, 8, 9 the piece on 8 is Middle: it gets top from Outwards, then rightTop from
    /// AtCorner, which wins with (25, 25).
    /// </summary>
    static void AddNear(List<Piece> run, int index, bool isShared)
    {
        var piece = run[index];
        if (isShared || piece.currentMapIndex is 0 or 24 or 48 or 72)
            return;
        var shifts = pieceStrategys.Value[piece.ChessId];
        var place = index == 0 ? Place.First : index == run.Count - 1 ? Place.Last : Place.Middle;
        var offset = place == Place.Middle
            ? Outwards(piece.currentMapIndex)
            : AwayFrom(piece.Node.AnchoredPosition, run[place == Place.First ? index + 1 : index - 1].Node.AnchoredPosition, true);
        shifts.Add(new Shift(Side, offset));
        if (AtCorner(piece.currentMapIndex, place) is { } slanting)
            shifts.Add(new Shift(Corner, slanting));
    }

    static Vector2 AwayFrom(Vector2 own, Vector2 other, bool first)
    {
        // Fractions are cut off, so 10.2 and 10.8 count as level, and X decides before Y. Only if
        // both agree does first choose, which sends two pieces on one cell opposite ways.
        if ((int)own.X != (int)other.X)
            return own.X < other.X ? left : right;
        if ((int)own.Y != (int)other.Y)
            return own.Y < other.Y ? bottom : top;
        return first ? top : bottom;
    }

    /// <summary>Towards the side of the arm on which the cell lies.</summary>
    static Vector2 Outwards(int cell) => cell switch
    {
        >= 2 and <= 8 or >= 33 and <= 39 => top,
        >= 50 and <= 56 or >= 81 and <= 87 => bottom,
        >= 26 and <= 32 or >= 57 and <= 63 => left,
        >= 9 and <= 15 or >= 74 and <= 80 => right,
        _ => Vector2.Zero,
    };

    /// <summary>
    /// Cells 1, 16, 25, 40, 49, 64, 73 and 88 slant the same way at any place, and Outwards has no
    /// direction for them; the others depend on the piece's place in the run.
    /// </summary>
    static Vector2? AtCorner(int cell, Place place) => cell switch
    {
        73 or 88 => leftTop,
        8 => place == Place.First ? leftTop : rightTop,
        57 => place == Place.Last ? leftTop : leftBottom,
        1 or 16 => leftBottom,
        32 => place == Place.First ? leftBottom : leftTop,
        81 => place == Place.Last ? leftBottom : rightBottom,
        64 or 49 => rightTop,
        33 => place == Place.Last ? rightTop : leftTop,
        80 => place == Place.First ? rightTop : rightBottom,
        25 or 40 => rightBottom,
        9 => place == Place.Last ? rightBottom : rightTop,
        56 => place == Place.First ? rightBottom : leftBottom,
        _ => null,
    };
}

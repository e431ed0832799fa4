/*
 * Puts temporary pieces on given cells, runs them through PieceTool.PieceCircle and logs by name
 * the offset that each one ends up with. Each group refills the one table that PieceTool holds, so
 * its offsets have to be read before the next group is laid out.
 */
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>For developers: lays out the touch areas of typical neighbours and writes into the log where they went.</summary>
public static class PieceTest
{
    static readonly int[][] twoNear = [[4, 5], [25, 26], [4, 5, 76, 77], [5, 5, 13, 52], [8, 8], [9, 9, 10], [23, 24], [16, 17]];
    static readonly int[][] threeNear = [[4, 5, 6], [7, 8, 9], [87, 88, 0], [5, 5, 6], [55, 56, 57], [24, 25, 26], [0, 0, 17]];
    static readonly int[][] fourNear = [[4, 5, 6, 7], [7, 8, 9, 10]];

    public static void Test()
    {
        if (GameConfigs.EnvType != ServerType.RELEASE)
            TestNear();
    }

    public static IReadOnlyList<string> TestNear() => [.. twoNear.Concat(threeNear).Concat(fourNear).Select(TestCells)];

    static string TestCells(int[] cells)
    {
        // ToArray creates the pieces once; left lazy, each later pass over them would create new
        // ones.
        var pieces = cells.Select((cell, index) => GeneratePiece(index + 1, cell)).ToArray();
        PieceTool.PieceCircle(pieces);
        var result = string.Join(", ", pieces.Select(piece => $"{piece.currentMapIndex} {PieceConst.Vector2Name(PieceTool.ExecutePieceStrategy(piece))}"));
        Log.Info($"touch areas: {result}");
        foreach (var piece in pieces)
            piece.Node.DestroyNow();
        return result;
    }

    static Piece GeneratePiece(int index, int pos)
    {
        var piece = Templates.Create("Blueprints/UI/Game/Ludo/Piece", null)!.GetComponent<Piece>()!;
        piece.StandOn(index, pos);
        return piece;
    }
}

public static class PieceConst
{
    /// <summary>
    /// Compared with a squared distance, so this lets through a difference of about 0.00001 units.
    /// </summary>
    const float Same = 1e-10f;

    static readonly (string Name, Vector2 Offset)[] names =
    [
        ("Center", Vector2.Zero), ("Left", new(-35, 0)), ("LeftTop", new(-25, 25)), ("LeftBottom", new(-25, -25)), ("Right", new(35, 0)),
        ("RightTop", new(25, 25)), ("RightBottom", new(25, -25)), ("Top", new(0, 35)), ("Bottom", new(0, -35)),
    ];

    /// <summary>
    /// When nothing matches, Find returns a default tuple whose Name is null, and the answer is
    /// "Null".
    /// </summary>
    public static string Vector2Name(Vector2 vector2) =>
        Array.Find(names, name => Vector2.DistanceSquared(name.Offset, vector2) < Same).Name ?? "Null";
}

using System.Numerics;
using static MiniGame.BlockElimination.BlockEliminationDefine;

namespace MiniGame.BlockElimination;

/// <summary>The board: 0 is empty, 1 to 4 a colour, −1 where a shape is being tried. x counts to the right, y down.</summary>
public sealed class GridMap(int w, int h)
{
    public int WidthCount => w;

    public int HeightCount => h;

    public int[,] Grids { get; } = new int[w, h];

    public bool IsEmpty => Grids.Cast<int>().All(static cell => cell == 0);

    public void InitializeFromData(int[,] data) => Array.Copy(data, Grids, Grids.Length);

    /// <summary>Two rows that the first shape fills.</summary>
    public void InitializeWithGuide()
    {
        ReadOnlySpan<int> upper = [1, 1, 2, 4, 0, 0, 4, 1], lower = [2, 2, 3, 0, 0, 3, 3, 2];
        for (var x = 0; x < w; x++)
            (Grids[x, 2], Grids[x, 3]) = (upper[x], lower[x]);
    }

    /// <summary>The cell nearest to which a shape's upper left corner hangs, also beside the board.</summary>
    /// <param name="mapPos">Where the shape's middle is, seen from the board's upper left corner, y up.</param>
    public static (int X, int Y) MapPos2AnchorIdxPos(Vector2 mapPos, Shape shape)
    {
        var corner = mapPos - shape.handlePos * BlockSize;
        return ((int)MathF.Floor((corner.X + BlockWidth / 2) / BlockWidth), (int)MathF.Floor(-(corner.Y - BlockHeight / 2) / BlockHeight));
    }

    public static Vector2 AnchorIdxPos2MapPos((int X, int Y) anchor) => new(BlockWidth * anchor.X, -BlockHeight * anchor.Y);
}

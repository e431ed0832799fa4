using System.Numerics;

namespace MiniGame.BlockElimination;

/// <summary>A shape to place. Its blocks count to the right and up from its upper left cell, so that y is 0 or less.</summary>
public sealed class Shape
{
    public readonly int id;
    public readonly string name;

    /// <summary>How often it comes, beside the others.</summary>
    public readonly int weight;

    public readonly (int X, int Y)[] blocks;

    /// <summary>Its middle, in cells from its upper left corner, y up.</summary>
    public readonly Vector2 handlePos;

    /// <summary>Width and height in cells.</summary>
    public readonly Vector2 raycastSize;

    /// <summary>How many blocks it has in each row and column that it touches.</summary>
    public readonly Dictionary<int, int> RowProfile, ColProfile;

    public Shape(int id, string name, int weight, params (int X, int Y)[] blocks)
    {
        (this.id, this.name, this.weight, this.blocks) = (id, name, weight, blocks);
        raycastSize = new(blocks.Max(static block => block.X) + 1, 1 - blocks.Min(static block => block.Y));
        handlePos = raycastSize / 2 * new Vector2(1, -1);
        RowProfile = blocks.GroupBy(static block => block.Y).ToDictionary(static row => row.Key, static row => row.Count());
        ColProfile = blocks.GroupBy(static block => block.X).ToDictionary(static column => column.Key, static column => column.Count());
    }

    /// <summary>Where the points of a move that cleared something are shown, in cells: below it in the upper half of the board, above it in the lower.</summary>
    public Vector2 GetShowPos((int X, int Y) gridPos) =>
        new(gridPos.X + raycastSize.X / 2, gridPos.Y + (gridPos.Y + raycastSize.Y / 2 < BlockEliminationDefine.GridHeightCount / 2f ? raycastSize.Y : 0));

    public override string ToString() => $"Shape{{id={id}, name='{name}'}}";
}

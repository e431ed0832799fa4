using System.Numerics;

namespace MiniGame.BlockElimination;

/// <summary>The signs on the blocks. The numbers are saved; 0 is an empty cell.</summary>
public enum BlockColor
{
    Red = 1,
    Yellow = 2,
    Blue = 3,
    Green = 4,
}

public static class BlockEliminationDefine
{
    public const int MiniGameType = 1;

    public const int GridWidthCount = 8, GridHeightCount = 8;

    public const float BlockWidth = 131, BlockHeight = 130;

    /// <summary>So many moves may lie between two lines of a row of hits.</summary>
    public const int ComboLimitNum = 4;

    /// <summary>From so many hits on the board shakes.</summary>
    public const int ShakeThreshold = 5;

    public static readonly Vector2 BlockSize = new(BlockWidth, BlockHeight);

    /// <summary>A shape outruns the finger by this much, so that a thumb gets everywhere, and hangs above it, so that it is seen.</summary>
    public static readonly Vector2 DragScale = new(1.5f), DragOffset = new(0, 400);
}

using System.Numerics;
using MiniGame.BlockElimination;
using static MiniGame.BlockElimination.BlockEliminationDefine;

namespace Vorna;

/// <summary>
/// A simple player of blocks. A careful one looks at every place for a shape, a careless one often takes just any.
/// </summary>
public sealed class BlocksPlayer(BlockEliminationData game, Random luck, double care)
{
    const int Side = 8;

    static readonly ulong[] rows = [.. Enumerable.Range(0, Side).Select(static row => 0xFFUL << (row * Side))];
    static readonly ulong[] columns = [.. Enumerable.Range(0, Side).Select(static column => 0x0101010101010101UL << column)];

    /// <summary>Where the mouse takes a shape and where it lets it go, so that the shape's upper left corner hangs over a cell.</summary>
    /// <param name="off">How far beside it.</param>
    public static (Vector2 Start, Vector2 End) Drag(int index, (int X, int Y) anchor, Vector2 off = default)
    {
        var window = UIManager.Inst.GetUI(UIDataMgr.UIBlockElimination)!.Node;
        var (slot, map, shape) = (window.Find("slots")!.Children.OrderBy(static slot => slot.Position.X).ElementAt(index), window.FindBelow("map")!, BlockEliminationLogic.Inst.LogicData.CurrentShapes[index]!);
        return (slot.LocalToWorld(slot.Rect.Centre), map.LocalToWorld(GridMap.AnchorIdxPos2MapPos(anchor) + shape.handlePos * BlockSize + off));
    }

    /// <summary>Plays as long as the game says that it can go on; something fits then.</summary>
    /// <param name="most">Nobody plays longer than this in one go.</param>
    public void PlayToEnd(int most = 1_000)
    {
        while (game.MoveCount < most)
        {
            var (index, anchor) = Choose();
            if (!game.Place(index, anchor).CanGoOn)
                return;
        }
    }

    public (int Index, (int X, int Y) Anchor) Choose()
    {
        var board = 0UL;
        for (var cell = 0; cell < Side * Side; cell++)
            board |= game.Map.Grids[cell % Side, cell / Side] != 0 ? 1UL << cell : 0;
        var moves = MovesOn(board).ToList();
        var best = luck.NextDouble() >= care ? moves[luck.Next(moves.Count)] : moves.MaxBy(static move => move.Worth);
        return (best.Index, best.Anchor);
    }

    IEnumerable<(int Index, (int X, int Y) Anchor, double Worth)> MovesOn(ulong board)
    {
        for (var index = 0; index < game.CurrentShapes.Length; index++)
        {
            if (game.CurrentShapes[index] is not { } shape)
                continue;
            var mask = shape.blocks.Aggregate(0UL, static (cells, block) => cells | 1UL << (block.X - block.Y * Side));
            for (var y = 0; y <= Side - (int)shape.raycastSize.Y; y++)
                for (var x = 0; x <= Side - (int)shape.raycastSize.X; x++)
                {
                    var placed = mask << (x + y * Side);
                    if ((board & placed) != 0)
                        continue;
                    var (after, lines) = Clear(board | placed);
                    yield return (index, (x, y), lines * 6 - Roughness(after));
                }
        }
    }

    static (ulong Board, int Lines) Clear(ulong board)
    {
        var (after, lines) = (board, 0);
        foreach (var line in rows.Concat(columns).Where(line => (board & line) == line))
            (after, lines) = (after & ~line, lines + 1);
        return (after, lines);
    }

    /// <summary>How long the edges between full and empty cells are, those of the board included.</summary>
    static int Roughness(ulong board) =>
        BitOperations.PopCount((board ^ (board >> 1)) & ~columns[Side - 1]) + BitOperations.PopCount((board ^ (board >> Side)) & ~rows[Side - 1]) + BitOperations.PopCount(board) / 3;
}

/*
 * Finds the shapes with which the director helps or hinders. Help and Hinder enter through the two
 * Process methods, which try their ways in a weighted random order on one shuffled list and take
 * the first that yields something; RandomNormalShapes then has the choice filled up to three. The
 * searches read the board and _holeRegions, so CalculateHoles has to run after a move before
 * shapes are drawn. One hindering search also lays trial blocks on the real board and must take
 * them away again.
 */
using static MiniGame.BlockElimination.BlockEliminationDefine;

namespace MiniGame.BlockElimination;

/// <summary>The ways to help.</summary>
public enum BlockEliminationPositiveType
{
    /// <summary>Two shapes that fill a gap together.</summary>
    DoublePerfectMatch,

    /// <summary>One that fills several lines.</summary>
    MultiEliminate,

    /// <summary>One that empties the board.</summary>
    Clear,

    /// <summary>Up to three that clear a broad stripe.</summary>
    MultiMatch,
}

/// <summary>The ways to hinder.</summary>
public enum BlockEliminationNegativeType
{
    /// <summary>
    /// Takes the first of the O-like shapes that fits, in the order of their own list, not of the
    /// shuffled one.
    /// </summary>
    BigBlock,

    /// <summary>One that has to clear a line first, and two that fit before it does.</summary>
    EliminateThenPlace,

    /// <summary>One for which there is no place yet.</summary>
    Unplaceable,
}

// Which shapes the director chooses.
public sealed partial class BlockEliminationDynamicEvaluation
{
    /// <summary>
    /// The index is the number of the enum member, so both must keep the same order. MultiMatch
    /// comes first in 5 of 12 draws, Unplaceable in 1 of 11.
    /// </summary>
    static readonly int[] positiveWeights = [1, 3, 3, 5], negativeWeights = [5, 5, 1];

    /// <summary>
    /// Scratch board, filled by ClearsLine only when it returns true; otherwise it still holds an
    /// earlier trial.
    /// </summary>
    readonly int[,] tried = new int[GridWidthCount, GridHeightCount];

    /// <summary>All places in a random order, in which the heavy ones tend to come first.</summary>
    List<int> GetWeightRandomList(int[] weights)
    {
        var (left, order) = (Enumerable.Range(0, weights.Length).ToList(), new List<int>());
        while (left.Count > 0)
        {
            // With weights 1, 3, 3, 5 and a draw of 4, the rest goes 3, 0, −3, so index 2 is
            // taken. The sum shrinks with each one removed.
            var place = Luck.Next(left.Sum(index => weights[index]));
            var next = left.First(index => (place -= weights[index]) < 0);
            left.Remove(next);
            order.Add(next);
        }
        return order;
    }

    Shape[] RandomShapes()
    {
        // Shuffles a copy, so the group keeps its order, while each FirstOrDefault below becomes a
        // random pick among the shapes that match.
        var shapes = data.ShapeNormalGroup.Shapes.ToArray();
        Luck.Shuffle(shapes);
        return shapes;
    }

    /// <summary>Up to three shapes; none when nothing helps.</summary>
    List<Shape> ProcessChoosePositiveAlgorithm()
    {
        var shapes = RandomShapes();
        foreach (var type in GetWeightRandomList(positiveWeights))
        {
            LastSpecificAlgorithmName = $"{(BlockEliminationPositiveType)type}";
            var found = (BlockEliminationPositiveType)type switch
            {
                BlockEliminationPositiveType.DoublePerfectMatch => GetDoublePerfectMatchShapes(shapes),
                BlockEliminationPositiveType.MultiEliminate => One(GetMultiLineEliminationShape(shapes)),
                BlockEliminationPositiveType.Clear => One(GetFullClearOpportunityShape(shapes)),
                _ => GetMultiLineOpportunityShapes(shapes),
            };
            if (found != null)
                return found;
        }
        // An empty list leaves all three shapes to RandomNormalShapeLeft, yet Help has already
        // counted this turn as help.
        LastSpecificAlgorithmName = NoAlgorithm;
        return [];
    }

    /// <summary>One or three shapes; none when nothing hinders.</summary>
    List<Shape> ProcessChooseNegativeAlgorithm()
    {
        var shapes = RandomShapes();
        foreach (var type in GetWeightRandomList(negativeWeights))
        {
            LastSpecificAlgorithmName = $"{(BlockEliminationNegativeType)type}";
            var found = (BlockEliminationNegativeType)type switch
            {
                BlockEliminationNegativeType.BigBlock => One(data.ShapeNormalGroup.OLikeShapes.FirstOrDefault(data.CanShapeFit)),
                BlockEliminationNegativeType.EliminateThenPlace => GetEliminateThenPlaceShapes(shapes),
                _ => One(GetUnplaceableShape(shapes)),
            };
            if (found != null)
                return found;
        }
        LastSpecificAlgorithmName = NoAlgorithm;
        return [];
    }

    /// <summary>
    /// Null, not an empty list, tells the loops above to try the next way.
    /// </summary>
    static List<Shape>? One(Shape? shape) => shape == null ? null : [shape];

    // Helping

    List<Shape>? GetDoublePerfectMatchShapes(Shape[] shapes)
    {
        foreach (var region in _holeRegions.Where(static region => region.Count > 1))
        {
            // The second shape must fill exactly what the first leaves: in a region of 7 cells, a
            // first shape of 4 blocks needs a second of 3.
            foreach (var first in shapes.Where(shape => region.Count - shape.blocks.Length is > 0 and var rest && rest <= data.ShapeNormalGroup.MaxBlockCount))
            {
                foreach (var cell in region)
                {
                    foreach (var block in first.blocks)
                    {
                        var covered = CellsOf(first, block, cell);
                        if (covered.All(region.Contains) && FindMatchingShape([.. region.Except(covered)], shapes) is { } second)
                            return [first, second];
                    }
                }
            }
        }
        return null;
    }

    /// <summary>The cells of a shape that lies with one of its blocks on a cell.</summary>
    static (int X, int Y)[] CellsOf(Shape shape, (int X, int Y) block, (int X, int Y) cell) =>
        [.. shape.blocks.Select(other => (cell.X - block.X + other.X, cell.Y + block.Y - other.Y))];

    Shape? GetMultiLineEliminationShape(Shape[] shapes)
    {
        var (rows, columns) = (new int[GridHeightCount], new int[GridWidthCount]);
        for (var x = 0; x < GridWidthCount; x++)
        {
            for (var y = 0; y < GridHeightCount; y++)
            {
                if (data.Map.Grids[x, y] == 0)
                    (rows[y], columns[x]) = (rows[y] + 1, columns[x] + 1);
            }
        }
        // A line gets full when the shape brings as many blocks to it as it has empty cells; two
        // such lines are needed. The placement check must come first, because it keeps the indices
        // on the board and makes sure that the blocks land on empty cells.
        return shapes.FirstOrDefault(shape => Anchors.Any(anchor =>
            data.CanPlaceShapeAtPosition(shape, anchor)
            && shape.RowProfile.Count(row => rows[anchor.Y - row.Key] == row.Value) + shape.ColProfile.Count(column => columns[anchor.X + column.Key] == column.Value) > 1));
    }

    static readonly (int X, int Y)[] Anchors = [.. Enumerable.Range(0, GridWidthCount).SelectMany(static x => Enumerable.Range(0, GridHeightCount).Select(y => (x, y)))];

    Shape? GetFullClearOpportunityShape(Shape[] shapes)
    {
        // Min and Max throw when there are no values, so an empty board has to leave before them.
        var blocks = Anchors.Where(cell => data.Map.Grids[cell.X, cell.Y] != 0).ToArray();
        if (blocks.Length == 0)
            return null;
        var (left, right, top, bottom) = (blocks.Min(static cell => cell.X), blocks.Max(static cell => cell.X), blocks.Min(static cell => cell.Y), blocks.Max(static cell => cell.Y));
        // If all blocks lie in rows 2 and 3, one shape that fills every gap of these two rows
        // clears them and empties the board. Columns are tried only when the rows give nothing.
        return (bottom - top < data.ShapeNormalGroup.MaxRowCount ? GetShapeForHoles(0, top, GridWidthCount, bottom - top + 1, shapes) : null)
            ?? (right - left < data.ShapeNormalGroup.MaxColCount ? GetShapeForHoles(left, 0, right - left + 1, GridHeightCount, shapes) : null);
    }

    List<Shape>? GetMultiLineOpportunityShapes(Shape[] shapes)
    {
        const int stripe = 3;
        for (var y = 0; y <= GridHeightCount - stripe; y++)
        {
            // A stripe without blocks is skipped here; such a stripe of rows matters only for the
            // fallback at the end.
            if (HasBlockInRegion(0, y, GridWidthCount, stripe) && TrySplitAndMatch(0, y, GridWidthCount, stripe, true, shapes) is { } found)
                return found;
        }
        for (var x = 0; x <= GridWidthCount - stripe; x++)
        {
            if (HasBlockInRegion(x, 0, stripe, GridHeightCount) && TrySplitAndMatch(x, 0, stripe, GridHeightCount, false, shapes) is { } found)
                return found;
        }
        // With no stripe to complete but three empty rows side by side, up to two O-like shapes
        // are offered. Otherwise null passes the turn to the next way.
        return Enumerable.Range(0, GridHeightCount - stripe + 1).Any(y => !HasBlockInRegion(0, y, GridWidthCount, stripe)) ? [.. data.ShapeNormalGroup.OLikeShapes.Take(2)] : null;
    }

    bool HasBlockInRegion(int startX, int startY, int width, int height)
    {
        for (var x = startX; x < startX + width; x++)
        {
            for (var y = startY; y < startY + height; y++)
            {
                if (data.Map.Grids[x, y] != 0)
                    return true;
            }
        }
        return false;
    }

    /// <summary>Cuts a stripe into three parts, each with a gap for one shape.</summary>
    List<Shape>? TrySplitAndMatch(int startX, int startY, int width, int height, bool splitOnWidth, Shape[] shapes)
    {
        var length = splitOnWidth ? width : height;
        // Leaves at least one line for each of the other two parts: of 8, the first takes 1 to 6,
        // and a cut may be 3, 2 and 3. A first part without a match spares the inner loop.
        for (var first = 1; first < length - 1; first++)
        {
            if (Part(0, first) is not { } one)
                continue;
            for (var second = 1; second < length - first; second++)
            {
                if (Part(first, second) is { } two && Part(first + second, length - first - second) is { } three)
                    return [one, two, three];
            }
        }
        return null;

        Shape? Part(int from, int size) => splitOnWidth
            ? GetShapeForHoles(startX + from, startY, size, height, shapes)
            : GetShapeForHoles(startX, startY + from, width, size, shapes);
    }

    /// <summary>The shape that fills all that is empty in a part of the board.</summary>
    Shape? GetShapeForHoles(int startX, int startY, int width, int height, Shape[] shapes)
    {
        var holes = new List<(int X, int Y)>();
        for (var x = startX; x < startX + width; x++)
        {
            for (var y = startY; y < startY + height; y++)
            {
                if (data.Map.Grids[x, y] == 0)
                    holes.Add((x, y));
            }
        }
        // A part that is already full gives null as well, so TrySplitAndMatch rejects a cut with
        // such a part.
        return holes.Count == 0 || holes.Count > data.ShapeNormalGroup.MaxBlockCount ? null : FindMatchingShape(holes, shapes);
    }

    /// <summary>
    /// Equal counts and every cell inside the holes mean an exact cover. Some block must then lie
    /// on the first hole, so trying each block there is enough. The shape is taken as it is,
    /// without turning it.
    /// </summary>
    static Shape? FindMatchingShape(List<(int X, int Y)> holes, Shape[] shapes) => shapes.FirstOrDefault(shape =>
        shape.blocks.Length == holes.Count && shape.blocks.Any(block => CellsOf(shape, block, holes[0]).All(holes.Contains)));

    // Hindering

    List<Shape>? GetEliminateThenPlaceShapes(Shape[] shapes)
    {
        foreach (var shape in shapes)
        {
            foreach (var anchor in Anchors)
            {
                // The order matters: ClearsLine needs a shape that fits, and CanPlaceOnTried reads
                // the board that ClearsLine has just left. Some shape must fit after the clearing.
                if (!data.CanPlaceShapeAtPosition(shape, anchor) || !ClearsLine(shape, anchor) || !shapes.Any(CanPlaceOnTried))
                    continue;
                // Lies on the board as −1, with its full lines still standing, while the other two
                // are drawn, so they are picked by what fits before the clearing. If nothing does,
                // RandomNormalShapeLeft draws from all normal shapes.
                data.PrePlaceBlock(shape, anchor);
                var chosen = data.RandomNormalShapeLeft([shape]);
                data.RemovePrePlaceBlock(shape, anchor);
                return chosen;
            }
        }
        return null;
    }

    /// <summary>Tries a move on a board of its own. Says whether it clears something.</summary>
    bool ClearsLine(Shape shape, (int X, int Y) anchor)
    {
        // The shape lies on the real board until the end of this method; only the clearing happens
        // on the copy. Taking it away writes 0, which restores the board only because the caller
        // has checked that these cells were empty.
        data.PrePlaceBlock(shape, anchor);
        var lines = data.WhichBlockElimination(shape, anchor);
        if (lines != null)
        {
            Array.Copy(data.Map.Grids, tried, tried.Length);
            foreach (var (column, row) in lines)
            {
                // One index serves rows and columns alike, which relies on the board being square.
                for (var i = 0; i < GridWidthCount; i++)
                    tried[column < 0 ? i : column, row < 0 ? i : row] = 0;
            }
        }
        data.RemovePrePlaceBlock(shape, anchor);
        return lines != null;
    }

    bool CanPlaceOnTried(Shape shape) => Anchors.Any(anchor => CanPlaceShapeOnGrid(tried, shape, anchor));

    /// <summary>
    /// Keeps the rule of CanPlaceShapeAtPosition for any grid. The bounds are tested before the
    /// cell is read, so blocks beyond the edge mean no instead of an exception.
    /// </summary>
    static bool CanPlaceShapeOnGrid(int[,] grid, Shape shape, (int X, int Y) anchor)
    {
        foreach (var (x, y) in shape.blocks)
        {
            var (column, row) = (anchor.X + x, anchor.Y - y);
            if (column is < 0 or >= GridWidthCount || row is < 0 or >= GridHeightCount || grid[column, row] != 0)
                return false;
        }
        return true;
    }

    /// <summary>
    /// A shape counts as unplaceable when no region has both enough cells and a cell that works as
    /// its anchor: a region of 3 is passed over for 4 blocks. Null when each shape has a place.
    /// </summary>
    Shape? GetUnplaceableShape(Shape[] shapes) => shapes.FirstOrDefault(shape =>
        !_holeRegions.Any(region => region.Count >= shape.blocks.Length && region.Exists(cell => data.CanPlaceShapeAtPosition(shape, cell))));
}

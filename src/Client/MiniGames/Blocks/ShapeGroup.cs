namespace MiniGame.BlockElimination;

/// <summary>Shapes that are drawn from by their weight.</summary>
public sealed class ShapeGroup(IReadOnlyList<Shape> shapes)
{
    public IReadOnlyList<Shape> Shapes => shapes;

    /// <summary>The three large rectangles, the largest first.</summary>
    public IReadOnlyList<Shape> OLikeShapes { get; } = [.. new[] { 15, 14, 13 }.Select(id => shapes.First(shape => shape.id == id))];

    public int MaxBlockCount { get; } = shapes.Max(static shape => shape.blocks.Length);

    public int MaxRowCount { get; } = shapes.Max(static shape => shape.RowProfile.Count);

    public int MaxColCount { get; } = shapes.Max(static shape => shape.ColProfile.Count);

    public Shape? FindShapeById(int id) => shapes.FirstOrDefault(shape => shape.id == id);

    public Shape RandomPickUp(Random luck) => RandomPickUp(luck, shapes);

    public static Shape RandomPickUp(Random luck, IReadOnlyList<Shape> shapes)
    {
        var place = luck.Next(shapes.Sum(static shape => shape.weight) + 1);
        foreach (var shape in shapes)
        {
            place -= shape.weight;
            if (place <= 0)
                return shape;
        }
        return shapes[^1];
    }
}

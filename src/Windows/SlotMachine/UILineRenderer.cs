using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>A line over several points, with round joints and ends where they are wished. Its points count from the upper left corner, with y up.</summary>
public sealed class UILineRenderer : Graphic
{
    public enum LineCapType
    {
        None = 0,
        Round = 1,
    }

    [Bind] readonly int thickness = 10;
    [Bind] readonly bool useWorldSpace;
    [Bind] LineCapType startCap;
    [Bind] LineCapType endCap;
    [Bind] int capResolution = 5;
    [Bind] readonly bool roundedCorners = true;
    [Bind] readonly int cornerResolution = 5;

    readonly List<Vector2> _vertices = [];
    readonly List<ushort> _indices = [];
    List<Vector2> innerPoints = [];
    SKVertices? mesh;

    public List<Vector2> points
    {
        get => innerPoints;
        set
        {
            innerPoints = value;
            SetVerticesDirty();
        }
    }

    public LineCapType StartCap { get => startCap; set => startCap = value; }

    public LineCapType EndCap { get => endCap; set => endCap = value; }

    public int CapResolution { get => capResolution; set => capResolution = value; }

    public override SKRect Overhang => new(thickness, thickness, thickness, thickness);

    public void AddPoint(Vector2 point)
    {
        innerPoints.Add(point);
        SetVerticesDirty();
    }

    public void ClearPoints()
    {
        innerPoints.Clear();
        SetVerticesDirty();
    }

    void SetVerticesDirty()
    {
        mesh?.Dispose();
        mesh = null;
        Node?.Report(Changes.Look);
    }

    /// <summary>Corners, and three numbers of them for each triangle. Both are used again for the next mesh.</summary>
    public (IReadOnlyList<Vector2> Vertices, IReadOnlyList<ushort> Indices) BuildMesh()
    {
        _vertices.Clear();
        _indices.Clear();
        for (var i = 0; i < innerPoints.Count - 1; i++)
        {
            var (from, to) = (innerPoints[i], innerPoints[i + 1]);
            if (i == 0 && startCap == LineCapType.Round)
                AddFan(from, capResolution);
            AddSegment(from, to);
            if (i == innerPoints.Count - 2 && endCap == LineCapType.Round)
                AddFan(to, capResolution);
            else if (i < innerPoints.Count - 2 && roundedCorners)
                AddFan(to, cornerResolution);
        }
        return (_vertices, _indices);
    }

    void AddSegment(Vector2 from, Vector2 to)
    {
        const float nothing = 0.00001f;
        var way = to - from;
        var along = way.Length() > nothing ? Vector2.Normalize(way) : Vector2.Zero;
        var across = new Vector2(-along.Y, along.X) * thickness * 0.5f;
        var first = _vertices.Count;
        _vertices.AddRange([from - across, from + across, to + across, to - across]);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    void AddFan(Vector2 centre, int resolution)
    {
        var first = _vertices.Count;
        _vertices.Add(centre);
        for (var corner = 1; corner <= resolution; corner++)
        {
            var angle = MathF.Tau / resolution * (corner - 1);
            _vertices.Add(centre + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * (thickness / 2));
            AddTriangle(first, first + corner, first + corner % resolution + 1);
        }
    }

    void AddTriangle(int a, int b, int c) => _indices.AddRange([(ushort)a, (ushort)b, (ushort)c]);

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (innerPoints.Count < 2)
            return;
        mesh ??= CreateMesh();
        canvas.DrawVertices(mesh, SKBlendMode.Dst, Brush(alpha));
    }

    SKVertices CreateMesh()
    {
        var (vertices, indices) = BuildMesh();
        return SKVertices.CreateCopy(SKVertexMode.Triangles, [.. vertices.Select(PointOf)], null, null, [.. indices]);
    }

    SKPoint PointOf(Vector2 point)
    {
        var own = useWorldSpace ? Node.WorldToLocal(point) : point;
        return new(own.X, -own.Y);
    }

    protected override void OnDestroyed() => mesh?.Dispose();
}

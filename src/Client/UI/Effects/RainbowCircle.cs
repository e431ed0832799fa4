using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A wheel of coloured sectors, as behind a turntable. It is made of thin pieces, by which its colours can be moved on.</summary>
public sealed class RainbowCircle : Graphic
{
    /// <summary>Neighbours overlap by some degrees, so that nothing shines through between them.</summary>
    const float Overlap = 0.4f;

    [Bind] int segments = 20;
    [Bind] int offset;
    [Bind] readonly int Details = 20;
    [Bind] readonly bool FaceNorth;
    [Bind] readonly List<SKColor> Colors = [];

    /// <summary>Between the sectors, if it has a width. Where they are narrow it is too.</summary>
    [Bind] readonly SKColor line;
    [Bind] readonly float lineWidth;

    /// <summary>Number of sectors.</summary>
    public int Segements { get => segments; set => Set(ref segments, Math.Max(1, value)); }

    /// <summary>By how many pieces the colours are moved on.</summary>
    public int Offset { get => offset; set => Set(ref offset, value); }

    public int RealDetails => Details + segments - Details % segments;

    /// <summary>The last sector never has the colour of the first, beside which it lies.</summary>
    SKColor ColourOf(int sector)
    {
        if (Colors.Count == 0)
            return Color;
        var index = sector % Colors.Count;
        return Colors[sector == segments - 1 && index == 0 && Colors.Count > 1 ? 1 : index];
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var (pieces, inSector) = (RealDetails, RealDetails / segments);
        var angle = 360f / pieces;

        // Counted against the clock from the right; "north" turns the middle of the first sector up.
        var start = FaceNorth ? 90 - 180f / segments : 0;
        for (var (first, next) = (0, 0); first < pieces; first = next)
        {
            var sector = (first + offset) / inSector;
            while (next < pieces && (next + offset) / inSector == sector)
                next++;
            var colour = ColourOf(sector);
            paint.Color = colour.WithAlpha((byte)(colour.Alpha * alpha));
            canvas.DrawArc(SKRect.Create(size), -(start + angle * first), -(angle * (next - first) + (next < pieces ? Overlap : 0)), true, paint);
        }
        if (lineWidth > 0 && segments > 1)
            PaintLines(canvas, size, start - angle * offset, alpha);
    }

    void PaintLines(SKCanvas canvas, SKSize size, float start, float alpha)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, Color = line.WithAlpha((byte)(line.Alpha * alpha)), StrokeWidth = Math.Min(lineWidth, size.Width / segments / 3) };
        for (var sector = 0; sector < segments; sector++)
        {
            var (sin, cos) = MathF.SinCos((start + 360f / segments * sector) * MathF.PI / 180);
            canvas.DrawLine(size.Width / 2, size.Height / 2, size.Width / 2 * (1 + cos), size.Height / 2 * (1 - sin), paint);
        }
    }
}

using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Draws a box in its style: drop shadows, fill, inner shadows, stroke, marks of light.</summary>
static class BoxPainter
{
    const float GlintEnd = 70;

    static readonly SKColor glint = new(255, 255, 255, 0xD9);

    /// <summary>So many columns or rows have to look the same before it is worth while to draw one for all.</summary>
    const int ManySame = 48;

    /// <summary>A picture of a box. Between its corners a large box looks the same all along, so that part is drawn once and stretched: blurred shadows take long.</summary>
    public static Drawn Picture(BoxStyle style, float width, float height, float scale)
    {
        var reach = style.Overhang;
        var area = new SKRect(-reach.Left, -reach.Top, width + reach.Right, height + reach.Bottom);
        var same = new SKSizeI(SameAlong(style, 90, width, scale), SameAlong(style, 180, height + style.Below, scale));
        return Drawn.Make(area, scale, same, new SKPoint(width / 2, (height + style.Below) / 2), (canvas, shorter) =>
            Draw(canvas, style, SKRect.Create(width - shorter.Width, height - shorter.Height)));
    }

    /// <summary>How many pixels between the corners can be left out.</summary>
    static int SameAlong(BoxStyle style, float way, float length, float scale)
    {
        if (style.Corners.IsOval || style.Stroke is { IsDashed: true } || !IsSame(style.Fill) || !IsSame(style.Stroke?.Fill))
            return 0;
        var corners = style.Corners;
        var round = Math.Max(Math.Max(corners.UpperLeft, corners.UpperRight), Math.Max(corners.LowerLeft, corners.LowerRight)) + (style.Stroke?.Width ?? 0);
        var edge = round;
        foreach (var shadow in style.Shadows.List)
            edge = Math.Max(edge, round + shadow.Sigma * 3 + Math.Abs(way == 90 ? shadow.X : shadow.Y));
        if (style.Glint)
            edge = Math.Max(edge, GlintEnd + (style.Stroke?.Width ?? 0));
        var same = (int)((length - 2 * edge) * scale) - 4;
        return same < ManySame ? 0 : same;

        // A gradient across the way leaves the columns or rows alike.
        bool IsSame(Fill? fill) => fill == null || fill.Colours.Length == 1 || fill.Centre == null && (fill.Angle - way) % 180 != 0 && fill.Angle % 90 == 0;
    }

    public static void Draw(SKCanvas canvas, BoxStyle style, SKRect box)
    {
        box.Bottom += style.Below;
        using var paint = new SKPaint { IsAntialias = true };
        using var edge = style.Corners.Outline(box);
        var line = style.Stroke is { IsDashed: false } closed ? closed.Width : 0;
        using var inside = style.Corners.Outline(box, line);

        DrawDropShadows(canvas, style, edge, paint);

        if (style.Stroke is { IsDashed: false } stroke)
        {
            stroke.Fill.Apply(paint, box);
            // Under a solid fill the stroke goes on, so that nothing shines through where they meet.
            if (style.Fill is { IsNearlyOpaque: true })
                canvas.DrawRoundRect(edge, paint);
            else
                canvas.DrawRoundRectDifference(edge, inside, paint);
        }
        if (style.Fill is { } fill)
        {
            fill.Apply(paint, inside.Rect);
            canvas.DrawRoundRect(inside, paint);
        }
        paint.Shader?.Dispose();
        paint.Shader = null;

        DrawInnerShadows(canvas, style, inside, paint);

        if (style.Rimline is { } rim)
        {
            using var path = style.Corners.Outline(box, rim.Inset + rim.Width / 2);
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = rim.Width;
            paint.Color = rim.Colour;
            canvas.DrawRoundRect(path, paint);
            paint.Style = SKPaintStyle.Fill;
        }
        if (style.Stroke is { IsDashed: true } dashes)
            DrawDashes(canvas, style.Corners, dashes, box, paint);
        if (style.Glint)
        {
            paint.Color = glint;
            canvas.DrawRoundRect(SKRect.Create(inside.Rect.Left + 22, inside.Rect.Top + 13, 30, 8), 4, 4, paint);
            canvas.DrawRoundRect(SKRect.Create(inside.Rect.Left + 59, inside.Rect.Top + 13, 9, 8), 4, 4, paint);
        }
    }

    /// <summary>Dashes twice as long as the gaps between them, and only whole ones.</summary>
    static void DrawDashes(SKCanvas canvas, Corners corners, Stroke stroke, SKRect box, SKPaint paint)
    {
        using var outline = corners.Outline(box, stroke.Width / 2);
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(outline);
        using var way = builder.Detach();
        using var measure = new SKPathMeasure(way);
        var gap = measure.Length / MathF.Max(1, MathF.Round(measure.Length / (3 * stroke.Width))) / 3;
        using var dashes = SKPathEffect.CreateDash([2 * gap, gap], 0);
        stroke.Fill.Apply(paint, box);
        (paint.Style, paint.StrokeWidth, paint.PathEffect) = (SKPaintStyle.Stroke, stroke.Width, dashes);
        canvas.DrawPath(way, paint);
        (paint.Style, paint.PathEffect) = (SKPaintStyle.Fill, null);
    }

    static void DrawDropShadows(SKCanvas canvas, BoxStyle style, SKRoundRect edge, SKPaint paint)
    {
        var drops = style.Shadows.List;
        if (!drops.Any(shadow => !shadow.IsInner))
            return;

        // A shadow does not shine through a box of glass.
        var isOpaque = style.Fill is { IsOpaque: true };
        if (!isOpaque)
        {
            canvas.Save();
            canvas.ClipRoundRect(edge, SKClipOperation.Difference, antialias: true);
        }
        foreach (var shadow in drops)
        {
            if (shadow.IsInner)
                continue;
            paint.Color = shadow.Colour ?? style.Lip ?? SKColors.Transparent;
            using var blur = Blur(shadow);
            paint.MaskFilter = blur;
            canvas.Save();
            canvas.Translate(shadow.X, shadow.Y);
            canvas.DrawRoundRect(edge, paint);
            canvas.Restore();
            paint.MaskFilter = null;
        }
        if (!isOpaque)
            canvas.Restore();
    }

    static void DrawInnerShadows(SKCanvas canvas, BoxStyle style, SKRoundRect inside, SKPaint paint)
    {
        foreach (var shadow in style.Shadows.List)
        {
            if (!shadow.IsInner)
                continue;
            paint.Color = shadow.Colour ?? style.Lip ?? SKColors.Transparent;
            using var blur = Blur(shadow);
            paint.MaskFilter = blur;

            // The shape without the same shape moved.
            var around = inside.Rect;
            around.Inflate(shadow.Blur * 2 + MathF.Abs(shadow.X) + 4, shadow.Blur * 2 + MathF.Abs(shadow.Y) + 4);
            using var outer = new SKRoundRect(around);
            using var moved = new SKRoundRect(inside);
            moved.Offset(shadow.X, shadow.Y);
            canvas.Save();
            canvas.ClipRoundRect(inside, antialias: true);
            canvas.DrawRoundRectDifference(outer, moved, paint);
            canvas.Restore();
            paint.MaskFilter = null;
        }
    }

    static SKMaskFilter? Blur(Shadow shadow) => shadow.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Sigma) : null;
}

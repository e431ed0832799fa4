using System.Globalization;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>The dotted way through a page of the map. What has been driven is golden.</summary>
public sealed class TravelWay : Graphic
{
    const float Dot = 18, Step = 41, ShadowWidth = 22, ShadowDrop = 5, Tension = 6;

    static readonly SKColor driven = new(255, 181, 33), shadow = new(10, 63, 97, 90);

    /// <summary>Points as "x y; x y", from the lower edge to the upper one. The first and the last lie on the pages before and after.</summary>
    [Bind] readonly string points = "";

    SKPoint[]? way;
    int reached, end = int.MaxValue;

    /// <summary>Reckoned once: each thread that draws a part of the window would do it again in each frame.</summary>
    (SKPath Areas, SKColor Colour)[]? dots;
    (int, int) dotsFor;

    SKPoint[] Way => way ??= [.. points.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(static pair =>
    {
        var numbers = pair.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new SKPoint(float.Parse(numbers[0], CultureInfo.InvariantCulture), float.Parse(numbers[1], CultureInfo.InvariantCulture));
    })];

    /// <summary>The point up to which the player has come.</summary>
    public int Reached { get => reached; set => Set(ref reached, value); }

    /// <summary>The last point of it; usually it goes on to the next page.</summary>
    public int End { get => end; set => Set(ref end, value); }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (dots == null || dotsFor != (reached, end))
            (dots, dotsFor) = (Dots(size.Height), (reached, end));
        using var brush = new SKPaint { IsAntialias = true };
        foreach (var (areas, colour) in dots)
        {
            brush.Color = colour.WithAlpha((byte)(colour.Alpha * alpha));
            canvas.DrawPath(areas, brush);
        }
    }

    (SKPath Areas, SKColor Colour)[] Dots(float height)
    {
        var last = Math.Min(end, Way.Length - 1);
        var here = Math.Min(reached, last);
        // Each part begins its dots anew, and so do their shadows.
        return
        [
            Along(0, here, shadow, ShadowWidth, ShadowDrop), Along(here, last, shadow, ShadowWidth, ShadowDrop),
            Along(0, here, driven, Dot, 0), Along(here, last, SKColors.White, Dot, 0),
        ];

        (SKPath, SKColor) Along(int from, int to, SKColor colour, float width, float drop)
        {
            using var path = Curve(from, to);
            using var measure = new SKPathMeasure(path);
            using var areas = new SKPathBuilder();
            for (var at = 0f; at <= measure.Length; at += Step)
            {
                // One that lies on the edge would be cut in half by the next page.
                if (measure.GetPosition(at, out var dot) && dot.Y > ShadowWidth / 2 && dot.Y < height - ShadowWidth / 2 - ShadowDrop)
                    areas.AddCircle(dot.X, dot.Y + drop, width / 2);
            }
            return (areas.Detach(), colour);
        }
    }

    SKPath Curve(int from, int to)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(At(from));
        for (var i = from; i < to; i++)
        {
            var (before, begin, end, after) = (At(i - 1), At(i), At(i + 1), At(i + 2));
            path.CubicTo(begin.X + (end.X - before.X) / Tension, begin.Y + (end.Y - before.Y) / Tension, end.X - (after.X - begin.X) / Tension, end.Y - (after.Y - begin.Y) / Tension, end.X, end.Y);
        }
        return path.Detach();

        SKPoint At(int index) => Way[Math.Clamp(index, 0, Way.Length - 1)];
    }
}

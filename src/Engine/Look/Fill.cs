using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// What an area is painted with: a colour, or a gradient. Templates name one of the look or write colours, which run from top to bottom:
/// "#8D5DF0 #5B2EC6"; "90 #F8619F 60% #8D5DF0" from left to right and not evenly; "50,35 #FFE9A8 #FFB521" round a middle
/// to the farthest corner, with a third number as far as that part of the height.
/// </summary>
public sealed class Fill
{
    bool? isOpaque, isNearlyOpaque;

    internal Fill()
    {
    }

    public required string Name { get; init; }

    public required SKColor[] Colours { get; init; }

    public float[]? Stops { get; init; }

    /// <summary>180 runs from top to bottom, 90 from left to right.</summary>
    public float Angle { get; init; } = 180;

    /// <summary>The middle of a radial gradient, in parts of the box.</summary>
    public Vector2? Centre { get; init; }

    /// <summary>Of a radial gradient, in parts of the box's height; without it the gradient reaches the farthest corner.</summary>
    public float? Radius { get; init; }

    public bool IsOpaque => isOpaque ??= Colours.All(colour => colour.Alpha == 255);

    internal bool IsNearlyOpaque => isNearlyOpaque ??= Colours.All(colour => colour.Alpha > 230);

    public static Fill Parse(string text) => StyleSheet.Fill(text);

    /// <summary>Makes the paint draw this into a box.</summary>
    public void Apply(SKPaint paint, SKRect box)
    {
        paint.Shader?.Dispose();
        paint.Shader = null;
        if (Colours.Length == 1)
        {
            paint.Color = Colours[0];
            return;
        }

        paint.Color = SKColors.Black;
        paint.Shader = Centre is { } centre ? Radial(box, centre) : Linear(box);
    }

    SKShader Linear(SKRect box)
    {
        var turn = Angle * MathF.PI / 180;
        var (x, y) = (MathF.Sin(turn), -MathF.Cos(turn));
        var half = (MathF.Abs(x) * box.Width + MathF.Abs(y) * box.Height) / 2;
        return SKShader.CreateLinearGradient(
            new SKPoint(box.MidX - x * half, box.MidY - y * half), new SKPoint(box.MidX + x * half, box.MidY + y * half), Colours, Stops, SKShaderTileMode.Clamp);
    }

    SKShader Radial(SKRect box, Vector2 centre)
    {
        var middle = new SKPoint(box.Left + centre.X * box.Width, box.Top + centre.Y * box.Height);
        var corner = new Vector2(Math.Max(centre.X, 1 - centre.X) * box.Width, Math.Max(centre.Y, 1 - centre.Y) * box.Height).Length();
        return SKShader.CreateRadialGradient(middle, Radius * box.Height ?? corner, Colours, Stops, SKShaderTileMode.Clamp);
    }

    /// <summary>Reads written colours; null when one of them is none.</summary>
    internal static Fill? OfColours(string text)
    {
        var (angle, centre, radius) = (180f, (Vector2?)null, (float?)null);
        var colours = new List<SKColor>();
        var stops = new List<float>();
        foreach (var part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (StyleSheet.FindColour(part) is { } colour)
            {
                colours.Add(colour);
                stops.Add(float.NaN);
            }
            else if (colours.Count > 0 && part.EndsWith('%') && Number(part[..^1]) is { } stop)
            {
                stops[^1] = stop / 100;
            }
            else if (colours.Count == 0 && Number(part) is { } turn)
            {
                angle = turn;
            }
            else if (colours.Count == 0 && part.Split(',') is [var x, var y, .. var rest] && Number(x) is { } across && Number(y) is { } down)
            {
                centre = new Vector2(across, down) / 100;
                radius = rest is [var reach] ? Number(reach) / 100 : null;
            }
            else
            {
                return null;
            }
        }
        for (var i = 0; i < stops.Count; i++)
        {
            if (float.IsNaN(stops[i]))
                stops[i] = stops.Count == 1 ? 0 : i / (stops.Count - 1f);
        }
        return colours.Count == 0 ? null : new Fill { Name = text, Colours = [.. colours], Stops = [.. stops], Angle = angle, Centre = centre, Radius = radius };
    }

    static float? Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    internal static Fill OfStops(string name, string stops, float angle = 180, Vector2? centre = null, float? radius = null)
    {
        var parts = stops.Split(',', StringSplitOptions.TrimEntries).Select(stop => stop.Split(' ')).ToArray();
        return new Fill
        {
            Name = name,
            Colours = [.. parts.Select(part => StyleSheet.Colour(part[0]))],
            Stops = [.. parts.Select(part => float.Parse(part[1], CultureInfo.InvariantCulture))],
            Angle = angle,
            Centre = centre,
            Radius = radius,
        };
    }
}

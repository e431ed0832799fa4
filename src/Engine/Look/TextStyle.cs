using System.Globalization;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>How letters look.</summary>
public sealed class TextStyle
{
    internal TextStyle()
    {
    }

    public string Name { get; init; } = "";

    public float Size { get; init; }

    public int Weight { get; init; }

    /// <summary>From line to line, in parts of the size.</summary>
    public float Line { get; init; }

    public SKColor? Colour { get; init; }

    public Fill? Gradient { get; init; }

    public Outline? Outline { get; init; }

    public Drop? Drop { get; init; }

    public static TextStyle Parse(string name) => StyleSheet.Text(name);
}

/// <summary>A line round each letter. Without a colour of its own it takes the lip of the box that the text stands in.</summary>
public sealed record Outline(float Width, SKColor? Colour)
{
    public static Outline Parse(string text)
    {
        var parts = text.Split(' ');
        return parts is [var width, var colour]
            ? new Outline(float.Parse(width, CultureInfo.InvariantCulture), Drop.ColourOf(colour))
            : throw new FormatException("expected a width and a colour, like \"3 #06304D\"");
    }
}

/// <summary>A copy of the letters beneath them.</summary>
public sealed record Drop(float X, float Y, float Blur, SKColor? Colour)
{
    public static Drop Parse(string text)
    {
        var parts = text.Split(' ');
        return parts is [var x, var y, var blur, var colour]
            ? new Drop(Number(x), Number(y), Number(blur), ColourOf(colour))
            : throw new FormatException("expected x, y, blur and colour, like \"0 3 0 #06304D\"");
    }

    internal static SKColor? ColourOf(string text) => text == "lip" ? null : StyleSheet.Colour(text);

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}

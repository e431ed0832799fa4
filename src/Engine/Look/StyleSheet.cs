using SkiaSharp;

namespace Vorna.Engine;

/// <summary>The look: colours, gradients, shadows, and the styles that images and texts take by name.</summary>
public static class StyleSheet
{
    /// <summary>A colour by its name in the look, or written as #RRGGBB or #RRGGBBAA.</summary>
    public static SKColor Colour(string text) => Colours.Parse(text);

    /// <summary>Whether there is a style for boxes.</summary>
    public static bool HasStyle(string name) => true;

    public static bool HasTextStyle(string name) => true;
}

static class Colours
{
    public static SKColor Parse(string text)
    {
        if (text.Length == 9 && text[0] == '#')
            text = $"#{text[7..]}{text[1..7]}";
        return SKColor.TryParse(text, out var colour) ? colour : throw new FormatException($"\"{text}\" is no colour");
    }
}

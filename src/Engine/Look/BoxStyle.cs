using System.Globalization;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A line round a box, inside its edge; written "5 gold-rim", or "5 dashed white".</summary>
public sealed record Stroke(float Width, Fill Fill, bool IsDashed = false)
{
    const string Dashed = "dashed ";

    public static Stroke Parse(string text)
    {
        var parts = text.Split(' ', 2);
        return parts.Length == 2 && float.TryParse(parts[0], CultureInfo.InvariantCulture, out var width)
            ? parts[1].StartsWith(Dashed, StringComparison.Ordinal) ? new Stroke(width, Fill.Parse(parts[1][Dashed.Length..]), IsDashed: true) : new Stroke(width, Fill.Parse(parts[1]))
            : throw new FormatException("expected a width and a colour, like \"4 white\"");
    }
}

/// <summary>How round the corners are: upper left, upper right, lower right, lower left. Written as a name of the look, one number or four.</summary>
public sealed record Corners(float UpperLeft, float UpperRight, float LowerRight, float LowerLeft, bool IsOval = false)
{
    public static readonly Corners Sharp = new(0, 0, 0, 0);

    public static Corners Parse(string text) => StyleSheet.Corners(text);

    public bool IsSharp => !IsOval && UpperLeft + UpperRight + LowerRight + LowerLeft == 0;

    internal Corners Mirrored => new(UpperRight, UpperLeft, LowerLeft, LowerRight, IsOval);

    /// <summary>The outline of a box; an inset makes it smaller with its corners still in parallel.</summary>
    public SKRoundRect Outline(SKRect box, float inset = 0)
    {
        var outline = new SKRoundRect();
        if (IsOval)
            outline.SetOval(box);
        else
            outline.SetRectRadii(box, [Corner(UpperLeft), Corner(UpperRight), Corner(LowerRight), Corner(LowerLeft)]);
        if (inset != 0)
            outline.Deflate(inset, inset);
        return outline;
    }

    static SKPoint Corner(float radius) => new(radius, radius);
}

/// <summary>Light or shade at the edge of a box. Without a colour of its own it takes the box's lip.</summary>
public sealed record Shadow(bool IsInner, float X, float Y, float Blur, SKColor? Colour)
{
    /// <summary>As a blur filter wants it.</summary>
    public float Sigma => Blur / 2;
}

/// <summary>Shadows in drawing order. Written as a name of the look, or one by one: "drop 0 5 0 lip; inner 0 3 0 #FFFFFF88".</summary>
public sealed class Shadows(string name, IReadOnlyList<Shadow> list)
{
    public static readonly Shadows None = new("none", []);

    public string Name => name;

    public IReadOnlyList<Shadow> List => list;

    public static Shadows Parse(string text) => StyleSheet.Shadows(text);

    internal static Shadows OfList(string name, string list) =>
        new(name, [.. list.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Select(One)]);

    static Shadow One(string text)
    {
        var parts = text.Split(' ');
        if (parts is not [("drop" or "inner") and var kind, var x, var y, var blur, var colour])
            throw new FormatException($"\"{text}\": expected a shadow like \"drop 0 5 0 #04203866\"");
        return new Shadow(kind == "inner", Number(x), Number(y), Number(blur), colour == "lip" ? null : StyleSheet.Colour(colour));
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}

/// <summary>A thin line inside a panel.</summary>
public sealed record Rimline(float Inset, float Width, SKColor Colour);

/// <summary>How a box looks. There is one object for one look, so that drawn boxes can be kept by it.</summary>
public sealed class BoxStyle
{
    internal BoxStyle()
    {
    }

    public string Name { get; init; } = "";

    public Fill? Fill { get; init; }

    public Corners Corners { get; init; } = Corners.Sharp;

    public Stroke? Stroke { get; init; }

    public Shadows Shadows { get; init; } = Shadows.None;

    /// <summary>The thick lower edge, and the outline of texts that stand in the box.</summary>
    public SKColor? Lip { get; init; }

    /// <summary>Texts in the box have this colour and no outline.</summary>
    public SKColor? Label { get; init; }

    /// <summary>The two white marks of light at the upper left.</summary>
    public bool Glint { get; init; }

    public Rimline? Rimline { get; init; }

    /// <summary>How much longer it is drawn than its box, so that its lower edge lies off the screen.</summary>
    public float Below { get; init; }

    public static BoxStyle Parse(string name) => StyleSheet.Box(name);

    /// <summary>The colour of a box that has nothing else.</summary>
    internal SKColor? PlainColour =>
        Fill is { Colours: [var colour] } && Corners.IsSharp && Stroke == null && Shadows.List.Count == 0 && Rimline == null && !Glint ? colour : null;

    /// <summary>How far it is drawn beyond its box.</summary>
    public SKRect Overhang
    {
        get
        {
            if (field != default)
                return field;
            var reach = new SKRect(0, 0, 0, Below);
            foreach (var shadow in Shadows.List.Where(shadow => !shadow.IsInner))
            {
                var blur = shadow.Blur * 1.4f;
                reach.Left = Math.Max(reach.Left, blur - shadow.X);
                reach.Top = Math.Max(reach.Top, blur - shadow.Y);
                reach.Right = Math.Max(reach.Right, blur + shadow.X);
                reach.Bottom = Math.Max(reach.Bottom, blur + shadow.Y + Below);
            }
            return field = reach;
        }
    }

    /// <summary>The same look on a screen that is read from right to left: a gradient that runs across begins where reading does, and corners change sides.</summary>
    internal BoxStyle Mirrored => field ??= Across == null && Corners == Corners.Mirrored ? this : new BoxStyle
    {
        Name = Name,
        Fill = Across is { } across ? new Fill { Name = across.Name, Colours = across.Colours, Stops = across.Stops, Angle = 270 } : Fill,
        Corners = Corners.Mirrored,
        Stroke = Stroke,
        Shadows = Shadows,
        Lip = Lip,
        Label = Label,
        Glint = Glint,
        Rimline = Rimline,
        Below = Below,
    };

    Fill? Across => Fill is { Centre: null, Angle: 90, Colours.Length: > 1 } ? Fill : null;

    /// <summary>The same look under a finger.</summary>
    public BoxStyle Pressed => field ??= new BoxStyle
    {
        Name = Name,
        Fill = Fill,
        Corners = Corners,
        Stroke = Stroke,
        Shadows = new Shadows("pressed", [new Shadow(false, 0, 2, 0, null), .. StyleSheet.Shadows("pressed").List]),
        Lip = Lip,
        Label = Label,
        Glint = Glint,
    };
}

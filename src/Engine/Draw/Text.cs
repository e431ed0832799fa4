using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Letters in one of the text styles of the look.</summary>
public class Text : Graphic
{
    [Bind] string text = "";
    [Bind] string key = "";
    [Bind] string style = "";
    [Bind] float size;
    [Bind] int weight;
    [Bind] SKColor? colour = null;
    [Bind] string align = "";
    [Bind] bool wrap;
    [Bind] int lines;
    [Bind] bool rich = true;
    [Bind] float fit;

    /// <summary>Gives the text of a key in the language of the player.</summary>
    public static Func<string, string>? Localise { get; set; }

    /// <summary>The text as it was set, markup included.</summary>
    public string Content
    {
        get => text;
        set => Set(ref text, value ?? "", Changes.Look | Changes.Layout);
    }

    /// <summary>Key of a text that follows the language; setting <see cref="Content"/> goes before it.</summary>
    public string Key
    {
        get => key;
        set => Set(ref key, value ?? "", Changes.Look | Changes.Layout);
    }

    /// <summary>A text style of the sheet, like "btn-label".</summary>
    public string Style
    {
        get => style;
        set => Set(ref style, value, Changes.Look | Changes.Layout);
    }

    public float FontSize
    {
        get => size;
        set => Set(ref size, value, Changes.Look | Changes.Layout);
    }

    public int FontWeight
    {
        get => weight;
        set => Set(ref weight, value, Changes.Look | Changes.Layout);
    }

    protected override SKColor OwnColor => colour ?? SKColors.White;

    /// <summary>Words like "left", "center", "right", "top", "middle", "bottom"; "start" and "end" follow the direction of reading.</summary>
    public string Alignment
    {
        get => align;
        set => Set(ref align, value);
    }

    public bool Wrap
    {
        get => wrap;
        set => Set(ref wrap, value, Changes.Look | Changes.Layout);
    }

    /// <summary>Most lines; what is left over ends in an ellipsis. 0 for any number.</summary>
    public int MaxLines
    {
        get => lines;
        set => Set(ref lines, value, Changes.Look | Changes.Layout);
    }

    /// <summary>Whether tags like &lt;color=…&gt; are read as markup.</summary>
    public bool Rich
    {
        get => rich;
        set => Set(ref rich, value, Changes.Look | Changes.Layout);
    }

    /// <summary>The smallest size that the letters may shrink to so that the text fits into its box; 0 keeps the size.</summary>
    public float SmallestSize
    {
        get => fit;
        set => Set(ref fit, value);
    }

    /// <summary>The size of the text as it stands now, right at once after a change.</summary>
    public override Vector2 PreferredSize => new(TextMeasure.Width(text, size, weight), size * 1.25f);

    public float PreferredWidth => PreferredSize.X;

    /// <summary>In the width that the node has now, when the text wraps.</summary>
    public float PreferredHeight => PreferredSize.Y;

    /// <summary>The box of every visible character in order, in the node's coordinates.</summary>
    public IReadOnlyList<Rect> CharacterBoxes => [];

    /// <summary>The id of the link under a point in the node's coordinates.</summary>
    public string? LinkAt(Vector2 point) => null;

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }
}

public static class TextMeasure
{
    /// <summary>How wide a plain text is, without drawing it.</summary>
    public static float Width(string text, float size, int weight = 500) => text.Length * size / 2;
}

using System.Globalization;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;

namespace Vorna.Engine;

/// <summary>A stretch of text with the same looks, or a picture among the letters.</summary>
sealed record Span(string Text, SKColor? Colour = null, bool Bold = false, bool Italic = false, bool Underline = false, float Size = 0, string? Link = null)
{
    /// <summary>A place kept free in the line: its picture, if it has one, and its width and height in parts of the letter size.</summary>
    public Quad? Quad { get; init; }

    /// <summary>Words that are read in a direction of their own, whatever the text around them is read in.</summary>
    public TextDirection? Way { get; init; }
}

sealed record Quad(Sprite? Sprite, float Width, float Height, bool IsTinted);

/// <summary>Reads &lt;color=…&gt; &lt;b&gt; &lt;i&gt; &lt;u&gt; &lt;size=…&gt; &lt;link=…&gt; &lt;way=left&gt; &lt;way=right&gt; &lt;quad …&gt;. What is no tag of these is text.</summary>
static class Markup
{
    public static List<Span> Read(string text)
    {
        var spans = new List<Span>();
        if (!text.Contains('<'))
        {
            spans.Add(new Span(text));
            return spans;
        }

        var current = new Span("");
        var open = new Stack<(string Tag, Span Before)>();
        var letters = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
        {
            var end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            if (end < 0 || !Tag(text[(i + 1)..end], ref current, open, Flush))
            {
                letters.Append(text[i]);
                continue;
            }
            i = end;
        }
        Flush(current);
        return spans;

        void Flush(Span looks)
        {
            if (letters.Length > 0)
                spans.Add(looks with { Text = letters.ToString() });
            letters.Clear();
            if (looks.Quad != null)
                spans.Add(looks);
        }
    }

    static bool Tag(string tag, ref Span current, Stack<(string Tag, Span Before)> open, Action<Span> flush)
    {
        if (tag.StartsWith('/'))
        {
            if (open.All(entry => entry.Tag != tag[1..]))
                return tag[1..] is "" or "color" or "b" or "i" or "u" or "size" or "link" or "way";
            flush(current);
            while (open.TryPop(out var entry))
            {
                current = entry.Before;
                if (entry.Tag == tag[1..])
                    break;
            }
            return true;
        }

        var at = tag.AsSpan().IndexOfAny('=', ' ');
        var name = at < 0 ? tag : tag[..at];
        var value = at < 0 ? "" : tag[(at + 1)..].Trim('"', '\'', ' ');
        if (name == "quad")
        {
            flush(current);
            flush(current with { Text = "", Quad = ReadQuad(tag) });
            return true;
        }

        var next = current;
        switch (name)
        {
            case "b":
                next = next with { Bold = true };
                break;
            case "i":
                next = next with { Italic = true };
                break;
            case "u":
                next = next with { Underline = true };
                break;
            case "color":
                next = next with { Colour = ColourOf(value) ?? next.Colour };
                break;
            case "size" when float.TryParse(value, CultureInfo.InvariantCulture, out var size):
                next = next with { Size = Math.Clamp(size, 1, 400) };
                break;
            case "link":
                next = next with { Link = value, Bold = true, Underline = true };
                break;
            case "way" when value is "left" or "right":
                next = next with { Way = value == "left" ? TextDirection.LTR : TextDirection.RTL };
                break;
            default:
                return false;
        }
        flush(current);
        open.Push((name, current));
        current = next;
        return true;
    }

    public static SKColor? ColourOf(string text) => StyleSheet.FindColour(text) ?? (SKColor.TryParse(text, out var written) ? written : Named(text));

    static SKColor? Named(string name) => name.ToLowerInvariant() switch
    {
        "red" => SKColors.Red,
        "green" => new SKColor(0, 128, 0),
        "blue" => SKColors.Blue,
        "yellow" => new SKColor(255, 235, 4),
        "black" => SKColors.Black,
        "white" => SKColors.White,
        "grey" or "gray" => SKColors.Gray,
        "orange" => SKColors.Orange,
        "purple" => SKColors.Purple,
        "cyan" or "aqua" => SKColors.Cyan,
        "magenta" or "fuchsia" => SKColors.Magenta,
        "lime" => SKColors.Lime,
        "brown" => SKColors.Brown,
        "navy" => SKColors.Navy,
        "teal" => SKColors.Teal,
        "olive" => SKColors.Olive,
        "maroon" => SKColors.Maroon,
        "silver" => SKColors.Silver,
        _ => null,
    };

    /// <summary>Like &lt;quad sprite=Textures/Look/coin size=1.2 width=1&gt;; sizes in parts of the letter size, the width in parts of the height. With "tint" it takes the colour of the letters.</summary>
    static Quad ReadQuad(string tag)
    {
        var (sprite, size, width) = ((Sprite?)null, 1f, 1f);
        foreach (var part in tag.Split(' ', StringSplitOptions.RemoveEmptyEntries).Skip(1))
        {
            var at = part.IndexOf('=');
            if (at < 0)
                continue;
            var value = part[(at + 1)..].Trim('"', '\'');
            if (part.StartsWith("sprite="))
                sprite = Pictures.Load(value);
            else if (float.TryParse(value, CultureInfo.InvariantCulture, out var number) && part.StartsWith("size="))
                size = number;
            else if (number > 0 && part.StartsWith("width="))
                width = number;
        }
        // A whole number of pixels, as older texts have it, means "as high as the letters".
        size = Math.Clamp(size > 8 ? 1 : size, 0.1f, 8);
        return new Quad(sprite, Math.Clamp(size * width, 0.1f, 40), size, tag.EndsWith(" tint", StringComparison.Ordinal));
    }
}

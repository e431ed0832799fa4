using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A part of the look that is drawn once and then only copied: a picture at the window's scale, and where it lies.</summary>
sealed class Drawn(SKImage image, float left, float top, float scale)
{
    public SKImage Image => image;

    /// <summary>The upper left corner, in the units of the node it was drawn for.</summary>
    public float Left => left;

    public float Top => top;

    /// <summary>Pixels per unit.</summary>
    public float Scale => scale;

    public long Bytes => (long)image.Width * image.Height * 4;

    public bool IsGone { get; set; }

    public long LastUse { get; set; }

    /// <summary>Draws into a new picture that covers an area of the node.</summary>
    public static Drawn Make(SKRect area, float scale, Action<SKCanvas> draw)
    {
        var left = MathF.Floor(area.Left * scale);
        var top = MathF.Floor(area.Top * scale);
        var width = Math.Max(1, (int)MathF.Ceiling(area.Right * scale - left));
        var height = Math.Max(1, (int)MathF.Ceiling(area.Bottom * scale - top));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        surface.Canvas.Translate(-left, -top);
        surface.Canvas.Scale(scale);
        draw(surface.Canvas);
        return new Drawn(surface.Snapshot(), left / scale, top / scale, scale);
    }
}

/// <summary>What has been drawn and may be needed again. When it grows too large, what was not shown for longest goes.</summary>
sealed class DrawnCache<TKey>(long limit) where TKey : notnull
{
    readonly Dictionary<TKey, Drawn> known = [];
    long bytes;

    public Drawn Get<TState>(TKey key, TState state, Func<TKey, TState, Drawn> draw)
    {
        if (!known.TryGetValue(key, out var drawn))
        {
            drawn = draw(key, state);
            known[key] = drawn;
            bytes += drawn.Bytes;
            if (bytes > limit)
                Shrink();
        }
        drawn.LastUse = Clock.Frame;
        return drawn;
    }

    void Shrink()
    {
        foreach (var (key, drawn) in known.OrderBy(entry => entry.Value.LastUse).ToArray())
        {
            if (bytes <= limit * 3 / 4 || drawn.LastUse >= Clock.Frame - 1)
                break;
            known.Remove(key);
            bytes -= drawn.Bytes;
            drawn.IsGone = true;
            drawn.Image.Dispose();
        }
    }
}

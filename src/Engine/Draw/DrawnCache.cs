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

    /// <summary>Draws into a new picture that covers an area of the node.</summary>
    public static Drawn Make(SKRect area, float scale, Action<SKCanvas> draw) => Make(area, scale, default, default, (canvas, _) => draw(canvas));

    /// <summary>Draws with so many columns and rows left out, and then repeats those at the middle as often.</summary>
    public static Drawn Make(SKRect area, float scale, SKSizeI same, SKPoint middle, Action<SKCanvas, SKSize> draw)
    {
        var left = MathF.Floor(area.Left * scale);
        var top = MathF.Floor(area.Top * scale);
        var width = Math.Max(1, (int)MathF.Ceiling(area.Right * scale - left));
        var height = Math.Max(1, (int)MathF.Ceiling(area.Bottom * scale - top));
        using var surface = Surface(width - same.Width, height - same.Height);
        surface.Canvas.Translate(-left, -top);
        surface.Canvas.Scale(scale);
        draw(surface.Canvas, new SKSize(same.Width / scale, same.Height / scale));
        var image = surface.Snapshot();
        if (same != default)
            image = Stretch(image, same, (int)(middle.X * scale - left) - same.Width / 2, (int)(middle.Y * scale - top) - same.Height / 2);
        return new Drawn(image, left / scale, top / scale, scale);
    }

    static SKImage Stretch(SKImage image, SKSizeI same, int column, int row)
    {
        using var small = image;
        using var surface = Surface(image.Width + same.Width, image.Height + same.Height);
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src };
        int[] fromX = [0, column, column + 1, image.Width], fromY = [0, row, row + 1, image.Height];
        int[] toX = [0, column, column + 1 + same.Width, surface.Canvas.DeviceClipBounds.Width], toY = [0, row, row + 1 + same.Height, surface.Canvas.DeviceClipBounds.Height];
        for (var y = 0; y < 3; y++)
        {
            for (var x = 0; x < 3; x++)
                surface.Canvas.DrawImage(small, new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]), new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]), SKSamplingOptions.Default, paint);
        }
        return surface.Snapshot();
    }

    static SKSurface Surface(int width, int height) => SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
}

/// <summary>
/// What has been drawn and may be needed again. When it grows too large, what was not shown for longest goes.
/// A page that is new asks for all its parts first, so that they are drawn side by side.
/// </summary>
sealed class DrawnCache<TKey>(long limit, Func<TKey, Drawn> draw) where TKey : notnull
{
    readonly Dictionary<TKey, Entry> known = [];
    long bytes;

    /// <summary>Begins to draw on a worker what will be shown soon.</summary>
    public void Ask(in TKey key)
    {
        if (known.ContainsKey(key))
            return;
        var wanted = key;
        known[key] = new Entry { Coming = Task.Run(() => draw(wanted)) };
    }

    /// <summary>Has it drawn on a worker and waits a while; says whether it is ready.</summary>
    public bool Await(in TKey key, TimeSpan patience)
    {
        Ask(key);
        return IsReady(key) || Task.WaitAny([known[key].Coming!], patience) == 0;
    }

    public bool IsReady(in TKey key) => known.TryGetValue(key, out var entry) && entry.Coming is null or { IsCompleted: true };

    public Drawn Get(in TKey key)
    {
        if (!known.TryGetValue(key, out var entry))
            known[key] = entry = new Entry { Drawn = draw(key) };
        else if (entry.Drawn == null)
            entry.Drawn = entry.Coming!.GetAwaiter().GetResult();
        entry.Coming = null;
        entry.LastUse = Clock.Frame;
        if (!entry.IsCounted)
        {
            entry.IsCounted = true;
            bytes += entry.Drawn!.Bytes;
            if (bytes > limit)
                Shrink();
        }
        return entry.Drawn!;
    }

    void Shrink()
    {
        foreach (var (key, entry) in known.Where(entry => entry.Value.IsCounted).OrderBy(entry => entry.Value.LastUse).ToArray())
        {
            if (bytes <= limit * 3 / 4 || entry.LastUse >= Clock.Frame - 1)
                break;
            known.Remove(key);
            bytes -= entry.Drawn!.Bytes;
            entry.Drawn.Image.Dispose();
        }
    }

    sealed class Entry
    {
        public Drawn? Drawn;
        public Task<Drawn>? Coming;
        public long LastUse;
        public bool IsCounted;
    }
}

using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A part of the look that is drawn once and then only copied: a picture at the window's scale, and where it lies.</summary>
public sealed class Drawn(SKImage image, float left, float top, float scale)
{
    /// <summary>So many pixels has a picture that can cover a window.</summary>
    const int Whole = 500_000;

    public SKImage Image => image;

    internal ImagePixels Pixels { get; } = new(image);

    /// <summary>The upper left corner, in the units of the node it was drawn for.</summary>
    public float Left => left;

    public float Top => top;

    /// <summary>Pixels per unit.</summary>
    public float Scale => scale;

    public long Bytes => (long)Pixels.Width * Pixels.Height * 4;

    /// <summary>Draws into a new picture that covers an area of the node.</summary>
    public static Drawn Make(SKRect area, float scale, Action<SKCanvas> draw) => Make(area, scale, default, default, (canvas, _) => draw(canvas));

    /// <summary>Draws with so many columns and rows left out, and then repeats those at the middle as often.</summary>
    public static Drawn Make(SKRect area, float scale, SKSizeI same, SKPoint middle, Action<SKCanvas, SKSize> draw)
    {
        var left = MathF.Floor(area.Left * scale);
        var top = MathF.Floor(area.Top * scale);
        var width = Math.Max(1, (int)MathF.Ceiling(area.Right * scale - left));
        var height = Math.Max(1, (int)MathF.Ceiling(area.Bottom * scale - top));
        using var surface = SKSurface.Create(new SKImageInfo(width - same.Width, height - same.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        surface.Canvas.Translate(-left, -top);
        surface.Canvas.Scale(scale);
        draw(surface.Canvas, new SKSize(same.Width / scale, same.Height / scale));
        var image = same == default ? surface.Snapshot()
            : Stretch(surface, same, (int)(middle.X * scale - left) - same.Width / 2, (int)(middle.Y * scale - top) - same.Height / 2);
        return new Drawn(Opaque(image), left / scale, top / scale, scale);
    }

    /// <summary>A picture without a clear spot hides what lies beneath it, and is shown faster when that is known.</summary>
    public static SKImage Opaque(SKImage image)
    {
        if (image.Width * image.Height < Whole)
            return image;
        using var pixels = image.PeekPixels();
        if (pixels.GetPixelSpan<uint>().ContainsAnyInRange(0u, 0xFEFFFFFFu))
            return image;
        using var opaque = pixels.WithAlphaType(SKAlphaType.Opaque);
        return SKImage.FromPixels(opaque, (_, _) => image.Dispose());
    }

    static SKImage Stretch(SKSurface surface, SKSizeI same, int column, int row)
    {
        using var small = surface.PeekPixels();
        var info = small.Info.WithSize(small.Width + same.Width, small.Height + same.Height);
        using var data = SKData.Create(info.BytesSize);
        var from = small.GetPixelSpan<uint>();
        var to = MemoryMarshal.Cast<byte, uint>(data.Span);
        for (var y = 0; y < info.Height; y++)
        {
            var line = to.Slice(y * info.Width, info.Width);
            if (y > row && y <= row + same.Height)
            {
                to.Slice(row * info.Width, info.Width).CopyTo(line);
                continue;
            }
            var source = from.Slice((y > row ? y - same.Height : y) * small.Width, small.Width);
            source[..column].CopyTo(line);
            line.Slice(column, same.Width).Fill(source[column]);
            source[column..].CopyTo(line[(column + same.Width)..]);
        }
        return SKImage.FromPixels(info, data, info.RowBytes);
    }
}

/// <summary>How large the window is, compared with one of 1080 x 1920 pixels. What is drawn for a small one takes less room, and so may less be kept.</summary>
static class WindowShare
{
    const float Least = 0.5f, Most = 2, Pixels = 1080 * 1920;

    static readonly AppStatic<float> share = new(static () => 1);

    public static float Value => share.Value;

    public static void Set(SKRectI window) => share.Value = Math.Clamp(window.Width * (float)window.Height / Pixels, Least, Most);
}

/// <summary>
/// What has been drawn and may be needed again. When it grows too large, what was not shown for longest goes.
/// A page that is new asks for all its parts first, so that they are drawn side by side.
/// </summary>
sealed class DrawnCache<TKey> where TKey : struct
{
    const long LargeBytes = (long)Graphic.LargeArea * 4;

    readonly long limit;
    readonly Func<TKey, Drawn> draw;
    readonly Dictionary<TKey, Entry> known = [];
    readonly Queue<Entry> asked = [];
    long bytes;

    public DrawnCache(long limit, Func<TKey, Drawn> draw)
    {
        (this.limit, this.draw) = (limit, draw);
        Leftovers.Caches.Add(PutAway);
    }

    long Limit => (long)(limit * WindowShare.Value);

    /// <summary>Begins to draw on a worker what will be shown soon.</summary>
    /// <param name="canWait">It may be shown some frames later, so that no frame draws it itself.</param>
    public void Ask(in TKey key, bool canWait = false)
    {
        if (known.ContainsKey(key))
            return;
        var entry = new Entry(key) { Coming = new Drawing<TKey>(key, draw, canWait), LastUse = Clock.Frame };
        known[key] = entry;
        asked.Enqueue(entry);
        entry.Coming.Begin();
        CountArrived();
    }

    /// <summary>Has it drawn on a worker and waits a while; says whether it is ready.</summary>
    public bool Await(in TKey key, TimeSpan patience)
    {
        Ask(key, canWait: true);
        return IsReady(key) || known[key].Coming!.Wait(patience);
    }

    /// <summary>It is seen, although nothing has to be drawn anew, and stays.</summary>
    public void Keep(in TKey key)
    {
        if (known.TryGetValue(key, out var entry) && entry.IsCounted)
            entry.LastUse = Clock.Frame;
    }

    public bool IsReady(in TKey key) => known.TryGetValue(key, out var entry) && entry.Coming is null or { IsDone: true };

    public Drawn Get(in TKey key)
    {
        if (!known.TryGetValue(key, out var entry))
            known[key] = entry = new Entry(key) { Coming = new Drawing<TKey>(key, draw, canWait: false), LastUse = Clock.Frame };
        if (entry.Coming is { IsDone: false } coming)
            Await(coming);
        if (entry.Coming is { } done && entry.LastUse == Clock.Frame)
            DrawingWork.Count(done.Work);
        entry.LastUse = Clock.Frame;
        Count(entry);
        CountArrived();
        return entry.Drawn!;
    }

    /// <summary>While a worker draws it, the frame takes others off the workers' hands.</summary>
    void Await(Drawing<TKey> coming)
    {
        coming.Execute();
        if (!coming.IsDone)
        {
            foreach (var entry in asked)
            {
                if (coming.IsDone)
                    return;
                if (entry.Coming is { CanWait: false } other)
                    other.Execute();
            }
        }
        coming.Wait(Timeout.InfiniteTimeSpan);
    }

    /// <summary>Also what was asked for and never shown takes room, and has to go some day.</summary>
    void CountArrived()
    {
        while (asked.TryPeek(out var entry) && entry.Coming is null or { IsDone: true })
        {
            asked.Dequeue();
            if (entry.Coming is null or { HasFailed: false })
                Count(entry);
        }
    }

    void Count(Entry entry)
    {
        if (entry.IsCounted)
            return;
        entry.Drawn ??= entry.Coming!.Result;
        entry.Coming = null;
        entry.IsCounted = true;
        bytes += entry.Drawn.Bytes;
        if (bytes > Limit)
            Shrink(Limit * 3 / 4);
    }

    /// <summary>Large pictures may come some frames late when their page comes back. For small ones its first frame would wait, so they have room of their own.</summary>
    void PutAway()
    {
        Shrink(Limit / 6, static entry => entry.IsLarge);
        Shrink(Limit / 8, static entry => !entry.IsLarge);
    }

    void Shrink(long most, Func<Entry, bool>? ofThose = null)
    {
        // Queries over pairs would have to be compiled for each kind of key, in the midst of the first frame that runs out of room.
        var kept = new List<Entry>(known.Count);
        var left = 0L;
        foreach (var entry in known.Values)
        {
            if (!entry.IsCounted || ofThose?.Invoke(entry) == false)
                continue;
            kept.Add(entry);
            left += entry.Drawn!.Bytes;
        }
        kept.Sort(static (one, other) => one.Rank.CompareTo(other.Rank));
        foreach (var entry in kept)
        {
            if (left <= most)
                break;
            if (entry.LastUse >= Clock.Frame - 1)
                continue;
            known.Remove(entry.Key);
            left -= entry.Drawn!.Bytes;
            bytes -= entry.Drawn.Bytes;
            entry.Drawn.Image.Dispose();
        }
    }

    sealed class Entry(TKey key)
    {
        public TKey Key => key;

        public Drawn? Drawn;
        public Drawing<TKey>? Coming;
        public long LastUse;
        public bool IsCounted;

        public bool IsLarge => Drawn!.Bytes >= LargeBytes;

        /// <summary>The lowest goes first. When a page opens, the small ones of the page before give little room back, and would all be missed on the way back.</summary>
        public long Rank => LastUse + (IsLarge ? 0 : 120);
    }
}

/// <summary>A picture that will be needed soon. Whoever comes first draws it: a worker, or the frame that can't wait for one.</summary>
sealed class Drawing<TKey>(TKey key, Func<TKey, Drawn> draw, bool canWait) where TKey : struct
{
    readonly ManualResetEventSlim isDone = new(false, 0);
    Drawn? drawn;
    ExceptionDispatchInfo? fault;
    int isTaken;

    /// <summary>It may be shown some frames later.</summary>
    public bool CanWait => canWait;

    public bool IsDone => isDone.IsSet;

    public bool HasFailed => fault != null;

    public DrawingWork.Share Work { get; private set; }

    public Drawn Result
    {
        get
        {
            fault?.Throw();
            return drawn!;
        }
    }

    public void Begin() => ThreadPool.QueueUserWorkItem(static drawing => drawing.Execute(), this, preferLocal: false);

    /// <summary>Draws it, unless somebody does so already.</summary>
    public void Execute()
    {
        if (Interlocked.Exchange(ref isTaken, 1) != 0)
            return;
        var begun = DrawingWork.Now;
        try
        {
            drawn = draw(key);
        }
        catch (Exception x)
        {
            fault = ExceptionDispatchInfo.Capture(x);
        }
        Work = DrawingWork.Since(begun);
        isDone.Set();
    }

    public bool Wait(TimeSpan patience) => isDone.Wait(patience);
}

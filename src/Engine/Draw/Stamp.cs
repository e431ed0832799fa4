using System.Buffers;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// Pictures in a recording that go straight into the window's pixels when it is played: the library takes at least twice as long to copy them.
/// Whoever draws in a layer can't show them there.
/// </summary>
sealed unsafe class Stamp(Bands bands) : SKDrawable
{
    readonly List<Picture> pictures = [];

    /// <summary>Where they are, in the units of the canvas.</summary>
    SKRect bounds;

    /// <summary>Shows it now, or when what is being recorded is played. The canvas keeps its matrix.</summary>
    public static void Show(SKCanvas canvas, in Picture picture)
    {
        if (Bands.Recording is not { } bands)
        {
            picture.Show(canvas);
        }
        else if (bands.Together is { } stamp)
        {
            stamp.pictures.Add(picture);
        }
        else
        {
            stamp = bands.NextStamp();
            stamp.pictures.Add(picture);
            stamp.Record(canvas);
        }
    }

    public void Record(SKCanvas canvas)
    {
        if (pictures.Count == 0)
            return;
        SKRect area = pictures[0].Seen;
        foreach (ref readonly var picture in CollectionsMarshal.AsSpan(pictures))
            area.Union(picture.Seen);
        var matrix = canvas.TotalMatrix;
        if (matrix.SkewX == 0 && matrix.SkewY == 0 && matrix.ScaleX > 0 && matrix.ScaleY > 0)
        {
            // Each change of the matrix would be repeated by all threads.
            bounds = new SKRect((area.Left - 1 - matrix.TransX) / matrix.ScaleX, (area.Top - 1 - matrix.TransY) / matrix.ScaleY,
                (area.Right + 1 - matrix.TransX) / matrix.ScaleX, (area.Bottom + 1 - matrix.TransY) / matrix.ScaleY);
            canvas.DrawDrawable(this, SKMatrix.Identity);
            return;
        }
        bounds = area;
        canvas.ResetMatrix();
        canvas.DrawDrawable(this, SKMatrix.Identity);
        canvas.SetMatrix(matrix);
    }

    public void Clear() => pictures.Clear();

    protected override SKRect OnGetBounds() => bounds;

    protected override void OnDraw(SKCanvas canvas)
    {
        var part = canvas.DeviceClipBounds;
        if (part.Width <= 0 || part.Height <= 0)
            return;
        var (first, row) = bands.Window;
        var window = (uint*)first;
        var isFree = window != null && canvas.IsClipRect;
        foreach (ref readonly var picture in CollectionsMarshal.AsSpan(pictures))
        {
            if (isFree)
                picture.Put(window, row, part);
            else
                picture.Show(canvas);
        }
    }

    /// <summary>A picture with its place in the window.</summary>
    /// <param name="turned">Makes its pixels; without that they are taken as they are.</param>
    public readonly struct Picture(in ImagePixels pixels, SKRectI seen, TurnedPixels? turned)
    {
        // It keeps the pixels.
        readonly ImagePixels pixels = pixels;

        public SKRectI Seen => seen;

        /// <summary>Lays it over what is in the window already, where the part reaches.</summary>
        public void Put(uint* window, int row, SKRectI part)
        {
            part = SKRectI.Intersect(part, seen);
            if (part.Width <= 0 || part.Height <= 0)
                return;
            if (turned is { } turning)
            {
                var line = stackalloc uint[part.Width];
                for (var y = part.Top; y < part.Bottom; y++)
                {
                    var (begin, end) = turning.Make(line, part.Left, part.Right, y);
                    Pixels.Lay(line + begin, window + (long)y * row + part.Left + begin, end - begin);
                }
                return;
            }
            for (var y = part.Top; y < part.Bottom; y++)
                Pixels.Lay(pixels.First + (long)(y - seen.Top) * pixels.Row + part.Left - seen.Left, window + (long)y * row + part.Left, part.Width);
        }

        /// <summary>Shows it where the window's pixels can't be reached, or only those of another shape than a rectangle.</summary>
        public void Show(SKCanvas canvas)
        {
            var matrix = canvas.TotalMatrix;
            canvas.ResetMatrix();
            if (turned == null)
                canvas.DrawImage(pixels.Image, seen.Left, seen.Top, SKSamplingOptions.Default);
            else
                ShowMade(canvas, SKRectI.Intersect(seen, canvas.DeviceClipBounds));
            canvas.SetMatrix(matrix);
        }

        void ShowMade(SKCanvas canvas, SKRectI part)
        {
            if (part.Width <= 0 || part.Height <= 0)
                return;
            var all = ArrayPool<uint>.Shared.Rent(part.Width * part.Height);
            all.AsSpan(0, part.Width * part.Height).Clear();
            fixed (uint* first = all)
            {
                Put(first - (long)part.Top * part.Width - part.Left, part.Width, part);
                using var made = new SKPixmap(new SKImageInfo(part.Width, part.Height, SKColorType.Bgra8888, SKAlphaType.Premul), (nint)first, part.Width * sizeof(uint));
                using var shown = SKImage.FromPixels(made);
                canvas.DrawImage(shown, part.Left, part.Top, SKSamplingOptions.Default);
            }
            ArrayPool<uint>.Shared.Return(all);
        }
    }
}

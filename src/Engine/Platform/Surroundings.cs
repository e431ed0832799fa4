using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// What is seen beside the canvas where the window has another shape: the place goes on there, without its things, and darker the farther away.
/// It follows the canvas slowly, and costs nothing while the edge of that stays as it is.
/// </summary>
public sealed class Surroundings : IDisposable
{
    /// <summary>Seconds between two steps.</summary>
    const double Pause = 0.1;

    readonly SKSurface window;
    readonly SKPixmap pixels;
    readonly SKColor distance;
    readonly Side[] sides;
    double next;

    public Surroundings(SKPixmap pixels, SKRectI canvas, SKColor distance)
    {
        (this.pixels, this.distance) = (pixels, distance);
        window = SKSurface.Create(pixels);
        var all = new Side[]
        {
            new(new SKRectI(0, 0, canvas.Left, pixels.Height), canvas.Left, 1, true),
            new(new SKRectI(canvas.Right, 0, pixels.Width, pixels.Height), canvas.Right - 1, -1, true),
            new(new SKRectI(0, 0, pixels.Width, canvas.Top), canvas.Top, 1, false),
            new(new SKRectI(0, canvas.Bottom, pixels.Width, pixels.Height), canvas.Bottom - 1, -1, false),
        };
        sides = [.. all.Where(side => side.Area is { Width: > 0, Height: > 0 })];
    }

    /// <summary>Says which parts of the window are new.</summary>
    public IReadOnlyList<SKRectI> Follow(double now)
    {
        if (now < next)
            return [];
        next = now + Pause;
        var changed = new List<SKRectI>();
        foreach (var side in sides)
        {
            if (!side.GoOn(pixels))
                continue;
            side.Draw(window.Canvas, pixels.ColorType, distance);
            changed.Add(side.Area);
        }
        return changed;
    }

    public void Dispose()
    {
        window.Dispose();
        pixels.Dispose();
    }

    /// <summary>One side of the window, with colours taken along the edge of the canvas at which it lies.</summary>
    /// <param name="inwards">Which way leads from there into the canvas: 1 or -1.</param>
    /// <param name="isBeside">It lies left or right of the canvas, not above or below.</param>
    sealed class Side(SKRectI area, int edge, int inwards, bool isBeside)
    {
        const int Cells = 40, Inset = 1;

        /// <summary>A cell's colour is the middle one of so many points in so many cells around it, so that a small thing at the edge leaves no streak.</summary>
        const int Points = 21, Around = 11;

        /// <summary>Each step goes this part of the way.</summary>
        const int Slowness = 4;

        /// <summary>A change smaller than this is left alone.</summary>
        const int Least = 8;

        /// <summary>How much of the place the distance covers, at the canvas and at the window's edge.</summary>
        const byte Near = 0x30, Far = 0xE0;

        readonly byte[] shown = new byte[Cells * 4];
        bool isMoving = true, isNew = true;

        public SKRectI Area => area;

        /// <summary>Moves the colours towards those of the canvas. Says whether any had to.</summary>
        public bool GoOn(SKPixmap pixels)
        {
            var least = isMoving ? 1 : Least;
            isMoving = false;
            for (var i = 0; i < shown.Length; i++)
            {
                var way = ColourAt(pixels, i / 4, i % 4) - shown[i];
                if (Math.Abs(way) < least)
                    continue;
                // At first there is nothing to come from, and black would be seen.
                shown[i] += (byte)(isNew ? way : way / Slowness is 0 ? Math.Sign(way) : way / Slowness);
                isMoving = true;
            }
            isNew = false;
            return isMoving;
        }

        int ColourAt(SKPixmap pixels, int cell, int colour)
        {
            var length = isBeside ? pixels.Height : pixels.Width;
            Span<byte> found = stackalloc byte[Points];
            for (var point = 0; point < Points; point++)
            {
                var place = cell + 0.5f + ((point + 0.5f) / Points - 0.5f) * Around;
                var along = Math.Clamp((int)(place * length / Cells), 0, length - 1);
                var (x, y) = isBeside ? (edge + inwards * Inset, along) : (along, edge + inwards * Inset);
                found[point] = pixels.GetPixelSpan<byte>()[y * pixels.RowBytes + x * 4 + colour];
            }
            found.Sort();
            return found[Points / 2];
        }

        public void Draw(SKCanvas canvas, SKColorType type, SKColor distance)
        {
            using var colours = SKImage.FromPixelCopy(new SKImageInfo(isBeside ? 1 : Cells, isBeside ? Cells : 1, type, SKAlphaType.Opaque), shown);
            var (from, to) = inwards > 0 ? (new SKPoint(area.Right, area.Bottom), new SKPoint(area.Left, area.Top)) : (new SKPoint(area.Left, area.Top), new SKPoint(area.Right, area.Bottom));
            if (isBeside)
                to.Y = from.Y;
            else
                to.X = from.X;
            using var shade = new SKPaint { Shader = SKShader.CreateLinearGradient(from, to, [distance.WithAlpha(Near), distance.WithAlpha(Far)], SKShaderTileMode.Clamp) };
            canvas.DrawImage(colours, area, new SKSamplingOptions(SKFilterMode.Linear));
            canvas.DrawRect(area, shade);
        }
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// Shows pictures that are turned or tinted. The library copies what lies straight quickly, but takes up to fifty times as long for these; so their
/// pixels are made here, smoothly.
/// </summary>
static class Turned
{
    /// <summary>What positions have room for: pixels of a picture on each side, and for one of the window.</summary>
    const int Longest = TurnedPixels.One / 4, MostShrunk = 1000;

    /// <summary>The drawing is kept for longer than a frame.</summary>
    public static bool IsOff { get; set; }

    /// <summary>Shows a picture; false when that is the library's business. The canvas keeps its matrix.</summary>
    /// <param name="place">From pixels of the picture to those of the window.</param>
    public static bool Show(SKCanvas canvas, in ImagePixels picture, in SKMatrix place, SKColor tint, float alpha)
    {
        if (IsOff)
            return false;
        // Half a pixel more on each side, where the edge fades.
        var reach = place.MapRect(new SKRect(-0.5f, -0.5f, picture.Width + 0.5f, picture.Height + 0.5f));
        SKRect clip = canvas.DeviceClipBounds;
        // What opens out of a point has no size at first, and no place either.
        if (!reach.IntersectsWith(clip))
            return true;
        var seen = SKRectI.Ceiling(SKRect.Intersect(reach, clip), outwards: true);
        if (seen.Width <= 0 || seen.Height <= 0)
            return true;
        if (!picture.CanBeRead || !place.TryInvert(out var back)
            || MathF.Abs(back.ScaleX) + MathF.Abs(back.SkewX) + MathF.Abs(back.SkewY) + MathF.Abs(back.ScaleY) > MostShrunk || Math.Max(picture.Width, picture.Height) > Longest)
            return false;
        Stamp.Show(canvas, new Stamp.Picture(picture, seen, new TurnedPixels(picture, back, tint, alpha)));
        return true;
    }
}

/// <summary>Makes the pixels of a picture as it is seen in the window when it lies turned or tinted.</summary>
readonly unsafe struct TurnedPixels(in ImagePixels picture, SKMatrix back, SKColor tint, float alpha)
{
    /// <summary>One, in the numbers that positions are counted with.</summary>
    public const int One = 1 << 16;

    const int Eight = 8;

    const ulong Four = 0x0001_0001_0001_0001;

    readonly uint* from = picture.First;
    readonly int width = picture.Width, height = picture.Height, row = picture.Row;

    /// <summary>What the four parts of a pixel are multiplied with after the weights of its neighbours, which make 255 together.</summary>
    readonly Vector128<uint> colour = Vector128.Create(Part(tint.Blue, tint, alpha), Part(tint.Green, tint, alpha), Part(tint.Red, tint, alpha), Part(255, tint, alpha));

    static uint Part(byte colour, SKColor tint, float alpha) => (uint)(257 * alpha * (tint.Alpha / 255f) * (colour / 255f) + 0.5f);

    /// <summary>Makes those of one of the window's rows from one column to another, and says where there are any.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public (int Begin, int End) Make(uint* line, int left, int right, int top)
    {
        var (stepX, stepY) = ((int)MathF.Round(back.ScaleX * One), (int)MathF.Round(back.SkewY * One));
        var (x, y) = (left + 0.5, top + 0.5);
        var startX = (back.ScaleX * x + back.SkewX * y + back.TransX - 0.5) * One;
        var startY = (back.SkewY * x + back.ScaleY * y + back.TransY - 0.5) * One;
        var (begin, end) = Within(Within((0, right - left), startX, stepX, -One + 1, width * (double)One - 1), startY, stepY, -One + 1, height * (double)One - 1);
        if (begin >= end)
            return default;
        // One more than nothing on the near side, so that no rounding ever reads before the picture.
        var (inner, outer) = Within(Within((begin, end), startX, stepX, 1, (width - 1) * (double)One - 1), startY, stepY, 1, (height - 1) * (double)One - 1);
        var (atX, atY) = ((int)Math.Floor(startX + (double)begin * stepX), (int)Math.Floor(startY + (double)begin * stepY));
        if (!Avx2.IsSupported || outer - inner < Eight)
            inner = outer = end;
        else
            MixEights(line + inner, outer - inner, atX + (inner - begin) * stepX, atY + (inner - begin) * stepY, stepX, stepY);
        Mix(line + begin, inner - begin, atX, atY, stepX, stepY);
        Mix(line + outer, end - outer, atX + (outer - begin) * stepX, atY + (outer - begin) * stepY, stepX, stepY);
        return (begin, end);
    }

    void Mix(uint* line, int count, int atX, int atY, int stepX, int stepY)
    {
        for (var pixel = 0; pixel < count; pixel++, atX += stepX, atY += stepY)
        {
            var (across, along) = (atX >> 8 & 255, atY >> 8 & 255);
            var both = across * along + 255 >> 8;
            var above = Vector128.WidenLower(Vector128.CreateScalar(Two(atX >> 16, atY >> 16)).AsByte());
            var below = Vector128.WidenLower(Vector128.CreateScalar(Two(atX >> 16, (atY >> 16) + 1)).AsByte());
            var sum = above * Vector128.Create((ulong)(255 - across - along + both) * Four, (ulong)(across - both) * Four).AsUInt16()
                + below * Vector128.Create((ulong)(along - both) * Four, (ulong)both * Four).AsUInt16();
            var mixed = Vector128.ShiftRightLogical((Vector128.WidenLower(sum) + Vector128.WidenUpper(sum) + Vector128.Create(128u)) * colour, 16);
            var bytes = Vector128.Narrow(mixed, mixed);
            line[pixel] = Vector128.Narrow(bytes, bytes).AsUInt32().ToScalar();
        }
    }

    /// <summary>The same, eight at a time, where all neighbours are in the picture.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void MixEights(uint* line, int count, int atX, int atY, int stepX, int stepY)
    {
        var eight = Vector256.Create(0, 1, 2, 3, 4, 5, 6, 7);
        var (xs, ys) = (Vector256.Create(atX) + eight * stepX, Vector256.Create(atY) + eight * stepY);
        var full = Vector256.Create(255);
        // Bytes are multiplied with signs, so that half of 255 is missing.
        var middle = Vector256.Create((ushort)(255 * 128 + 128));
        var narrow = Vector128.Narrow(colour, colour);
        var tint = Vector256.Create(narrow, narrow);
        var places = stackalloc uint[Eight];
        for (var pixel = 0; ; pixel += Eight)
        {
            // The last ones may be made twice.
            if (count - pixel is var left && left < Eight)
            {
                (xs, ys) = (xs - Vector256.Create((Eight - left) * stepX), ys - Vector256.Create((Eight - left) * stepY));
                pixel = count - Eight;
            }
            var (across, along) = (Vector256.ShiftRightLogical(xs, 8) & full, Vector256.ShiftRightLogical(ys, 8) & full);
            var both = Vector256.ShiftRightLogical(across * along + full, 8);
            var parts = full - across - along + both | Vector256.ShiftLeft(across - both, 8) | Vector256.ShiftLeft(along - both, 16) | Vector256.ShiftLeft(both, 24);
            (Vector256.ShiftRightLogical(ys, 16) * row + Vector256.ShiftRightLogical(xs, 16)).AsUInt32().Store(places);
            var one = Avx2.HorizontalAdd(Two(places, parts, Vector256.Create(0, 0, 0, 0, 1, 1, 1, 1)), Two(places + 2, parts, Vector256.Create(2, 2, 2, 2, 3, 3, 3, 3)));
            var other = Avx2.HorizontalAdd(Two(places + 4, parts, Vector256.Create(4, 4, 4, 4, 5, 5, 5, 5)), Two(places + 6, parts, Vector256.Create(6, 6, 6, 6, 7, 7, 7, 7)));
            var made = Avx2.PackUnsignedSaturate(Avx2.MultiplyHigh(one.AsUInt16() + middle, tint).AsInt16(), Avx2.MultiplyHigh(other.AsUInt16() + middle, tint).AsInt16());
            Avx2.PermuteVar8x32(made.AsInt32(), Vector256.Create(0, 4, 1, 5, 2, 6, 3, 7)).AsUInt32().Store(line + pixel);
            if (pixel + Eight >= count)
                return;
            (xs, ys) = (xs + Vector256.Create(Eight * stepX), ys + Vector256.Create(Eight * stepY));
        }
    }

    /// <summary>Two pixels, each made of four neighbours; sums of two of these lie beside each other.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Vector256<short> Two(uint* places, Vector256<int> parts, Vector256<int> which)
    {
        var (above, below) = ((ulong)from, (ulong)(from + row));
        var one = Avx2.Blend(Neighbours(above, places[0]), Neighbours(below, places[0]), 0b1100);
        var other = Avx2.Blend(Neighbours(above, places[1]), Neighbours(below, places[1]), 0b1100_0000);
        var all = Avx2.Shuffle(Avx2.Blend(one, other, 0b1111_0000).AsByte(),
            Vector256.Create((byte)0, 4, 8, 12, 1, 5, 9, 13, 2, 6, 10, 14, 3, 7, 11, 15, 0, 4, 8, 12, 1, 5, 9, 13, 2, 6, 10, 14, 3, 7, 11, 15));
        return Avx2.MultiplyAddAdjacent(Avx2.PermuteVar8x32(parts, which).AsByte(), (all ^ Vector256.Create((byte)128)).AsSByte());

        static Vector256<uint> Neighbours(ulong first, uint place) => Avx2.BroadcastScalarToVector256((ulong*)(first + (ulong)place * sizeof(uint))).AsUInt32();
    }

    /// <summary>Two neighbours at the edge; beyond it there is nothing.</summary>
    ulong Two(int x, int y) => (uint)y >= (uint)height ? 0
        : ((uint)x < (uint)width ? from[(long)y * row + x] : 0) | (ulong)((uint)(x + 1) < (uint)width ? from[(long)y * row + x + 1] : 0) << 32;

    /// <summary>The columns in which a position that grows by steps lies between two ends.</summary>
    static (int Begin, int End) Within((int Begin, int End) columns, double start, double step, double least, double most)
    {
        if (step == 0)
            return start < least || start > most ? (columns.End, columns.End) : columns;
        var (one, other) = ((least - start) / step, (most - start) / step);
        var (first, last) = (Math.Clamp(Math.Min(one, other), -One, One), Math.Clamp(Math.Max(one, other), -One, One));
        return (Math.Max(columns.Begin, (int)Math.Ceiling(first)), Math.Min(columns.End, (int)Math.Floor(last) + 1));
    }
}

using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// Shows pictures that are turned or tinted. The library copies what lies straight in no time, but takes up to fifty times as long for these; so their
/// pixels are made here, smoothly, and then lie straight in the window. What is recorded for several threads has them made by all of these.
/// </summary>
static unsafe class Turned
{
    /// <summary>Rooms for pixels, which all pictures of a frame share. What finds none is left to the library.</summary>
    const int Room = 1 << 20, MostRooms = 6;

    /// <summary>One, in the numbers that positions are counted with.</summary>
    const int One = 1 << 16;

    /// <summary>What these numbers have room for: pixels of a picture on each side, and for one of the window.</summary>
    const int Longest = One / 4, MostShrunk = 1000;

    const int Outside = -2 * Longest;

    static readonly List<nint> rooms = [];
    static int room, taken;

    /// <summary>What the threads that draw have to do first; null while everything is drawn at once.</summary>
    public static List<Work>? Recorded { get; set; }

    /// <summary>The drawing is kept for longer than a frame.</summary>
    public static bool IsOff { get; set; }

    /// <summary>Nothing of the last frame is needed any more.</summary>
    public static void Begin() => (room, taken) = (0, 0);

    /// <summary>Gives the rooms back.</summary>
    public static void Forget()
    {
        foreach (var pixels in rooms)
            NativeMemory.Free(pixels);
        rooms.Clear();
        Begin();
    }

    /// <summary>Shows a picture; false when that is the library's business. The canvas keeps its matrix.</summary>
    /// <param name="place">From pixels of the picture to those of the window.</param>
    public static bool Show(SKCanvas canvas, SKImage image, in SKMatrix place, SKColor tint, SKPaint? paint)
    {
        if (IsOff)
            return false;
        // Half a pixel more on each side, where the edge fades.
        var reach = place.MapRect(new SKRect(-0.5f, -0.5f, image.Width + 0.5f, image.Height + 0.5f));
        SKRect clip = canvas.DeviceClipBounds;
        // What opens out of a point has no size at first, and no place either.
        if (!reach.IntersectsWith(clip))
            return true;
        var seen = SKRectI.Ceiling(SKRect.Intersect(reach, clip), outwards: true);
        if (seen.Width <= 0 || seen.Height <= 0)
            return true;
        if (image.ColorType != SKColorType.Bgra8888 || image.AlphaType == SKAlphaType.Unpremul || !place.TryInvert(out var back)
            || MathF.Abs(back.ScaleX) + MathF.Abs(back.SkewX) + MathF.Abs(back.SkewY) + MathF.Abs(back.ScaleY) > MostShrunk || Math.Max(image.Width, image.Height) > Longest)
            return false;
        if (Take(seen.Width * seen.Height) is not { } to)
            return false;
        using var from = image.PeekPixels();
        if (from == null)
            return false;
        var work = new Work((uint*)from.GetPixels(), image.Width, image.Height, from.RowBytes / sizeof(uint), (uint*)to, seen, back, tint);
        using var pixels = new SKPixmap(new SKImageInfo(seen.Width, seen.Height, SKColorType.Bgra8888, SKAlphaType.Premul), to, seen.Width * sizeof(uint));
        using var shown = SKImage.FromPixels(pixels);
        var matrix = canvas.TotalMatrix;
        canvas.ResetMatrix();
        if (Recorded == null)
        {
            work.Do();
        }
        else
        {
            work.Share(Recorded);
            // Nobody sees it there, but the recording holds its pixels: whoever has the picture may let it go meanwhile.
            canvas.DrawImage(image, Outside, Outside, SKSamplingOptions.Default);
        }
        canvas.DrawImage(shown, seen.Left, seen.Top, SKSamplingOptions.Default, paint);
        canvas.SetMatrix(matrix);
        return true;
    }

    static nint? Take(int count)
    {
        if (count > Room)
            return null;
        if (taken + count > Room)
            (room, taken) = (room + 1, 0);
        if (room == MostRooms)
        {
            room--;
            taken = Room;
            return null;
        }
        if (room == rooms.Count)
            rooms.Add(NativeMemory.Take(Room * sizeof(uint)));
        var start = rooms[room] + (nint)taken * sizeof(uint);
        taken += count;
        return start;
    }

    /// <summary>One picture, to be turned into a rectangle of the window.</summary>
    public readonly struct Work(uint* from, int width, int height, int row, uint* to, SKRectI seen, SKMatrix back, SKColor tint)
    {
        /// <summary>So many pixels does a thread make at a time.</summary>
        const int Portion = 1 << 15;

        const ulong Four = 0x0001_0001_0001_0001;

        public void Share(List<Work> all)
        {
            var lines = Math.Max(1, Portion / seen.Width);
            for (var top = seen.Top; top < seen.Bottom; top += lines)
                all.Add(new Work(from, width, height, row, to + (long)(top - seen.Top) * seen.Width, seen with { Top = top, Bottom = Math.Min(seen.Bottom, top + lines) }, back, tint));
        }

        public void Do()
        {
            var (right, down) = ((int)MathF.Round(back.ScaleX * One), (int)MathF.Round(back.SkewY * One));
            // Full colour is 256, so that nothing gets lost.
            var colour = Vector128.Create(Vector128.Create((ushort)Full(tint.Blue), Full(tint.Green), Full(tint.Red), 256, 0, 0, 0, 0).AsUInt64().ToScalar()).AsUInt16();
            for (var line = 0; line < seen.Height; line++)
            {
                var pixels = to + (long)line * seen.Width;
                var (x, y) = (seen.Left + 0.5, seen.Top + line + 0.5);
                var startX = (back.ScaleX * x + back.SkewX * y + back.TransX - 0.5) * One;
                var startY = (back.SkewY * x + back.ScaleY * y + back.TransY - 0.5) * One;
                var (begin, end) = Within(Within((0, seen.Width), startX, right, -One + 1, width * (double)One - 1), startY, down, -One + 1, height * (double)One - 1);
                new Span<uint>(pixels, Math.Min(begin, seen.Width)).Clear();
                if (begin >= end)
                {
                    new Span<uint>(pixels, seen.Width).Clear();
                    continue;
                }
                new Span<uint>(pixels + end, seen.Width - end).Clear();
                // One more than nothing on the near side, so that no rounding ever reads before the picture.
                var (inner, outer) = Within(Within((begin, end), startX, right, 1, (width - 1) * (double)One - 1), startY, down, 1, (height - 1) * (double)One - 1);
                if (inner >= outer)
                    inner = outer = end;
                var (atX, atY) = ((int)Math.Floor(startX + (double)begin * right), (int)Math.Floor(startY + (double)begin * down));
                for (var column = begin; column < end; column++, atX += right, atY += down)
                {
                    Vector128<ushort> above, below;
                    if (column >= inner && column < outer)
                    {
                        var pixel = from + (long)(atY >> 16) * row + (atX >> 16);
                        above = Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)pixel).AsByte());
                        below = Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)(pixel + row)).AsByte());
                    }
                    else
                    {
                        above = Vector128.WidenLower(Vector128.CreateScalar(Two(atX >> 16, atY >> 16)).AsByte());
                        below = Vector128.WidenLower(Vector128.CreateScalar(Two(atX >> 16, (atY >> 16) + 1)).AsByte());
                    }
                    var (across, along) = (atX >> 8 & 255, atY >> 8 & 255);
                    var both = Vector128.ShiftRightLogical(above * Vector128.Create((ushort)(256 - along)) + below * Vector128.Create((ushort)along), 8)
                        * Vector128.Create((ulong)(256 - across) * Four, (ulong)across * Four).AsUInt16();
                    var mixed = Vector128.ShiftRightLogical(both + Vector128.Shuffle(both.AsUInt64(), Vector128.Create(1UL, 1UL)).AsUInt16(), 8);
                    mixed = Vector128.ShiftRightLogical(mixed * colour, 8);
                    pixels[column] = Vector128.Narrow(mixed, mixed).AsUInt32().ToScalar();
                }
            }
        }

        static ushort Full(byte part) => (ushort)(part + (part >> 7));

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
}

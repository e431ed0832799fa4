using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Where the pixels of a picture lie, for whoever reads them without the library. They stay as long as the picture.</summary>
readonly unsafe struct ImagePixels
{
    public ImagePixels(SKImage image)
    {
        (Image, Width, Height, IsOpaque) = (image, image.Width, image.Height, image.AlphaType == SKAlphaType.Opaque);
        if (image.ColorType != SKColorType.Bgra8888 || image.AlphaType == SKAlphaType.Unpremul)
            return;
        using var map = image.PeekPixels();
        if (map == null)
            return;
        First = (uint*)map.GetPixels();
        Row = map.RowBytes / sizeof(uint);
    }

    public SKImage Image { get; }

    // The library takes longer to tell these than a small picture to be recorded.
    public int Width { get; }

    public int Height { get; }

    /// <summary>It lets nothing through.</summary>
    public bool IsOpaque { get; }

    public uint* First { get; }

    /// <summary>From one row to the next.</summary>
    public int Row { get; }

    public bool CanBeRead => First != null;
}

static unsafe class Pixels
{
    /// <summary>
    /// Lays a row of pixels over others, with the same result as the library, which takes more than twice as long: it reads also what lies beneath
    /// something that lets nothing through.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Lay(uint* from, uint* to, int count)
    {
        var several = Vector<uint>.Count;
        var pixel = 0;
        for (; pixel <= count - several; pixel += several)
            Lay(Vector.Load(from + pixel), to + pixel);
        if (pixel == count)
            return;
        if (count >= several)
        {
            // The last ones once more, without those that lie there already.
            var last = count - several;
            Lay(Vector.Load(from + last) & Vector.GreaterThanOrEqual(Vector<uint>.Indices, new Vector<uint>((uint)(pixel - last))), to + last);
            return;
        }
        for (; pixel < count; pixel++)
            to[pixel] = Over(new Vector<uint>(from[pixel]), new Vector<uint>(to[pixel]))[0];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Lay(Vector<uint> over, uint* to)
    {
        if (Vector.GreaterThanOrEqualAll(over, new Vector<uint>(0xFF000000)))
            Vector.Store(over, to);
        else if (over != Vector<uint>.Zero)
            Vector.Store(Over(over, Vector.Load(to)), to);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector<uint> Over(Vector<uint> over, Vector<uint> below)
    {
        var redBlue = new Vector<uint>(0x00FF00FF);
        var left = new Vector<uint>(256) - Vector.ShiftRightLogical(over, 24);
        var both = Vector.AsVectorUInt16(left | Vector.ShiftLeft(left, 16));
        var one = Vector.AsVectorUInt32(Vector.ShiftRightLogical(Vector.AsVectorUInt16(below & redBlue) * both, 8));
        var other = Vector.AndNot(Vector.AsVectorUInt32(Vector.ShiftRightLogical(Vector.AsVectorUInt16(below), 8) * both), redBlue);
        return Vector.AsVectorUInt32(Vector.AddSaturate(Vector.AsVectorByte(over), Vector.AsVectorByte(one | other)));
    }
}

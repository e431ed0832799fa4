using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Turns bytes from somewhere else into a picture. What is none, or far too large, is refused before it takes memory.</summary>
public static class PictureDecoder
{
    /// <summary>Nothing on the screen shows more; a larger picture is scaled down.</summary>
    const int LargestSide = 2048;

    const long MostPixels = 128_000_000;
    const long MostDecoded = 8192 * 4096;
    const long ManyPixels = 4_000_000;

    static readonly Lock oneLargeAtATime = new();

    public static Texture Decode(byte[] bytes, string name, int largestSide = LargestSide)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("This is no picture");
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        var scale = Math.Min(1f, (float)largestSide / Math.Max(width, height));

        // Photos can be decoded smaller than they are; other pictures only as a whole.
        var size = scale < 1 ? codec.GetScaledDimensions(scale) : codec.Info.Size;
        var pixels = (long)size.Width * size.Height;
        if (width <= 0 || height <= 0 || (long)width * height > MostPixels || pixels > MostDecoded)
            throw new InvalidDataException($"A picture of {width} × {height} pixels is too large");
        if (pixels < ManyPixels)
            return Decode(codec, size, largestSide, name);
        lock (oneLargeAtATime)
            return Decode(codec, size, largestSide, name);
    }

    static Texture Decode(SKCodec codec, SKSizeI size, int largestSide, string name)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
            throw new InvalidDataException($"The picture is damaged: {result}");

        var scale = Math.Min(1f, (float)largestSide / Math.Max(size.Width, size.Height));
        if (scale == 1 && codec.EncodedOrigin == SKEncodedOrigin.TopLeft)
            return new Texture(SKImage.FromBitmap(bitmap), name);
        return new Texture(Upright(bitmap, scale, codec.EncodedOrigin), name);
    }

    /// <summary>Phones store photos as the sensor lay, and note how to turn them.</summary>
    static SKImage Upright(SKBitmap bitmap, float scale, SKEncodedOrigin origin)
    {
        var (width, height) = (Math.Max(1, (int)(bitmap.Width * scale)), Math.Max(1, (int)(bitmap.Height * scale)));
        var (angle, mirrored) = origin switch
        {
            SKEncodedOrigin.TopRight => (0, true),
            SKEncodedOrigin.BottomRight => (180, false),
            SKEncodedOrigin.BottomLeft => (180, true),
            SKEncodedOrigin.LeftTop => (90, true),
            SKEncodedOrigin.RightTop => (90, false),
            SKEncodedOrigin.RightBottom => (270, true),
            SKEncodedOrigin.LeftBottom => (270, false),
            _ => (0, false),
        };
        var isAcross = angle % 180 != 0;
        using var surface = SKSurface.Create(bitmap.Info.WithSize(isAcross ? height : width, isAcross ? width : height));
        surface.Canvas.Translate(surface.Canvas.DeviceClipBounds.Width / 2f, surface.Canvas.DeviceClipBounds.Height / 2f);
        surface.Canvas.RotateDegrees(angle);
        surface.Canvas.Scale(mirrored ? -1 : 1, 1);
        using var image = SKImage.FromBitmap(bitmap);
        surface.Canvas.DrawImage(image, SKRect.Create(-width / 2f, -height / 2f, width, height), Texture.Smooth);
        return surface.Snapshot();
    }
}

using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Turns bytes from somewhere else into a picture. What is none, or far too large, is refused before it takes memory.</summary>
public static class PictureDecoder
{
    /// <summary>Nothing on the screen shows more; a larger picture is scaled down.</summary>
    const int LargestSide = 2048;

    const long MostPixels = 64_000_000;

    public static Texture Decode(byte[] bytes, string name, int largestSide = LargestSide)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("This is no picture");
        var info = codec.Info;
        if (info.Width <= 0 || info.Height <= 0 || (long)info.Width * info.Height > MostPixels)
            throw new InvalidDataException($"A picture of {info.Width} × {info.Height} pixels is too large");

        using var bitmap = new SKBitmap(new SKImageInfo(info.Width, info.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
            throw new InvalidDataException($"The picture is damaged: {result}");

        var scale = Math.Min(1f, (float)largestSide / Math.Max(info.Width, info.Height));
        if (scale == 1)
            return new Texture(SKImage.FromBitmap(bitmap), name);
        var size = bitmap.Info.WithSize(Math.Max(1, (int)(info.Width * scale)), Math.Max(1, (int)(info.Height * scale)));
        using var smaller = bitmap.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return new Texture(SKImage.FromBitmap(smaller), name);
    }
}

/*
 * Loads vector and raster files as images, puts images together, scales them and encodes them as
 * PNG. What is composed or scaled goes through the private Draw, which makes a surface of the
 * wanted size, lets a callback paint on it and returns a snapshot. Input that yields no picture
 * raises InvalidDataException, which GoodsPack gathers as a fault.
 */
using SkiaSharp;
using Svg.Skia;

namespace Vorna.AssetPack;

/// <summary>Drawings become pictures in their own size.</summary>
static class Drawing
{
    public static SKImage Draw(string file) => Path.GetExtension(file) == ".svg" ? DrawText(File.ReadAllText(file)) : SKImage.FromEncodedData(file) ?? throw new InvalidDataException($"{file} is no picture");

    public static SKImage DrawText(string text)
    {
        using var svg = new SKSvg();
        var drawing = svg.FromSvg(text) ?? throw new InvalidDataException("no drawing that can be read");
        var box = drawing.CullRect;
        return Draw((int)MathF.Round(box.Width), (int)MathF.Round(box.Height), canvas =>
        {
            // The bounds of a drawing need not begin at zero: with a left edge of -10 everything
            // moves 10 to the right, so that nothing is cut off.
            canvas.Translate(-box.Left, -box.Top);
            canvas.DrawPicture(drawing);
        });
    }

    /// <summary>Several pictures in one, from left to right.</summary>
    public static SKImage Row(IReadOnlyList<SKImage> images)
    {
        // Lower pictures keep to the top, with transparent pixels beneath them. Max throws on an
        // empty list, so there has to be at least one picture.
        return Draw(images.Sum(image => image.Width), images.Max(image => image.Height), canvas =>
        {
            var left = 0;
            foreach (var image in images)
            {
                canvas.DrawImage(image, left, 0, SKSamplingOptions.Default);
                left += image.Width;
            }
        });
    }

    public static SKImage Scale(SKImage image, int width)
    {
        // Multiplying before dividing keeps the ratio in whole numbers, rounded down: 600 by 301
        // at width 400 gives 200.
        var height = image.Height * width / image.Width;
        return Draw(width, height, canvas => canvas.DrawImage(image, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));
    }

    /// <summary>Pictures over each other, each in its place and cut to round corners.</summary>
    public static SKImage Layers(int width, int height, params IReadOnlyList<(SKImage Image, SKRect Place, float Radius)> layers) => Draw(width, height, canvas =>
    {
        foreach (var (image, place, radius) in layers)
        {
            // Save and Restore limit the clip to this layer; without them it would cut the later
            // ones too.
            canvas.Save();
            if (radius > 0)
            {
                using var shape = new SKRoundRect(place, radius);
                canvas.ClipRoundRect(shape, antialias: true);
            }
            canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.Restore();
        }
    });

    public static byte[] Png(SKImage image)
    {
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    static SKImage Draw(int width, int height, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(surface.Canvas);
        return surface.Snapshot();
    }
}

using System.Text.RegularExpressions;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>
/// A movement as sheets of pictures: one for each tenth of a second in which something looks different, with the time on it. Any test can be filmed: VORNA_FILM=3, beside a
/// folder in VORNA_PICTURES, keeps the first three sheets of each; a part of one stands between <see cref="Begin"/> and <see cref="End"/>.
/// </summary>
public static class Film
{
    const int Columns = 8, Rows = 3, Width = 240, Gap = 4;

    static readonly int mostSheets = int.TryParse(Environment.GetEnvironmentVariable("VORNA_FILM"), out var most) ? most : 0;

    static string? film;
    static double begun, next, every;
    static int sheets, pictures;
    static SKSurface? sheet;
    static byte[] last = [];

    public static bool AreWanted => mostSheets > 0 && Hand.Pictures != null;

    /// <param name="step">Seconds from one picture to the next.</param>
    public static void Begin(string name, double step = 0.1)
    {
        End();
        if (AreWanted)
            (film, every, begun, next, sheets, last) = (name, step, Clock.RealTime, Clock.RealTime, 0, []);
    }

    public static void End()
    {
        Keep();
        film = null;
    }

    /// <summary>After each frame.</summary>
    internal static void Look()
    {
        // The test has begun a clock of its own.
        if (Clock.RealTime < begun)
            (begun, next) = (Clock.RealTime, Clock.RealTime);
        if (film == null || sheets == mostSheets || Clock.RealTime < next)
            return;
        next = Clock.RealTime + every - 1e-6;
        var root = Scene.Current.Root;
        using var picture = Painter.Picture(root, Width / root.Size.X);
        using (var pixels = picture.PeekPixels())
        {
            if (pixels.GetPixelSpan().SequenceEqual(last))
                return;
            last = pixels.GetPixelSpan().ToArray();
        }
        Add(picture);
    }

    static void Add(SKImage picture)
    {
        var (width, height) = (picture.Width + Gap, picture.Height + Gap);
        sheet ??= SKSurface.Create(new SKImageInfo(width * Columns, height * Rows));
        var (x, y) = (pictures % Columns * width, pictures / Columns * height);
        sheet.Canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
        using var font = new SKFont(SKTypeface.Default, 13);
        using var white = new SKPaint { Color = SKColors.White };
        using var red = new SKPaint { Color = SKColors.Red };
        sheet.Canvas.DrawRect(x, y, 34, 15, white);
        sheet.Canvas.DrawText($"{Clock.RealTime - begun:0.0}", x + 2, y + 12, SKTextAlign.Left, font, red);
        if (++pictures == Columns * Rows)
            Keep();
    }

    static void Keep()
    {
        if (sheet == null)
            return;
        Directory.CreateDirectory(Hand.Pictures!);
        using (var image = sheet.Snapshot())
        using (var data = image.Encode(SKEncodedImageFormat.Jpeg, 88))
            File.WriteAllBytes(Path.Combine(Hand.Pictures!, $"{Regex.Replace(film!, @"\W+", "-")}-{++sheets}.jpg"), data.ToArray());
        sheet.Dispose();
        (sheet, pictures) = (null, 0);
    }
}

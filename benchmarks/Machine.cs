using System.Numerics;
using SkiaSharp;

namespace Vorna.Benchmarks;

/// <summary>
/// How fast this machine is now, compared with the one that the budgets were made on. It does a small piece of what a window takes: letters, shrunk pictures,
/// gradients, shadows, and boxes that are arranged. Nothing of the engine is in it, so that slow code of ours is never taken for a slow machine.
/// </summary>
static class Machine
{
    const int Tries = 5, WarmUps = 40;

    /// <summary>Milliseconds that the piece takes on that machine when it has nothing else to do.</summary>
    const double Usual = 21;

    static readonly SKTypeface face = SKTypeface.FromFile(Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "assets", "Fonts"), "*Bold.ttf").Order(StringComparer.Ordinal).First());
    static readonly SKSurface surface = SKSurface.Create(new SKImageInfo(540, 960, SKColorType.Bgra8888, SKAlphaType.Premul));
    static readonly SKImage picture = MakePicture();
    static int warmUps;

    /// <summary>2 on a machine on which everything takes twice as long.</summary>
    public static double Slowness()
    {
        for (; warmUps < WarmUps; warmUps++)
            Work();
        var times = new double[Tries];
        for (var i = 0; i < Tries; i++)
        {
            var begun = Processor.Milliseconds;
            Work();
            times[i] = Processor.Milliseconds - begun;
        }
        Array.Sort(times);
        return times[Tries / 2] / Usual;
    }

    static void Work()
    {
        Draw(surface.Canvas);
        Arrange(new Box(6), Vector2.Zero);
    }

    static void Draw(SKCanvas canvas)
    {
        canvas.Clear(SKColors.White);
        using var paint = new SKPaint { IsAntialias = true };
        for (var line = 0; line < 24; line++)
        {
            using var font = new SKFont(face, 20 + line * 0.37f);
            canvas.DrawText($"{line}: who plays after this song?", 10, 40 * line, SKTextAlign.Left, font, paint);
            canvas.DrawImage(picture, SKRect.Create(400, 40 * line, 90 + line, 60), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6);
        for (var box = 0; box < 6; box++)
        {
            var area = SKRect.Create(30, 160 * box, 480, 120);
            paint.MaskFilter = blur;
            canvas.DrawRoundRect(area, 30, 30, paint);
            paint.MaskFilter = null;
            using var colours = SKShader.CreateLinearGradient(new SKPoint(0, area.Top), new SKPoint(0, area.Bottom), [SKColors.Teal, SKColors.Gold], SKShaderTileMode.Clamp);
            paint.Shader = colours;
            canvas.DrawRoundRect(area, 30, 30, paint);
            paint.Shader = null;
        }
    }

    static float Arrange(Box box, Vector2 at)
    {
        var length = 0f;
        foreach (var child in box.Children.Values.OrderBy(static child => child.Order))
            length += Arrange(child, at + new Vector2(length, box.Order));
        box.Place = at;
        return length + box.Order;
    }

    static SKImage MakePicture()
    {
        using var large = SKSurface.Create(new SKImageInfo(512, 512));
        Draw(large.Canvas, 512);
        return large.Snapshot();

        static void Draw(SKCanvas canvas, int side)
        {
            using var paint = new SKPaint();
            for (var spot = 0; spot < side; spot += 8)
            {
                paint.Color = new SKColor((byte)spot, (byte)(spot * 3), 90);
                canvas.DrawRect(spot, spot / 2, 40, side, paint);
            }
        }
    }

    sealed class Box
    {
        public Box(int depth)
        {
            Order = depth * 7 % 5;
            for (var child = 0; child < 5 && depth > 1; child++)
                Children[$"box {child}"] = new Box(depth - 1);
        }

        public int Order { get; }

        public Vector2 Place { get; set; }

        public Dictionary<string, Box> Children { get; } = [];
    }
}

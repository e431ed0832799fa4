using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A ring that runs out, clockwise from the top.</summary>
public sealed class CountdownRing : Graphic
{
    [Bind] float amount = 1;
    [Bind] float width = 12;

    /// <summary>What lies below, where time has run out.</summary>
    [Bind] readonly SKColor groove = new(0x04, 0x20, 0x38, 0x99);

    /// <summary>The part that is left, 1 to 0.</summary>
    public float Amount
    {
        get => amount;
        set => Set(ref amount, Math.Clamp(value, 0, 1));
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        var inset = width * 0.75f;
        var box = SKRect.Create(inset, inset, size.Width - inset * 2, size.Height - inset * 2);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeCap = SKStrokeCap.Round,
            StrokeWidth = width * 1.17f,
            Color = groove.WithAlpha((byte)(groove.Alpha * alpha)),
        };
        canvas.DrawOval(box, paint);
        if (amount <= 0)
            return;
        paint.StrokeWidth = width;
        paint.Color = Color.WithAlpha((byte)(Color.Alpha * alpha));
        canvas.DrawArc(box, -90, 360 * amount, false, paint);
    }
}

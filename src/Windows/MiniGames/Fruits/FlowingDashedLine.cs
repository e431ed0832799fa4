using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A dashed line along the longer side of its node, whose dashes can flow.</summary>
public sealed class FlowingDashedLine : Graphic
{
    [Bind] readonly float dashLength = 26;
    [Bind] readonly float gapLength = 24;
    [Bind] readonly float lineWidth = 12;

    /// <summary>Units in a second; with a minus it flows back.</summary>
    [Bind] readonly float flowSpeed;

    float offset;

    float Period => Math.Max(dashLength + gapLength, 1);

    protected override void OnUpdate()
    {
        // It only pleases: while nobody plays it comes to rest.
        if (flowSpeed == 0 || Pointer.IsAtRest)
            return;
        offset = (offset + flowSpeed * Clock.FrameTime) % Period;
        Node.Report(Changes.Look);
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        var brush = Brush(alpha);
        (brush.Style, brush.StrokeWidth, brush.StrokeCap) = (SKPaintStyle.Stroke, lineWidth, SKStrokeCap.Round);
        var isUpright = size.Height > size.Width;
        var length = isUpright ? size.Height : size.Width;
        for (var from = offset - Period; from < length; from += Period)
        {
            var (start, end) = (Math.Max(from, 0), Math.Min(from + dashLength, length));
            if (end <= start)
                continue;
            if (isUpright)
                canvas.DrawLine(size.Width / 2, start, size.Width / 2, end, brush);
            else
                canvas.DrawLine(start, size.Height / 2, end, size.Height / 2, brush);
        }
        (brush.Style, brush.StrokeWidth) = (SKPaintStyle.Fill, 0);
    }
}

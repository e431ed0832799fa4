using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A band of light that runs over the picture beneath it now and then, only where the picture has something to see. While nobody touches the screen it rests.</summary>
public sealed class Gleam : Graphic
{
    const float Run = 0.9f, Pause = 2.6f;

    /// <summary>Of the picture's width.</summary>
    const float BandWidth = 0.5f;

    static readonly SKColor[] band = [SKColors.Transparent, SKColors.White.WithAlpha(190), SKColors.Transparent];

    float time, place = 1;

    /// <summary>The picture whose shape it keeps to.</summary>
    public Image? Picture { get; set; }

    protected internal override void OnUpdate()
    {
        if (Pointer.IsAtRest && place >= 1)
            return;
        time = (time + Clock.FrameTime) % (Run + Pause);
        var next = Math.Min(1, time / Run);
        if (next == place)
            return;
        place = next;
        Node.Report(Changes.Look);
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (place >= 1 || (Picture?.OverrideSprite ?? Picture?.Sprite) is not { Texture.IsDisposed: false } shape)
            return;
        var area = SKRect.Create(size);
        canvas.SaveLayer(area, null);
        shape.Texture.Draw(canvas, shape.Area, Picture!.KeepAspect ? area.AspectFit(new SKSize(shape.Width, shape.Height)) : area);
        var left = size.Width * (place * (1 + BandWidth) - BandWidth);
        using var light = SKShader.CreateLinearGradient(new SKPoint(left, 0), new SKPoint(left + size.Width * BandWidth, size.Height * 0.3f), band, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, BlendMode = SKBlendMode.SrcIn, Color = SKColors.White.WithAlpha((byte)(255 * alpha)) };
        canvas.DrawRect(area, paint);
        canvas.Restore();
    }
}

using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Gives a figure another colour as long as this is enabled.</summary>
public sealed class SkeletonColorChange : Component
{
    [Bind] readonly Skeleton? target = null;
    [Bind] readonly SKColor color = SKColors.White;

    SKColor tempColor;

    protected override void OnCreated() => tempColor = target?.Color ?? default;

    protected override void OnEnabled() => target?.Color = color;

    protected override void OnDisabled() => target?.Color = tempColor;
}

/// <summary>Shows a blurred copy of a picture: a head behind a seat, a cover behind its room.</summary>
public sealed class GaussianHandle : Component
{
    const int Size = 256;

    /// <summary>Three rounds of 1, 1.6 and 2.2, as one.</summary>
    const float Blur = 2.9f;

    Texture? buffer;

    /// <summary>In the picture's own proportions, but small: nothing of it is sharp any more.</summary>
    public void RenderBlur(Texture source)
    {
        var scale = Math.Min(1, (float)Size / Math.Max(source.Width, source.Height));
        var (width, height) = (Math.Max(1, (int)(source.Width * scale)), Math.Max(1, (int)(source.Height * scale)));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(Blur, Blur, SKShaderTileMode.Clamp) };
        surface.Canvas.DrawImage(source.Image, SKRect.Create(width, height), Texture.Smooth, paint);
        ReleaseTexture();
        buffer = new Texture(surface.Snapshot(), source.Name);
        GetComponent<RawImage>()!.Texture = buffer;
    }

    protected override void OnDestroyed() => ReleaseTexture();

    void ReleaseTexture()
    {
        buffer?.Dispose();
        buffer = null;
    }
}

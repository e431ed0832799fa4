using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A texture, or the part of it that lies in <see cref="UvRect"/>.</summary>
public class RawImage : Graphic
{
    [Bind] Texture? texture = null;
    Rect uvRect = new(0, 0, 1, 1);

    /// <inheritdoc cref="Image.Sprite"/>
    public Texture? Texture
    {
        get => texture;
        set
        {
            AwaitNothing();
            Set(ref texture, value, Changes.Look | Changes.Layout);
        }
    }

    /// <summary>The part that is shown, in parts of the texture's size from its lower left corner.</summary>
    public Rect UvRect
    {
        get => uvRect;
        set => Set(ref uvRect, value);
    }

    public override Vector2 PreferredSize => texture == null ? Vector2.Zero : new Vector2(texture.Width, texture.Height);

    public void SetNativeSize()
    {
        if (texture != null)
            Node.Size = PreferredSize;
    }

    /// <summary>The shown part in pixels of the texture, with y down.</summary>
    private protected SKRect PartOf(Texture shown) => new(
        uvRect.X * shown.Width, (1 - uvRect.Y - uvRect.Height) * shown.Height, (uvRect.X + uvRect.Width) * shown.Width, (1 - uvRect.Y) * shown.Height);

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (texture is not { IsDisposed: false } shown)
            return;
        shown.ShownAt = Clock.Frame;
        var part = PartOf(shown);
        var matrix = canvas.TotalMatrix;

        var isShrunk = matrix.ScaleX * size.Width < part.Width || matrix.ScaleY * size.Height < part.Height;
        if (!isShrunk && (matrix.SkewX != 0 || matrix.SkewY != 0) && part.Width == shown.Width && part.Height == shown.Height
            && Turned.Show(canvas, new ImagePixels(shown.Image), matrix.PreConcat(SKMatrix.CreateScale(size.Width / shown.Width, size.Height / shown.Height)), Color, alpha))
            return;
        canvas.DrawImage(shown.Image, part, SKRect.Create(size), Texture.Smooth, PictureBrush(alpha));
    }
}

using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A texture, or the part of it that lies in <see cref="UvRect"/>.</summary>
public class RawImage : Graphic
{
    static readonly AppStatic<DrawnCache<Key>> drawings = new(static () => new DrawnCache<Key>(16 << 20, static key => key.Draw()));

    [Bind] Texture? texture = null;
    Rect uvRect = new(0, 0, 1, 1);
    Key? former;

    public Texture? Texture
    {
        get => texture;
        set => Set(ref texture, value, Changes.Look | Changes.Layout);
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

    /// <summary>Whether it is cut to the largest circle that fits.</summary>
    private protected virtual bool IsCut => false;

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (texture is not { IsDisposed: false } shown || size is not { Width: > 0, Height: > 0 })
            return;
        var key = KeyOf(shown, size);
        var (part, isShrunk) = (PartOf(shown), IsShrunk(PartOf(shown), size));
        if (IsCut || isShrunk && key == former)
        {
            Show(canvas, drawings.Value.Get(key), alpha);
            return;
        }
        former = key;
        var image = shown.Image;
        var matrix = canvas.TotalMatrix;
        if (!isShrunk && (matrix.SkewX != 0 || matrix.SkewY != 0) && part.Width == image.Width && part.Height == image.Height
            && ShowTurned(canvas, image, matrix.PreConcat(SKMatrix.CreateScale(size.Width / image.Width, size.Height / image.Height)), Color, alpha))
            return;
        canvas.DrawImage(image, part, SKRect.Create(size), new SKSamplingOptions(SKFilterMode.Linear, isShrunk ? SKMipmapMode.Nearest : SKMipmapMode.None), PictureBrush(alpha));
    }

    /// <summary>Making a picture smaller takes long, so one that stays as it is is made smaller once.</summary>
    bool IsShrunk(SKRect part, SKSize size) => size.Width * PictureScale < part.Width || size.Height * PictureScale < part.Height;

    private protected override void Ask(SKSize size)
    {
        if (texture is { IsDisposed: false } shown && size is { Width: > 0, Height: > 0 } && IsCut)
            drawings.Value.Ask(KeyOf(shown, size));
    }

    Key KeyOf(Texture shown, SKSize size) => new(shown, SKRectI.Round(PartOf(shown)), size.Width, size.Height, PictureScale, IsCut);

    readonly record struct Key(Texture Texture, SKRectI Part, float Width, float Height, float Scale, bool IsCut)
    {
        public Drawn Draw()
        {
            var (texture, part, box, isCut) = (Texture, Part, SKRect.Create(Width, Height), IsCut);
            var radius = Math.Min(Width, Height) / 2;
            var circle = new SKRect(box.MidX - radius, box.MidY - radius, box.MidX + radius, box.MidY + radius);
            return Drawn.Make(isCut ? circle : box, Scale, canvas =>
            {
                using var shape = isCut ? new SKRoundRect(circle, radius) : null;
                if (shape != null)
                    canvas.ClipRoundRect(shape, antialias: true);
                texture.Draw(canvas, part, box);
            });
        }
    }
}

using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A texture, or the part of it that lies in <see cref="UvRect"/>.</summary>
public class RawImage : Graphic
{
    [Bind] Texture? texture;
    Rect uvRect = new(0, 0, 1, 1);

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

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }
}

using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

public enum ImageType
{
    Simple,
    Sliced,
    Tiled,
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,
    Radial,
}

/// <summary>A picture, a box in one of the styles of the look, or both: the picture lies on the box.</summary>
public class Image : Graphic
{
    [Bind] Sprite? sprite;
    [Bind] string style = "";
    [Bind] string fill = "";
    [Bind] string radius = "";
    [Bind] string stroke = "";
    [Bind] string shadow = "";
    [Bind] ImageType type;
    [Bind] FillMethod fillMethod;
    [Bind] float fillAmount = 1;
    [Bind] bool aspect;

    Sprite? overrideSprite;

    public Sprite? Sprite
    {
        get => sprite;
        set => Set(ref sprite, value, Changes.Look | Changes.Layout);
    }

    /// <summary>Shown in place of the picture while it is set.</summary>
    public Sprite? OverrideSprite
    {
        get => overrideSprite;
        set => Set(ref overrideSprite, value, Changes.Look | Changes.Layout);
    }

    /// <summary>A component style of the sheet, like "btn green".</summary>
    public string Style
    {
        get => style;
        set => Set(ref style, value);
    }

    /// <summary>A colour or gradient of the look in place of the style's own; the same holds for the next ones.</summary>
    public string Fill
    {
        get => fill;
        set => Set(ref fill, value);
    }

    public string Radius
    {
        get => radius;
        set => Set(ref radius, value);
    }

    public string Stroke
    {
        get => stroke;
        set => Set(ref stroke, value);
    }

    public string Shadow
    {
        get => shadow;
        set => Set(ref shadow, value);
    }

    public ImageType Type
    {
        get => type;
        set => Set(ref type, value);
    }

    public FillMethod FillMethod
    {
        get => fillMethod;
        set => Set(ref fillMethod, value);
    }

    /// <summary>The part that a filled image shows, 0 to 1.</summary>
    public float FillAmount
    {
        get => fillAmount;
        set => Set(ref fillAmount, Math.Clamp(value, 0, 1));
    }

    public bool KeepAspect
    {
        get => aspect;
        set => Set(ref aspect, value);
    }

    public override Vector2 PreferredSize => (overrideSprite ?? sprite) is { } shown ? new Vector2(shown.Width, shown.Height) : Vector2.Zero;

    /// <summary>Makes the node as large as the picture.</summary>
    public void SetNativeSize()
    {
        if ((overrideSprite ?? sprite) != null)
            Node.Size = PreferredSize;
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }
}

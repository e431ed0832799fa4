using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

public enum ImageType
{
    Simple,

    /// <summary>The edges of the sprite keep their size.</summary>
    Sliced,
    Tiled,

    /// <summary>Only a part is shown: progress, waiting times.</summary>
    Filled,
}

public enum FillMethod
{
    /// <summary>From the side where reading begins.</summary>
    Horizontal,

    /// <summary>From below.</summary>
    Vertical,

    /// <summary>Clockwise from above.</summary>
    Radial,
}

/// <summary>
/// A box in one of the styles of the look, a picture, or both: then the picture lies on the box. Without a box the shadow is that of the picture,
/// and the radius cuts the picture's corners. An image with nothing but a colour is a plain area.
/// </summary>
public class Image : Graphic
{
    const float SheetArea = 1080 * 1900;

    static readonly AppStatic<Caches> caches = new(static () => new Caches());

    [Bind] Sprite? sprite;
    [Bind] BoxStyle? style;
    [Bind] Fill? fill;
    [Bind] Corners? radius;
    [Bind] Stroke? stroke;
    [Bind] Shadows? shadow;
    [Bind] bool? glint = null;
    [Bind] ImageType type;
    [Bind] FillMethod fillMethod;
    [Bind] float fillAmount = 1;
    [Bind] bool aspect;
    [Bind] bool cover;
    [Bind] float tile;
    [Bind] Fill? gradient;

    Sprite? overrideSprite;
    BoxStyle? box;
    bool isPressed;
    BoxKey? formerBox;
    PictureKey? formerPicture, opaquePicture;

    /// <summary>A new one takes the place also of what is still being fetched for it.</summary>
    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            AwaitNothing();
            Set(ref sprite, value, Changes.Look | Changes.Layout);
        }
    }

    /// <summary>Shown in place of the picture while it is set.</summary>
    public Sprite? OverrideSprite
    {
        get => overrideSprite;
        set
        {
            AwaitNothing();
            Set(ref overrideSprite, value, Changes.Look | Changes.Layout);
        }
    }

    /// <summary>A component style of the sheet, like "btn green".</summary>
    public string Style
    {
        get => style?.Name ?? "";
        set => SetBox(ref style, value, StyleSheet.Box);
    }

    /// <summary>A colour or gradient in place of the style's own; the same holds for the next ones.</summary>
    public string Fill
    {
        get => fill?.Name ?? "";
        set => SetBox(ref fill, value, StyleSheet.Fill);
    }

    public string Radius
    {
        set => SetBox(ref radius, value, StyleSheet.Corners);
    }

    public string Stroke
    {
        set => SetBox(ref stroke, value, Engine.Stroke.Parse);
    }

    public string Shadow
    {
        get => shadow?.Name ?? "";
        set => SetBox(ref shadow, value, StyleSheet.Shadows);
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

    /// <summary>How wide a tile is; 0 for the picture's own width.</summary>
    public float TileWidth
    {
        get => tile;
        set => Set(ref tile, value);
    }

    /// <summary>Colours that run over the picture and tint it.</summary>
    public string Gradient
    {
        get => gradient?.Name ?? "";
        set => Set(ref gradient, value.Length > 0 ? Engine.Fill.Parse(value) : null);
    }

    public bool KeepAspect
    {
        get => aspect;
        set => Set(ref aspect, value);
    }

    /// <summary>Keeps the picture's shape and fills the whole box; what does not fit is cut off.</summary>
    public bool Covers
    {
        get => cover;
        set => Set(ref cover, value);
    }

    /// <summary>Whether it looks as under a finger.</summary>
    public bool IsPressed
    {
        get => isPressed;
        set => Set(ref isPressed, value);
    }

    /// <summary>The style with all that replaces a part of it.</summary>
    public BoxStyle Box => box ??= style != null && fill == null && radius == null && stroke == null && shadow == null && glint == null
        ? style
        : StyleSheet.Box(style, fill, radius, stroke, shadow, glint);

    Sprite? Shown => overrideSprite ?? sprite;

    bool HasBox => style != null || fill != null || stroke != null;

    public override Vector2 PreferredSize => Shown is { } shown ? new Vector2(shown.Width, shown.Height) : Vector2.Zero;

    public override SKRect Overhang => style != null || shadow != null ? Box.Overhang : SKRect.Empty;

    /// <summary>Between the round corners above and below.</summary>
    protected internal override SKRect Solid(SKSize size)
    {
        if (!IsOpaque)
            return SKRect.Empty;
        var corners = Box.Corners;
        var (top, bottom) = (Math.Max(corners.UpperLeft, corners.UpperRight), size.Height - Math.Max(corners.LowerLeft, corners.LowerRight));
        return top < bottom ? new SKRect(0, top, size.Width, bottom) : SKRect.Empty;
    }

    /// <summary>Nothing shines through, but for round corners.</summary>
    public bool IsOpaque =>
        type != ImageType.Filled && Color.Alpha == 255 && !Box.Corners.IsOval && (HasBox
            ? Box.Fill is { IsOpaque: true } && Box.Stroke is null or { Fill.IsOpaque: true }
            : Shown is { Texture.IsDisposed: false } shown ? !aspect && shadow == null && (shown.Texture.IsOpaque || IsKnownOpaque(shown)) : HasColor);

    /// <summary>Of a drawing that is known only once it has been made into pixels.</summary>
    bool IsKnownOpaque(Sprite shown) => opaquePicture != null && opaquePicture == PictureKeyOf(shown, new SKSize(Node.Rect.Width, Node.Rect.Height));

    /// <summary>Makes the node as large as the picture.</summary>
    public void SetNativeSize()
    {
        if (Shown != null)
            Node.Size = PreferredSize;
    }

    void SetBox<T>(ref T? field, string name, Func<string, T> find) where T : class
    {
        var value = string.IsNullOrEmpty(name) ? null : find(name);
        if (field == value)
            return;
        field = value;
        box = null;
        // Texts inside take their outline from the box.
        Node?.Report(Changes.Look | Changes.Place);
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (size.Width <= 0 || size.Height <= 0)
            return;
        var isFilled = type == ImageType.Filled;
        if (isFilled && fillAmount <= 0)
            return;
        if (isFilled && fillAmount < 1)
        {
            // A bar keeps its round ends: it is drawn shorter, not cut.
            if (HasBox && Shown == null && fillMethod == FillMethod.Horizontal)
            {
                var width = Math.Max(size.Width * fillAmount, Math.Min(size.Height, size.Width));
                PaintBox(canvas, new SKSize(width, size.Height), alpha, Node.ReadsFromRight ? size.Width - width : 0);
                return;
            }
            canvas.Save();
            Cut(canvas, size);
        }

        if (HasBox)
            PaintBox(canvas, size, alpha, 0);
        if (Shown is { Texture.IsDisposed: false } shown)
            PaintPicture(canvas, shown, size, alpha);
        else if (!HasBox && HasColor)
            PaintArea(canvas, size, alpha);

        if (isFilled && fillAmount < 1)
            canvas.Restore();
    }

    void PaintBox(SKCanvas canvas, SKSize size, float alpha, float left)
    {
        if (IsSheet(size))
            canvas.DrawRect(0, 0, size.Width, size.Height, Brush(Box.PlainColour!.Value, alpha));
        else
            Show(canvas, Get(caches.Value.Boxes, BoxKeyOf(size), size, ref formerBox), alpha, left);
    }

    /// <summary>A plain colour over the whole screen, often far beyond its edges, would be a large picture to keep for nothing.</summary>
    bool IsSheet(SKSize size) => size.Width * size.Height >= SheetArea && !HasColor && !isPressed && Box.PlainColour != null;

    BoxKey BoxKeyOf(SKSize size)
    {
        var look = isPressed ? Box.Pressed : Box;
        return new(Node.ReadsFromRight ? look.Mirrored : look, size.Width, size.Height, PictureScale);
    }

    void PaintPicture(SKCanvas canvas, Sprite shown, SKSize size, float alpha)
    {
        var key = PictureKeyOf(shown, size);
        // Until what replaces it is drawn, the picture itself is seen.
        if (shown == overrideSprite && sprite != null)
            formerPicture ??= PictureKeyOf(sprite, size);
        var drawn = Get(caches.Value.Pictures, key, size, ref formerPicture);
        opaquePicture = !IsComing && drawn is { Pixels.IsOpaque: true } ? key : null;
        Show(canvas, drawn, alpha);
    }

    PictureKey PictureKeyOf(Sprite shown, SKSize size) =>
        new(shown, size.Width, size.Height, PictureScale, type == ImageType.Filled ? ImageType.Simple : type, aspect, cover, tile, HasBox ? null : shadow, radius, gradient, TurnsRound(shown));

    /// <summary>Signs for back, on and send point the other way on a screen that is read from right to left.</summary>
    bool TurnsRound(Sprite shown) => Direction.RightToLeft && PointsAcross(shown.Name) && Node.MirrorsInside;

    static bool PointsAcross(string name) =>
        name.StartsWith("Textures/Icons/caret-", StringComparison.Ordinal)
        || name.StartsWith("Textures/Icons/paper-plane-", StringComparison.Ordinal)
        || name is "Textures/Look/media-previous" or "Textures/Look/media-next";

    private protected override void Ask(SKSize size)
    {
        if (size.Width <= 0 || size.Height <= 0 || type == ImageType.Filled)
            return;
        if (HasBox && !IsSheet(size))
            Ask(caches.Value.Boxes, BoxKeyOf(size), size);
        if (Shown is { Texture.IsDisposed: false } shown)
            Ask(caches.Value.Pictures, PictureKeyOf(shown, size), size);
    }

    void PaintArea(SKCanvas canvas, SKSize size, float alpha)
    {
        var paint = Brush(alpha);
        if (radius == null)
            canvas.DrawRect(0, 0, size.Width, size.Height, paint);
        else
            canvas.DrawRoundRect(Box.Corners.Outline(SKRect.Create(size)), paint);
    }

    void Cut(SKCanvas canvas, SKSize size)
    {
        switch (fillMethod)
        {
            case FillMethod.Horizontal:
                var width = size.Width * fillAmount;
                canvas.ClipRect(SKRect.Create(Node.ReadsFromRight ? size.Width - width : 0, 0, width, size.Height));
                break;
            case FillMethod.Vertical:
                canvas.ClipRect(new SKRect(0, size.Height * (1 - fillAmount), size.Width, size.Height));
                break;
            default:
                using (var wedge = new SKPathBuilder())
                {
                    var reach = size.Width + size.Height;
                    var circle = new SKRect(size.Width / 2 - reach, size.Height / 2 - reach, size.Width / 2 + reach, size.Height / 2 + reach);
                    wedge.MoveTo(size.Width / 2, size.Height / 2);
                    wedge.ArcTo(circle, -90, fillAmount * 360, false);
                    wedge.Close();
                    using var path = wedge.Detach();
                    canvas.ClipPath(path, antialias: true);
                }
                break;
        }
    }

    readonly record struct BoxKey(BoxStyle Style, float Width, float Height, float Scale)
    {
        public Drawn Draw() => BoxPainter.Picture(Style, Width, Height, Scale);
    }

    readonly record struct PictureKey(Sprite Sprite, float Width, float Height, float Scale, ImageType Type, bool Aspect, bool Cover, float Tile, Shadows? Shadows, Corners? Corners, Fill? Gradient, bool TurnsRound)
    {
        public Drawn Draw()
        {
            var (sprite, shadows, corners) = (Sprite, Shadows, Corners);
            var area = SKRect.Create(Width, Height);
            if (Aspect)
                area = area.AspectFit(new SKSize(sprite.Width, sprite.Height));
            var (type, scale, tile) = (Type, Scale, Tile > 0 ? Tile / sprite.Width : 1);
            var reach = shadows == null ? SKRect.Empty : new BoxStyle { Shadows = shadows }.Overhang;
            var covered = new SKRect(area.Left - reach.Left, area.Top - reach.Top, area.Right + reach.Right, area.Bottom + reach.Bottom);
            var part = Cover ? Middle(sprite.Area, area) : sprite.Area;
            var (turnsRound, middle, gradient) = (TurnsRound, Width / 2, Gradient);
            return Drawn.Make(covered, scale, canvas =>
            {
                if (turnsRound)
                    canvas.Scale(-1, 1, middle, 0);
                foreach (var shadow in shadows?.List ?? [])
                {
                    using var filter = SKImageFilter.CreateDropShadowOnly(shadow.X, shadow.Y, shadow.Sigma, shadow.Sigma, shadow.Colour ?? SKColors.Black);
                    using var layer = new SKPaint { ImageFilter = filter };
                    canvas.SaveLayer(layer);
                    Draw(canvas, sprite, part, area, type, tile, corners);
                    canvas.Restore();
                }
                if (gradient != null)
                    canvas.SaveLayer();
                Draw(canvas, sprite, part, area, type, tile, corners);
                if (gradient != null)
                    Tint(canvas, gradient, area);
            });
        }

        static void Tint(SKCanvas canvas, Fill gradient, SKRect area)
        {
            using var paint = new SKPaint { BlendMode = SKBlendMode.Modulate };
            gradient.Apply(paint, area);
            canvas.DrawRect(area, paint);
            canvas.Restore();
        }

        static void Draw(SKCanvas canvas, Sprite sprite, SKRectI part, SKRect area, ImageType type, float tile, Corners? corners)
        {
            if (corners != null)
            {
                canvas.Save();
                canvas.ClipRoundRect(corners.Outline(area), antialias: true);
            }
            if (type == ImageType.Tiled)
                DrawTiles(canvas, sprite, area, sprite.Width * tile, sprite.Height * tile);
            else if (type == ImageType.Sliced && sprite.Border != default)
                DrawSlices(canvas, sprite, area);
            else
                sprite.Texture.Draw(canvas, part, area);
            if (corners != null)
                canvas.Restore();
        }

        /// <summary>The largest part from the middle of a picture that has the shape of a box.</summary>
        static SKRectI Middle(SKRectI picture, SKRect box)
        {
            var scale = Math.Min(picture.Width / box.Width, picture.Height / box.Height);
            var (width, height) = ((int)(box.Width * scale), (int)(box.Height * scale));
            return SKRectI.Create(picture.Left + (picture.Width - width) / 2, picture.Top + (picture.Height - height) / 2, width, height);
        }

        static void DrawTiles(SKCanvas canvas, Sprite sprite, SKRect area, float width, float height)
        {
            using var recorder = new SKPictureRecorder();
            var tile = SKRect.Create(width, height);
            sprite.Texture.Draw(recorder.BeginRecording(tile), sprite.Area, tile);
            using var picture = recorder.EndRecording();
            canvas.Save();
            canvas.ClipRect(area);
            // Tiles begin and end with whole pixels, so that no seam shows between them.
            var pixels = canvas.TotalMatrix.ScaleX;
            for (var row = 0; row * height < area.Height; row++)
            {
                for (var column = 0; column * width < area.Width; column++)
                {
                    var (left, top) = (Whole(column * width), Whole(row * height));
                    var stretch = SKMatrix.CreateScale((Whole((column + 1) * width) - left) / width, (Whole((row + 1) * height) - top) / height);
                    canvas.DrawPicture(picture, stretch.PostConcat(SKMatrix.CreateTranslation(area.Left + left, area.Top + top)));
                }
            }
            canvas.Restore();

            float Whole(float place) => MathF.Round(place * pixels) / pixels;
        }

        static void DrawSlices(SKCanvas canvas, Sprite sprite, SKRect area)
        {
            var (part, border) = (sprite.Area, sprite.Border);
            int[] fromX = [part.Left, part.Left + border.Left, part.Right - border.Right, part.Right];
            int[] fromY = [part.Top, part.Top + border.Top, part.Bottom - border.Bottom, part.Bottom];
            float[] toX = [area.Left, area.Left + border.Left, area.Right - border.Right, area.Right];
            float[] toY = [area.Top, area.Top + border.Top, area.Bottom - border.Bottom, area.Bottom];
            for (var y = 0; y < 3; y++)
            {
                for (var x = 0; x < 3; x++)
                {
                    var from = new SKRectI(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]);
                    var to = new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]);
                    if (from.Width > 0 && from.Height > 0 && to.Width > 0 && to.Height > 0)
                        sprite.Texture.Draw(canvas, from, to);
                }
            }
        }
    }

    sealed class Caches
    {
        public readonly DrawnCache<BoxKey> Boxes = new(44 << 20, static key => key.Draw());
        public readonly DrawnCache<PictureKey> Pictures = new(48 << 20, static key => key.Draw());
    }
}

using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A texture cut to the largest circle that fits. Scaling large pictures takes long, so each size is drawn once and kept.</summary>
public class RoundImage : RawImage
{
    static readonly AppStatic<DrawnCache<Key>> drawings = new(static () => new DrawnCache<Key>(12 << 20, static key => key.Draw()));

    /// <summary>Compiles on a worker how the drawings are found, which the first head would wait for.</summary>
    internal static void Prepare() => _ = new HashSet<Key> { default }.Contains(default);

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (Texture is { IsDisposed: false } shown && size is { Width: > 0, Height: > 0 })
            Show(canvas, drawings.Value.Get(KeyOf(shown, size)), alpha);
    }

    private protected override void Ask(SKSize size)
    {
        if (Texture is { IsDisposed: false } shown && size is { Width: > 0, Height: > 0 })
            Ask(drawings.Value, KeyOf(shown, size), size);
    }

    Key KeyOf(Texture shown, SKSize size) => new(shown, SKRectI.Round(PartOf(shown)), size.Width, size.Height, PictureScale);

    public override bool Hits(Vector2 point)
    {
        var own = Node.Rect;
        return Vector2.Distance(point, own.Centre) <= Math.Min(own.Width, own.Height) / 2;
    }

    readonly record struct Key(Texture Texture, SKRectI Part, float Width, float Height, float Scale)
    {
        public Drawn Draw()
        {
            var (texture, part, box) = (Texture, Part, SKRect.Create(Width, Height));
            var radius = Math.Min(Width, Height) / 2;
            var circle = new SKRect(box.MidX - radius, box.MidY - radius, box.MidX + radius, box.MidY + radius);
            return Drawn.Make(circle, Scale, canvas =>
            {
                using var shape = new SKRoundRect(circle, radius);
                canvas.ClipRoundRect(shape, antialias: true);
                texture.Draw(canvas, part, box);
            });
        }
    }
}

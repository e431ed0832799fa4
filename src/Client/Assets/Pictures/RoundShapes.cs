using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A picture in the shape of a disc or a ring, whole or in part, from the right and counter-clockwise.</summary>
public sealed class CircleImageSprite : Image
{
    [Bind] float fillPercent = 1;
    [Bind] bool fill = true;
    [Bind] float thickness = 5;

    float OuterRadius => Node.Size.X / 2;

    /// <summary>Whose head it shows, and whether that one moves.</summary>
    public string? HeadUrl { get; set; }

    public bool ISGIF { get; set; }

    public void InitHeadInfo(string url) => HeadUrl = url;

    public void CacheAvatarURL(string url) => (HeadUrl, ISGIF) = (url, true);

    public void ReleaseCache() => HeadUrl = null;

    /// <summary>Whether it already shows that head: servers move files, so only the last part of the address counts.</summary>
    public bool EqualsURL(string? newURL) =>
        newURL != null && HeadUrl != null && Sprite != null && newURL.Split('/')[^1] == HeadUrl.Split('/')[^1] && Path.GetFileName(Sprite.Name) != "defaultPhoto_1";

    /// <summary>Shows a head as soon as it is there; until then nothing.</summary>
    public void SetUrlRaw(string? url)
    {
        if (IsDestroyed)
            return;
        (Sprite, Color) = (null, SKColors.White.WithAlpha(0));
        if (string.IsNullOrEmpty(url) || url == "unknow")
            return;
        if (GameData.Inst.GetHeadInfo(url) is { } packaged)
            Show(Pictures.Load(AssetDefine.HeadRoot + packaged.localUrl));
        else
            PictureDownloader.Inst.GetRes(url, ResEnum.Heads, this, entry => Show(entry.sprite));
    }

    void Show(Sprite? head) => (Sprite, Color) = (head, SKColors.White);

    public float FillPercent
    {
        get => fillPercent;
        set => Set(ref fillPercent, Math.Clamp(value, 0, 1));
    }

    public void SetTickness(float thickness) => Set(ref this.thickness, Math.Clamp(thickness, 0, OuterRadius));

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        var (middle, radius) = (new SKPoint(size.Width / 2, size.Height / 2), size.Width / 2);
        using var shape = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        if (fillPercent >= 1)
        {
            shape.AddCircle(middle.X, middle.Y, radius);
        }
        else
        {
            shape.MoveTo(middle);
            shape.ArcTo(SKRect.Create(middle.X - radius, middle.Y - radius, radius * 2, radius * 2), 0, -360 * fillPercent, false);
            shape.Close();
        }
        using var path = shape.Detach();
        canvas.Save();
        canvas.ClipPath(path, SKClipOperation.Intersect, antialias: true);
        if (!fill)
        {
            using var hole = new SKPathBuilder();
            hole.AddCircle(middle.X, middle.Y, Math.Max(0, radius - thickness));
            using var inner = hole.Detach();
            canvas.ClipPath(inner, SKClipOperation.Difference, antialias: true);
        }
        base.Paint(canvas, size, alpha);
        canvas.Restore();
    }

    public override bool Hits(Vector2 point)
    {
        if ((OverrideSprite ?? Sprite) == null)
            return true;
        var from = point - Node.Rect.Centre;
        var distance = from.Length();
        var turn = (MathF.Atan2(from.Y, from.X) / MathF.Tau + 1) % 1;
        return distance <= OuterRadius && (fill || distance >= OuterRadius - thickness) && turn <= fillPercent;
    }
}

/// <summary>An image that takes touches only inside a circle.</summary>
public sealed class TouchCircleCollider : Image
{
    public override bool Hits(Vector2 point) => Vector2.Distance(point, Node.Rect.Centre) <= Math.Min(Node.Size.X, Node.Size.Y) / 2;
}

using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// Has its node with all below it drawn as one picture while nothing in it changes. For what is made of many parts and moves as a whole, or lies still beneath what moves.
/// </summary>
public sealed class KeptPicture : Graphic
{
    /// <summary>What changes more often than so many frames is not worth a picture.</summary>
    const int Calm = 3;

    /// <summary>Room for what reaches beyond the node.</summary>
    [Bind] readonly float around = 16;

    /// <summary>Nothing reaches beyond the circle in it, as with a wheel.</summary>
    [Bind] readonly bool round;

    Drawn? drawn;
    SKSize drawnSize;
    int rest;

    public override SKRect Overhang => new(around, around, around, around);

    internal override bool IsRound => round;

    protected internal override SKRect Solid(SKSize size) => drawn is { Pixels.IsOpaque: true } ? SKRect.Create(size) : SKRect.Empty;

    public override bool Hits(System.Numerics.Vector2 point) => false;

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Forget();
    }

    void Forget()
    {
        drawn?.Image.Dispose();
        drawn = null;
        rest = 0;
    }

    /// <summary>Asked once in each frame, whether the picture stands for everything here.</summary>
    internal bool Rests(Changes changes, SKSize size)
    {
        if ((changes & ~Changes.Place) != 0 || size != drawnSize)
            Forget();
        drawnSize = size;
        return rest++ >= Calm;
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (drawn == null || drawn.Scale != PictureScale)
        {
            drawn?.Image.Dispose();
            var margin = MathF.Ceiling(around * PictureScale) / PictureScale;
            drawn = new Drawn(Drawn.Opaque(Painter.Picture(Node, PictureScale, margin)), -margin, -margin, PictureScale);
        }
        Show(canvas, drawn, alpha);
    }
}

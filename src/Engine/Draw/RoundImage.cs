using System.Numerics;

namespace Vorna.Engine;

/// <summary>A texture cut to the largest circle that fits.</summary>
public class RoundImage : RawImage
{
    private protected override bool IsCut => true;

    public override bool Hits(Vector2 point)
    {
        var own = Node.Rect;
        return Vector2.Distance(point, own.Centre) <= Math.Min(own.Width, own.Height) / 2;
    }
}

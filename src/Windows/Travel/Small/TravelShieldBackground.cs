using Vorna.Engine;

namespace Vorna;

/// <summary>The bar behind the shields: as long as there is room for.</summary>
public sealed class TravelShieldBackground : BaseBehaviour
{
    [Bind] readonly float leftSize = 82;
    [Bind] readonly float centerSize = 56;

    public void Show(int count) => Node.Size = Node.Size with { X = leftSize + Math.Max(0, count - 1) * centerSize };
}

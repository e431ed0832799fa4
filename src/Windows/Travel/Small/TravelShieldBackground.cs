using Vorna.Engine;

namespace Vorna;

/// <summary>The bar behind the shields: as long as there is room for.</summary>
public sealed class TravelShieldBackground : BaseBehaviour
{
    [Bind] readonly float leftSize = 82;
    [Bind] readonly float centerSize = 56;

    public void Show(int count) => Node.Size = Node.Size with { X = LengthOf(count) };

    public void GrowTo(int count, float seconds) => Tweens.Value(Node.Size.X, LengthOf(count), seconds, length => Node.Size = Node.Size with { X = length }).On(Node);

    float LengthOf(int count) => leftSize + Math.Max(0, count - 1) * centerSize;
}

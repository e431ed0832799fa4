using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lies on a row with a number in its middle. When the number gets another width, what stands beside it glides to its new place.</summary>
public sealed class GlidingRow : Component
{
    const float Time = 0.25f;

    Vector2 home;
    Text number = null!;
    float width;

    protected override void OnCreated() => (home, number) = (Node.AnchoredPosition, GetComponentInChildren<Text>()!);

    protected override void OnLateUpdate()
    {
        var now = number.PreferredSize.X;
        if (now == width)
            return;
        // The row is about to be laid out anew, half of the difference to the left.
        if (width > 0)
        {
            Node.AnchoredPosition += new Vector2((now - width) / 2, 0);
            Node.MoveTo(home, Time);
        }
        width = now;
    }
}

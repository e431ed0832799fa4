using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lets a panel of the skin shop slide in from below, or from where it is to another place.</summary>
public sealed class ThemeDockTween : Component
{
    static readonly Vector2 below = new(0, -2600);

    public void SetToPos(float x, float y, float time)
    {
        Node.AnchoredPosition = below;
        OutToPos(x, y, time);
    }

    /// <param name="time">0 for at once.</param>
    public void OutToPos(float x, float y, float time)
    {
        Node.KillTweens();
        if (time > 0)
            Node.MoveTo(new Vector2(x, y), time).With(Eases.OutQuad);
        else
            Node.AnchoredPosition = new Vector2(x, y);
    }
}

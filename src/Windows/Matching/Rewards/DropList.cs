using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A list that opens above the button it belongs to.</summary>
public abstract class DropList : BaseBehaviour
{
    const float OpenTime = 0.28f;

    public bool IsOpen => Node.ActiveSelf;

    public Action? OnTurned { get; set; }

    protected void Open()
    {
        Node.KillTweens();
        Node.SetActive(true);
        Node.Scale = new Vector2(0.86f);
        Node.ScaleTo(1, OpenTime).With(Eases.OutBack);
        CancelScheduled(nameof(Hide));
        OnTurned?.Invoke();
    }

    public void Hide()
    {
        CancelScheduled(nameof(Hide));
        Node.SetActive(false);
        OnTurned?.Invoke();
    }
}

using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Covers the screen while a purchase is on its way. It says so only when that takes a while, and not behind the cashier.</summary>
public sealed class UIShopLoading : PopupUIBase
{
    const float Patience = 0.3f;

    double waited;

    public UIShopLoading() => IsStatic = true;

    protected override void DisPlayTween()
    {
        m_panel.KillTweens();
        m_panel.Scale = Vector2.One;
        (waited, m_canvas.Alpha, m_canvas.Interactable) = (0, 0, true);
        OnDisPlayFinish();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_canvas.Interactable)
            return;
        waited = UIManager.Inst.ExistUI(UIDataMgr.UICashier) ? 0 : waited + Clock.FrameTime;
        m_canvas.Alpha = (float)Math.Clamp((waited - Patience) / WindowMotion.DimTime, 0, 1);
    }
}

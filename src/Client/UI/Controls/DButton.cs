using Vorna.Engine;

namespace Vorna;

/// <summary>A button that can ask for the hall, and that can wait before it acts.</summary>
public sealed class DButton : CheckedButton
{
    [Bind] bool needCheckHallNet;
    [Bind] float m_delayTime;

    bool m_dealy;

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (m_dealy)
            return;
        if (NetConfig.GetHallIPCount() == 0)
            LoginHttpRequest.Inst.RequestGatewayUrl();
        base.OnPointerClick(pointer);
    }

    protected override void Accept()
    {
        if (needCheckHallNet && !HallNet.Inst.IsPlusConnected())
        {
            UIManager.Inst.ToastByID("ids_toast_noNetError");
            return;
        }
        if (m_delayTime <= 0)
        {
            Click();
            return;
        }
        m_dealy = true;
        After(m_delayTime, () =>
        {
            m_dealy = false;
            Click();
        });
    }
}

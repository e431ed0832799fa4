using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lets a finger point at its control as long as the hint of its kind is wanted.</summary>
public sealed class WeakGuideWidget : Component
{
    [Bind] readonly GuideType m_weakGuideType;
    [Bind] readonly Vector2 m_scale = Vector2.One;
    [Bind] readonly Vector2 m_offset;

    Node? m_finger;

    protected override void OnEnabled()
    {
        EventManager.Inst.onWeakGuide += OnWeakGuide;
        OnWeakGuide(m_weakGuideType);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.onWeakGuide -= OnWeakGuide;
        RemoveFinger();
    }

    void OnWeakGuide(GuideType type)
    {
        if (type != m_weakGuideType)
            return;
        if (GuideManager.Inst.GetWeakGuideStatus(type) != WeakGuideStatus.VALID)
        {
            RemoveFinger();
            return;
        }
        if (m_finger.Alive() != null)
            return;
        m_finger = Templates.Create("Blueprints/UI/Widget/finger", Node)!;
        m_finger.Scale = m_scale;
        m_finger.AnchoredPosition = m_offset;
    }

    void RemoveFinger()
    {
        m_finger.Alive()?.Destroy();
        m_finger = null;
    }
}

using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lets a finger point at its control as long as the hint of its kind is wanted.</summary>
public sealed class WeakGuideWidget : BaseBehaviour
{
    [Bind] readonly GuideType m_weakGuideType;
    [Bind] readonly Vector2 m_scale = Vector2.One;
    [Bind] readonly Vector2 m_offset;

    Node? m_finger;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.onWeakGuide, OnWeakGuide);
        Hear(EventManager.Inst.onGuideStateChanged, OnGuideStateChanged);
        Hear(EventEnum.TutorialShow, ShowFinger);
        Hear(EventEnum.TutorialHide, ShowFinger);
        OnWeakGuide(m_weakGuideType);
    }

    protected override void OnDisabled() => RemoveFinger();

    void OnGuideStateChanged(int step, GuideStepStatus status, GuideType type) => ShowFinger();

    /// <summary>One hand at a time: a guide with steps goes first, and so does a lesson.</summary>
    void ShowFinger() => m_finger.Alive()?.SetActive(GuideManager.Inst.CurrentStep == null && !TutorialController.Inst.InTheTutorial);

    void OnWeakGuide(GuideType type)
    {
        if (type != m_weakGuideType)
        {
            ShowFinger();
            return;
        }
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
        ShowFinger();
    }

    void RemoveFinger()
    {
        m_finger.Alive()?.Destroy();
        m_finger = null;
    }
}

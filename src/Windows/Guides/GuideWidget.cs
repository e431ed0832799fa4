using Vorna.Engine;

namespace Vorna;

/// <summary>Marks the control that a step of a guide is about. When the step begins, or the control appears during it, the guide is shown there.</summary>
public sealed class GuideWidget : Component
{
    [Bind] readonly GuideType m_guideType;
    [Bind] readonly int m_guideId = -1;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.onTriggerGuide, OnTriggerGuide);
        // The window that it stands in goes first. Who has opened that one, and taps on, hasn't read the lesson yet.
        After(0, () => Surprise.Follow(0, () => OnTriggerGuide(GuideManager.Inst.CurrentStep)));
    }

    void OnTriggerGuide(GuideStep? step)
    {
        if (step?.guideType == m_guideType && step.guideStep == m_guideId && IsActiveAndEnabled)
            GuideManager.Show(step, Node);
    }
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Marks something that a newcomer is shown once: with a finger and a bubble, as soon as nothing else wants him, and never two soon after each other.</summary>
public sealed class HintWidget : Component
{
    const float FirstLook = 1.5f, Beat = 1;

    const double Pause = 120;

    static readonly AppStatic<double> lastAt = new(static () => double.NegativeInfinity);

    [Bind] readonly TutorialEnum hint;

    /// <summary>He has gone there by himself and needs nobody who shows him the way.</summary>
    bool isKnown;

    static TutorialController Lessons => TutorialController.Inst;

    protected override void OnCreated()
    {
        GetComponent<Button>()?.onClick.Add(() => isKnown = true);
        GetComponent<Toggle>()?.onChanged.Add(isOn => isKnown |= isOn);
    }

    protected override void OnEnabled() => Every(FirstLook, Beat, Look, nameof(Look));

    protected override void OnDisabled() => CancelScheduled(nameof(Look));

    void Look()
    {
        if (!Lessons.HaveInit || !GameData.Inst.SkipGuideLudo)
            return;
        if (isKnown)
            Lessons.FinishTutorialDirectly(hint);
        // The pause begins when he has read the last one.
        if (Lessons.GetCurrentTutorialConfigId == hint)
            lastAt.Value = Clock.RealTime;
        else if (Lessons.IsTutorialFinish(hint))
            CancelScheduled(nameof(Look));
        else if (Clock.RealTime - lastAt.Value > Pause && IsFree && Lessons.StartTutorial(hint))
            lastAt.Value = Clock.RealTime;
    }

    bool IsFree => !Lessons.InTheTutorial && GuideManager.Inst.CurrentStep == null && !UIManager.Inst.ExistUIPop
        && Pointer.Reaches(Node);
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Marks something that a newcomer is shown once: with a finger and a bubble, as soon as nothing else wants him. It is an invitation like others, and leaves him in peace after one.</summary>
public sealed class HintWidget : Component
{
    const float FirstLook = 4, Beat = 1;

    [Bind] readonly TutorialEnum hint;

    /// <summary>He has gone there by himself and needs nobody who shows him the way.</summary>
    bool isKnown;

    static TutorialController Lessons => TutorialController.Inst;

    protected override void OnCreated()
    {
        GetComponent<Button>()?.onClick.Add(Learn);
        GetComponent<Toggle>()?.onChanged.Add(isOn => isKnown |= isOn);
    }

    /// <summary>His way can lead to a game, after which the hall is built anew and knows nothing of it.</summary>
    void Learn()
    {
        isKnown = true;
        if (Lessons.HaveInit)
            Lessons.FinishTutorialDirectly(hint);
    }

    protected override void OnEnabled() => Every(FirstLook, Beat, Look);

    void Look()
    {
        if (!Lessons.HaveInit || !GameData.Inst.SkipGuideLudo)
            return;
        if (isKnown)
            Lessons.FinishTutorialDirectly(hint);
        if (Lessons.IsTutorialFinish(hint))
            CancelScheduled(nameof(Look));
        else if (IsFree && Lessons.StartTutorial(hint))
            OffersOfTheDay.RememberInvitation();
    }

    bool IsFree => !Lessons.InTheTutorial && !OffersOfTheDay.LeavesInPeace && TutorialController.HasTime && GuideManager.Inst.CurrentStep == null && !UIManager.Inst.ExistUIPop
        && !SignLogic.Inst.IsAwaited && Pointer.Reaches(Node);
}

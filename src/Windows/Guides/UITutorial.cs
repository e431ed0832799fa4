using System.Collections;
using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A step of a tutorial over whatever windows are open: what it is about stays bright, a finger points at it, and a bubble says what it is for.
/// Opened with the first step.
/// </summary>
public sealed class UITutorial : PopupUIBase, IOpensWith<TutorialStepConfig>
{
    /// <summary>How often it is looked whether what a step needs is there.</summary>
    const float Beat = 0.1f;

    /// <summary>A tap that comes so soon was on its way before the words were seen.</summary>
    const float Reflex = 0.5f;

    const string Click = "Click", Next = "Next", SoundEnd = "SoundEnd";

    [Bind] readonly Spotlight mask = null!;
    [Bind] readonly Node dialog = null!;
    [Bind] readonly Text txtContent = null!;
    [Bind] readonly Node clickToContinue = null!;
    [Bind] readonly Node finger = null!;
    [Bind] readonly Button btnSkip = null!;

    /// <summary>Seconds for which a thing may be out of sight, like a sheet that comes up, and within which it has to come at all.</summary>
    const double LongestLost = 2, LongestWait = 20;

    TutorialStepConfig? playStep;
    double seenAt, givesUpAt = double.PositiveInfinity;
    Node[] lit = [];
    Routine? preparing;

    static TutorialController Tutorial => TutorialController.Inst;

    public override void SetBasicInfo()
    {
        IsStatic = true;
        CurrentUIType.Set(UIFormType.Tutorial, UIFormShowMode.Normal, UIFormLucenyType.None);
    }

    protected override void InitComponent()
    {
        Bind(btnSkip, Tutorial.Finish);
        mask.onClick.Add(OnClickCollider);
    }

    protected override void RegisterEvents()
    {
        Hear<TutorialStepConfig>(EventEnum.TutorialStepNext, Play);
        Hear(Pointer.Pressed, OnPressed);
        Hear(Button.Tapped, OnTapped);
        Hear(Toggle.Tapped, OnTapped);
    }

    public void Display(TutorialStepConfig step)
    {
        Play(step);
        EventManager.Invoke(EventEnum.TutorialShow);
    }

    protected override void DisPlayTween()
    {
        (m_canvas.Alpha, m_canvas.Interactable) = (1, true);
        OnDisPlayFinish();
    }

    /// <summary>What still fades away answers no tap.</summary>
    protected override void HideBeforeTween()
    {
        preparing?.Stop();
        (playStep, givesUpAt, mask.Touchable) = (null, double.PositiveInfinity, false);
    }

    protected override void BeforeHide() => Clear();

    /// <summary>The step only points at something: the next tap ends it, wherever it goes, and is taken from nobody.</summary>
    bool IsHint => playStep is { Mask: TutorialMask.None, NextCondition: Click, GlobalClick: true };

    /// <summary>Only a tap on it leads on.</summary>
    public bool AsksFor(Node control) => playStep is { NextCondition: Click, OverrideClick: false } && lit.Contains(control);

    /// <summary>The back key skips the lesson, where that is offered.</summary>
    public override bool GoBack()
    {
        if (!btnSkip.Node.ActiveSelf && !IsHint)
            return mask.Touchable;
        Tutorial.Finish();
        return true;
    }

    void Play(TutorialStepConfig step)
    {
        Clear();
        preparing = StartRoutine(Prepare(step));
    }

    void Clear()
    {
        preparing?.Stop();
        (playStep, lit, givesUpAt) = (null, [], double.PositiveInfinity);
        (mask.IsDark, mask.Touchable, mask.CoversAll) = (false, false, false);
        mask.Light([]);
        foreach (var part in (Node[])[dialog, finger, btnSkip.Node])
            part.SetActive(false);
    }

    // What a step is about

    static bool AreVisible(List<string> paths) => paths.All(static path => path.Length == 0 || Spotlight.Find(path) is { ActiveInHierarchy: true });

    /// <summary>Pages of the hall that have slid aside are there, but nobody sees them.</summary>
    bool IsInSight(string path) => Spotlight.Find(path) is not { } thing || mask.Sees(thing);

    IEnumerator Prepare(TutorialStepConfig step)
    {
        yield return Wait.Frame;
        while (step.CheckPop && UIManager.Inst.HasOpenedPopup)
            yield return Wait.Seconds(Beat);
        givesUpAt = Clock.Time + LongestWait;
        while (step.Switch)
        {
            if (step.Cases.Find(static way => AreVisible(way.HighLightObject)) is { } way && Tutorial.GetCurrentStepConfig(way.OverrideId) is { } chosen)
                step = chosen;
            else
                yield return Wait.Seconds(Beat);
        }
        while (!AreVisible(step.HighLightObject) || !step.HighLightObject.TrueForAll(IsInSight) || step.CheckPop && UIManager.Inst.HasOpenedPopup)
            yield return Wait.Seconds(Beat);
        Show(step);
        switch (step.NextCondition)
        {
            case Next:
                Tutorial.PlayNext();
                break;
            case null or "" or SoundEnd or Click:
                break;
            case var pause when float.TryParse(pause, CultureInfo.InvariantCulture, out var seconds):
                (mask.Touchable, mask.CoversAll) = (true, true);
                yield return Wait.Seconds(seconds);
                Tutorial.PlayNext();
                break;
            case var path:
                while (!AreVisible([path]))
                    yield return Wait.Seconds(Beat);
                Tutorial.PlayNext();
                break;
        }
    }

    void Show(TutorialStepConfig step)
    {
        (playStep, seenAt) = (step, Clock.Time);
        Surprise.Note(Node);
        // Whatever can be seen can be left.
        if (step.Type != TutorialType.None)
            givesUpAt = double.PositiveInfinity;
        Aim(step);
        mask.IsDark = step.Mask.HasFlag(TutorialMask.Mask);
        mask.Touchable = step.Mask.HasFlag(TutorialMask.Raycast);
        mask.CoversAll = step.OverrideClick;
        WindowMotion.Show(btnSkip.Node, !step.IsSkipHide);
        WindowMotion.Show(dialog, step.Type != TutorialType.None, dialog);
        // Nobody who taps on the words means what lies beneath them, unless they have come between his finger and what he saw.
        dialog.GetComponent<Image>()!.Touchable = false;
        After(Reflex, () => dialog.GetComponent<Image>()!.Touchable = IsHint);
        if (dialog.ActiveSelf)
            txtContent.Content = LocalizationManager.GetTutorialsString($"{step.Id}");
        clickToContinue.SetActive(step.ClickContinueTip);
        WindowMotion.Show(finger, step.FingerAcitve && lit.Length > 0);
        Place(step);
        if (string.IsNullOrEmpty(step.Event))
            return;
        if (string.IsNullOrEmpty(step.EventParams))
            EventManager.Invoke(step.Event);
        else
            EventManager.Invoke(step.Event, step.EventParams);
    }

    // Where everything stands

    protected override void OnLateUpdate()
    {
        if (Clock.Time > givesUpAt)
            Tutorial.Break();
        if (playStep is not { } step)
            return;
        if (!step.HighLightObject.Zip(lit).All(static pair => IsStill(pair.First, pair.Second)))
            Aim(step);
        if (Array.TrueForAll(lit, mask.Sees))
            seenAt = Clock.Time;
        if (lit.Length < step.HighLightObject.Count || Clock.Time - seenAt > LongestLost)
            Tutorial.Break();
        else
            Place(step);
    }

    /// <summary>Rows of lists are used again for other things.</summary>
    static bool IsStill(string path, Node thing) => thing.Alive() is { ActiveInHierarchy: true } && path.EndsWith(thing.Name, StringComparison.Ordinal);

    void Aim(TutorialStepConfig step) =>
        lit = [.. step.HighLightObject.Select(Spotlight.Find).OfType<Node>().Where(static thing => thing.ActiveInHierarchy)];

    void Place(TutorialStepConfig step)
    {
        mask.Light(lit);
        if (step.TextPos is [var x, var y, ..] && (x, y) != (0, 0) || lit.Length == 0)
            dialog.AnchoredPosition = new Vector2(step.TextPos[0], step.TextPos[1]);
        else
            mask.PutBeside(dialog, lit[0]);
        if (finger.ActiveSelf)
            mask.Point(finger, lit[0], new Vector2(step.FingerOffsetPos[0], step.FingerOffsetPos[1]), step.FingerAngel[2]);
    }

    // Going on

    void OnPressed(PointerEvent press)
    {
        if (IsHint)
            Tutorial.PlayNext();
    }

    /// <summary>The red button that closes a window can be seen through the dark.</summary>
    static Button? WayOut => Pointer.Under(Pointer.Position).Select(static node => Pointer.HandlerOf<IPointerClick>(node)?.GetComponent<Button>()).FirstOrDefault(static button => button != null) is { } button
        && button.GetComponent<Image>()?.Style == "close" ? button : null;

    /// <summary>Beside the control; on it, when the step takes its taps. Whoever closes the window has seen enough of its lesson too.</summary>
    void OnClickCollider()
    {
        if (btnSkip.Node.ActiveSelf && WayOut is { } close)
        {
            Tutorial.Finish();
            close.onClick.Invoke();
            return;
        }
        if (playStep is not { NextCondition: Click } step || step is { GlobalClick: false, OverrideClick: false } && lit.Any(static thing => thing.GetComponentInChildren<Selectable>() != null))
            return;
        if (step is { OverrideClick: true, KeepClick: true })
            lit.FirstOrDefault()?.GetComponent<Button>()?.onClick.Invoke();
        Tutorial.PlayNext();
    }

    /// <summary>The control itself, or one that belongs to it.</summary>
    void OnTapped(Component control)
    {
        if (playStep is { NextCondition: Click, OverrideClick: false } && Array.Exists(lit, thing => Belongs(control.Node, thing)))
            Tutorial.PlayNext();
    }

    static bool Belongs(Node? control, Node thing) => control != null && (control == thing || Belongs(control.Parent, thing));
}

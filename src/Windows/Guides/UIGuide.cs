using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A step of a guide over the window that it is about: its control takes taps through a hole in the sheet. As long as something else lies over the control
/// the guide steps aside, and a guide that has lost its control for good is over, so that nobody is held up.
/// </summary>
public sealed class UIGuide : SheetUIBase
{
    const float Beat = 0.2f;

    /// <summary>Seconds after which also those guides can be left that don't offer it.</summary>
    const float Patience = 6;

    const float LongestLost = 5;

    const float SkipEdge = 44;

    [Bind] readonly Spotlight m_mask = null!;
    [Bind] readonly Node m_dialog = null!;
    [Bind("m_dialog/face")] readonly Image face = null!;
    [Bind("txtContent")] readonly Text m_content = null!;
    [Bind] readonly Node clickToContinue = null!;
    [Bind] readonly Node m_finger = null!;
    [Bind] readonly Button m_skip = null!;

    GuideStep? guideStep;
    Node? m_targetGo;
    Node[] lit = [];
    bool hasFinger, isShown;
    double seenAt;

    static GuideManager Guides => GuideManager.Inst;

    public override void SetBasicInfo()
    {
        IsStatic = true;
        CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);
    }

    protected override void InitComponent()
    {
        Bind(m_skip, () => Guides.FinishGuide(true));
        m_mask.onClick.Add(OnClickMask);
    }

    protected override void RegisterEvents()
    {
        Hear<bool>(EventEnum.GuideFingerVisible, isVisible => hasFinger = isVisible);
        Hear(GuideOP.SET_GUIDE, SetGuide);
    }

    public override void Display()
    {
        base.Display();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIInvite);
    }

    /// <summary>What is over leads no further.</summary>
    protected override void HideBeforeTween() => CancelScheduled();

    protected override void BeforeHide() => (guideStep, m_targetGo, lit, isShown) = (null, null, [], false);

    /// <summary>The back key leaves the guide, not the window below.</summary>
    public override bool GoBack()
    {
        Guides.FinishGuide(true);
        CloseUIForm();
        return true;
    }

    void SetGuide(GuideStep step, Node? target)
    {
        CancelScheduled();
        (guideStep, m_targetGo, lit, seenAt) = (step, target, target == null ? [] : [target], Clock.Time);
        face.Sprite = Pictures.Load(step.guideRole == GuideRole.Vorna ? "Textures/Look/fennec" : "Textures/Look/fennec-wink");
        m_content.Content = step.HasDialog ? LocalizationManager.GetLocalizationData(step.guideText) : "";
        clickToContinue.SetActive(GoesOnByTap);
        hasFinger = step.IsFinger && step.fingerDelayTime < 1;
        if (step.IsFinger && !hasFinger)
            After(step.fingerDelayTime, () => hasFinger = true);
        m_skip.Node.SetActive(step.skippable);
        After(Patience, () => m_skip.Node.SetActive(true));
        if (Math.Max(step.autoHideTime, step.autoNext) is > 0 and var seconds)
            After(seconds, Guides.NextGuide);
        // The next words come in their own place.
        m_dialog.SetActive(false);
        Show(false);
        // Whoever has opened the window that is explained, and taps on, hasn't read it yet.
        Every(0, Beat, () => Surprise.Follow(0, LookRound));
        Guides.RecordGuide(step.guideStep, GuideStepStatus.ENTER);
    }

    // Where everything stands

    void LookRound()
    {
        if (guideStep is not { } step)
            return;
        var isThere = step.IsDialog || m_targetGo.Alive() is { ActiveInHierarchy: true };
        if (isThere)
            seenAt = Clock.Time;
        m_mask.Light(isThere ? lit : []);
        Show(isThere && (step.IsDialog || !step.targetEnable || Pointer.Reaches(m_targetGo!)));
        if (Clock.Time - seenAt > LongestLost)
            GoBack();
    }

    void Show(bool isVisible)
    {
        if (isVisible && !isShown)
            Surprise.Note(Node);
        isShown = isVisible;
        m_mask.IsDark = isShown && guideStep!.IsMask;
        m_mask.Touchable = isShown && !guideStep!.penetrable;
        m_mask.CoversAll = !guideStep!.targetEnable;
        WindowMotion.Show(m_dialog, isShown && guideStep.HasDialog, m_dialog);
        Place();
    }

    protected override void OnLateUpdate()
    {
        if (isShown)
            Place();
    }

    void Place()
    {
        WindowMotion.Show(m_finger, isShown && hasFinger);
        // What leaves stays where it is.
        var isTold = WindowMotion.IsShown(m_dialog);
        if (isTold)
            m_dialog.AnchoredPosition = guideStep!.guideOffset;
        if (m_targetGo.Alive() is { } target)
        {
            m_mask.Light(lit);
            if (isTold && guideStep!.guideOffset == default)
                m_mask.PutBeside(m_dialog, target);
            m_mask.Point(m_finger, target);
        }
        PlaceSkip();
    }

    /// <summary>At the top, or at the bottom when the bubble stands up there.</summary>
    void PlaceSkip()
    {
        var (skip, height) = (m_skip.Node, Node.Size.Y);
        var bubble = m_dialog.AnchoredPosition.Y + m_dialog.Size.Y / 2;
        var isTaken = WindowMotion.IsShown(m_dialog) && bubble > height / 2 - SkipEdge - skip.Size.Y;
        skip.AnchoredPosition = skip.AnchoredPosition with { Y = isTaken ? SkipEdge + skip.Size.Y - height : -SkipEdge };
    }

    // Going on

    bool GoesOnByTap => guideStep is { clickMask: true } or { IsDialog: true, autoNext: 0 };

    void OnClickMask()
    {
        if (GoesOnByTap)
            Guides.NextGuide();
    }
}

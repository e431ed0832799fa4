using Vorna.Engine;

namespace Vorna;

/// <summary>A finger holds the button: so the reels go on by themselves.</summary>
public sealed class UITravelLongPressTutorial : PopupUIBase
{
    const float OneTimeDuration = 3.7f;

    [Bind] readonly Spotlight mask = null!;
    [Bind] readonly Node rtAnchor = null!;
    [Bind] readonly Node clickToContinue = null!;
    [Bind] readonly Node finger = null!;

    bool hasSeen;

    protected override void InitComponent()
    {
        (mask.IsDark, mask.CoversAll) = (true, true);
        mask.onClick.Add(() =>
        {
            if (hasSeen)
                RecordAndQuit();
        });
    }

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Tutorial, UIFormShowMode.Normal, UIFormLucenyType.None);

    /// <summary>What is bright lies over the button from the first moment, so nothing grows.</summary>
    protected override void DisPlayTween()
    {
        m_canvas.Interactable = true;
        WindowMotion.Fade(m_canvas, 0, 1, WindowMotion.EnterTime);
        OnDisPlayFinish();
    }

    protected override void UpdateInfo()
    {
        // Its room is kept, so that the words above stay where they are.
        hasSeen = false;
        clickToContinue.GetOrAddComponent<AlphaGroup>().Alpha = 0;
        AfterIfSeen(OneTimeDuration, Seen);
        finger.SetActive(UITravel.Current != null);
        rtAnchor.SetActive(UITravel.Current != null);
        UITravel.Current?.CheckIn.SetAlpha(0);
        UITravel.Current?.Machine.ShowNodeTurn(false);
    }

    /// <summary>The button moves when the window is pulled higher or lower.</summary>
    protected override void OnLateUpdate()
    {
        if (UITravel.Current is not { } screen)
            return;
        mask.Light([screen.Machine.SlotButton]);
        mask.Point(finger, screen.Machine.SlotButton);
        rtAnchor.Position = screen.Machine.GetSlotButtonPos;
    }

    void Seen()
    {
        Record();
        hasSeen = true;
        WindowMotion.Fade(clickToContinue.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
    }

    static void Record()
    {
        if (TutorialController.Inst.IsTutorialFinish(TutorialEnum.TravelLongPress))
            return;
        TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.TravelLongPress);
        TravelSellingPoints.ClickLongGuide();
    }

    void RecordAndQuit()
    {
        Record();
        CloseUIForm();
    }

    /// <summary>Whoever wants no lesson stays on the road.</summary>
    public override bool GoBack()
    {
        RecordAndQuit();
        return true;
    }

    protected override void BeforeClose()
    {
        if (UITravel.Current is not { } screen)
            return;
        screen.Machine.SyncCanLongPress();
        screen.CheckIn.SetAlpha(1);
        screen.Machine.ShowNodeTurn(true);
    }
}

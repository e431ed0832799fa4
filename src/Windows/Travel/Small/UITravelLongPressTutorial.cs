using Vorna.Engine;

namespace Vorna;

/// <summary>A finger holds the button: so the reels go on by themselves.</summary>
public sealed class UITravelLongPressTutorial : PopupUIBase
{
    const float OneTimeDuration = 3.7f;

    [Bind] readonly Button btnClose = null!;
    [Bind] readonly Node rtAnchor = null!;

    protected override void InitComponent() => Bind(btnClose, RecordAndQuit);

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Tutorial, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void UpdateInfo()
    {
        btnClose.Interactable = false;
        After(OneTimeDuration, Seen, nameof(Seen));
        if (UITravel.Current is not { } screen)
            return;
        rtAnchor.Position = screen.GetSlotButtonPos;
        screen.SetCheckInAlpha(0);
        screen.ShowNodeTurn(false);
    }

    void Seen()
    {
        Record();
        btnClose.Interactable = true;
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

    protected override void BeforeClose()
    {
        CancelScheduled(nameof(Seen));
        if (UITravel.Current is not { } screen)
            return;
        screen.SyncCanLongPress();
        screen.SetCheckInAlpha(1);
        screen.ShowNodeTurn(true);
    }
}

using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who has just set out sees only what he needs, and learns the rest on the way.</summary>
public sealed class TravelLessons : TravelPart
{
    [Bind("SlotMachine/btn_driving")] readonly Node btnDriving = null!;
    [Bind("SlotMachine/btn_menu")] readonly Node btnMenu = null!;

    bool isReceivedPlayerInfo, isNewcomer;

    protected override void OnEnabled()
    {
        Hear<PlayerInfoResponse>(MessageTypeV2.PlayerInfoCmd, OnPlayerInfoRes);
        Hear(EventEnum.TutorialShow, Rules.StopLoopSlotNext);
        Hear(EventEnum.TutorialHide, OnTutorialHide);
        Hear<TutorialEnum>(EventEnum.TutorialFinish, static _ => Screen.Me.UpdateCarUpgrade());
        Hear(EventEnum.GuideStartSlot, Screen.Machine.OnSlotStartClick);
        foreach (var lesson in (string[])[EventEnum.GuideEnergyShow, EventEnum.GuideStartUpgrade])
            Hear(lesson, static () => Screen.CheckIn.SetAlpha(0));
        Hear(EventEnum.GuideStartShield, static () =>
        {
            Screen.CheckIn.SetAlpha(0);
            TravelSellingPoints.ExpoGuideShield();
        });
        Hear(EventEnum.FinishWholeTravelTutorial, static () =>
        {
            Screen.Rate.UpdateSlotRate(Data.CurrentRate, false);
            Rules.SetNewbieShowRateTip();
        });
        Hear<string?>(EventEnum.TutorialStepFinish, TravelSellingPoints.ClickGuide);
    }

    /// <summary>He has come to the road.</summary>
    public void Begin()
    {
        isReceivedPlayerInfo = false;
        Tutorial.Finish();
        if (Tutorial.HaveInit && !Tutorial.IsTutorialFinish(TutorialEnum.NewTravel))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIWelcomeTravel);
        else if (!Tutorial.StartTutorial(TutorialEnum.EnergyShow))
            Screen.Energy.HasBeenShown = true;
    }

    /// <summary>The card of a stop lies over both buttons, and nothing turns there. How to go faster he learns once he is on the road again.</summary>
    protected override void OnLateUpdate()
    {
        if (!Screen.CheckIn.IsOpen || UIManager.Inst.GetUI(UIDataMgr.UITutorial) is not UITutorial lesson)
            return;
        if (lesson.AsksFor(Screen.Machine.SlotButton))
            Tutorial.Finish();
        else if (lesson.AsksFor(Screen.Me.UpgradeButton))
            Tutorial.Break();
    }

    void OnPlayerInfoRes(PlayerInfoResponse news)
    {
        var hasLearned = isNewcomer && news.isCompleteBeginner;
        isNewcomer = !news.isCompleteBeginner;
        if (isNewcomer)
            Screen.Machine.Reminder.OpenRemind();
        else
            Screen.Machine.Reminder.CloseRemind();
        Screen.Me.ShowTalk(!isNewcomer);
        if (isReceivedPlayerInfo && UIManager.Inst.ExistUI(UIDataMgr.UITutorial))
            return;
        ShowWhatHeNeeds();
        isReceivedPlayerInfo = true;
        if (hasLearned)
            EventManager.Invoke(EventEnum.FinishWholeTravelTutorial);
    }

    void OnTutorialHide()
    {
        Screen.CheckIn.SetAlpha(1);
        ShowWhatHeNeeds();
        // Also when it was broken off: it doesn't come a second time.
        if (Screen.Energy.HasBeenShown)
            Tutorial.FinishTutorialDirectly(TutorialEnum.EnergyShow);
        Screen.Energy.OnRefreshEnergy();
    }

    void ShowWhatHeNeeds()
    {
        foreach (var part in (Node[])[Screen.Entries.Offers, btnMenu, btnDriving, Screen.Rate.Button.Node])
            WindowMotion.Show(part, Data.IsCompleteBeginner);
        // Before that, the energy is that of the last visit, or of somebody else on this computer.
        if (Screen.IsAllInit)
            Data.SyncToLocalTopRate();
        Screen.Rate.UpdateSlotRate(Data.CurrentRate, false);
    }
}

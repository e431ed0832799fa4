namespace Vorna;

/// <summary>Medals that were won fly to the contest, and one that has just begun opens.</summary>
public sealed class TravelActivityCheckPoint : BaseCheckPointFunc
{
    /// <summary>Newcomers learn the road first.</summary>
    public override bool Check() => VornaTravelLogic.Inst.LogicData.IsCompleteBeginner;

    protected override void OnPrepare() => VornaTravelLogic.Inst.RequestChampionShipEnterInfo(() =>
    {
        if (IsOver)
        {
            ShowMedals();
            return;
        }
        SetPrepared();
        if (runState == CheckPointStateEnum.Running)
            Show();
    });

    protected override void OnStart()
    {
        if (prepareState == CheckPointPrepareState.Prepared)
            Show();
    }

    static TravelActivityGroup? Group => VornaTravelLogic.Inst.IsInTravel ? UITravel.Current?.ActivityGroup : null;

    static void ShowMedals()
    {
        if (Group is { } group && group.CheckIsNeedShowFly())
            group.ShowMedalGrow();
    }

    void Show()
    {
        ShowMedals();
        if (OffersOfTheDay.LeavesInPeace || Group is not { } group || !group.CheckHasNewActivity())
        {
            MoveNext();
            return;
        }
        OffersOfTheDay.RememberInvitation();
        group.ShowNewActivity(MoveNext);
    }
}

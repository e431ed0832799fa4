namespace Vorna;

/// <summary>A pack of the journey. While the player looks at it, the reels don't go on turning by themselves.</summary>
public abstract class TravelPackBase : PopupUIBase
{
    const int Window = 1;

    protected TravelPopSeason popSeason;
    long openTime;
    Action? _closeAction;

    /// <summary>Which pack, and how often it was bought.</summary>
    protected abstract (long Id, int Count) GetExposeInfo { get; }

    /// <summary>How long the player has thought about it, in seconds.</summary>
    protected long GetClickBuyDuration => TimeHelper.ServerSeconds - openTime;

    protected void Open(TravelPopSeason season, Action? closed)
    {
        (popSeason, _closeAction) = (season, closed);
        if (VornaTravelLogic.Inst.IsInTravel)
            UITravel.Current?.Controller.SetStopLoopSlotNext();
        openTime = TimeHelper.ServerSeconds;
        TravelSellingPoints.ExpoPack($"{GetExposeInfo.Id}", Window, GetExposeInfo.Count);
    }

    protected override void OnCloseBtnDown()
    {
        if (popSeason == TravelPopSeason.OutOfEnergy && !TravelPayLogic.Inst.CheckHasActivePack())
            EventManager.Invoke(EventEnum.TravelPopEnergyTip);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIUnpackInfo);
        CloseUIForm();
    }

    protected override void BeforeClose()
    {
        var closed = _closeAction;
        _closeAction = null;
        closed?.Invoke();
    }
}

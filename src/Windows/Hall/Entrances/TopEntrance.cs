using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>An entrance that the server opens for some time.</summary>
public abstract class TopEntanceBase : Component
{
    const float RefreshDuration = 1;

    [Bind] protected readonly Button btnEnter = null!;
    [Bind] protected readonly Text txtTime = null!;

    float _refreshTime;

    protected HallSuspensionInfoResponse? Data { get; private set; }

    protected override void OnCreated()
    {
        btnEnter.onClick.Add(OnClick);
        Hear(EventManager.Inst.languageChanged, OnLanguage);
    }

    /// <summary>The time is told in the new language at once.</summary>
    void OnLanguage(GameLanguageId language) => _refreshTime = RefreshDuration;

    public void LoadData(HallSuspensionInfoResponse? res)
    {
        Data = res;
        var isShown = res != null && res.Type == GetEntranceType() && CheckIsInTime();
        WindowMotion.Show(Node, isShown, Node);
        if (!isShown)
            return;
        OnLoadData(res!);
        txtTime.Content = OnShowTime(res!.startTime, res.endTime);
        _refreshTime = 0;
    }

    bool CheckIsInTime() => Data!.startTime <= TimeHelper.ServerMilliseconds && TimeHelper.ServerMilliseconds <= Data.endTime;

    void OnClick()
    {
        if (Data != null && CheckIsInTime())
        {
            OnClickEnter();
            return;
        }
        OnNotInTime();
        HideWhenOver();
    }

    void HideWhenOver()
    {
        if (Data == null || Data.endTime < TimeHelper.ServerMilliseconds)
            WindowMotion.Show(Node, false);
    }

    protected override void OnUpdate()
    {
        if (!IsNeedUpdateTime() || Data == null || (_refreshTime += (float)Clock.FrameTime) <= RefreshDuration)
            return;
        _refreshTime = 0;
        txtTime.Content = OnShowTime(Data.startTime, Data.endTime);
        HideWhenOver();
    }

    protected virtual void OnNotInTime()
    {
    }

    protected abstract void OnClickEnter();

    protected virtual HallSuspensionInfo GetEntranceType() => HallSuspensionInfo.TravelFun;

    protected virtual string OnShowTime(long startTime, long endTime) =>
        TimeHelper.Range(TimeHelper.ToLocalDateTime(startTime, second: false), TimeHelper.LastDayBefore(endTime, second: false));

    protected virtual void OnLoadData(HallSuspensionInfoResponse res)
    {
    }

    protected virtual bool IsNeedUpdateTime() => false;
}

/// <summary>The way to the travel game.</summary>
public sealed class TravelEntrance : TopEntanceBase
{
    protected override bool IsNeedUpdateTime() => true;

    protected override string OnShowTime(long startTime, long endTime) =>
        TimeHelper.TimeBackwardOld(Math.Max(0, endTime - TimeHelper.ServerMilliseconds) / 1000, useLessOne: true, zeroText: "0");

    protected override void OnNotInTime() => UIManager.Inst.ToastByID("ids_toast_travel_finished", ToastDelayType.ShortDelay);

    protected override void OnClickEnter()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TravelSellingPoints.ClickTravelEnter3();
    }
}

/// <summary>Asks whether such an entrance is open, and shows it.</summary>
public sealed class TopEntranceObserver : BaseBehaviour
{
    /// <summary>Seconds. The hall is seen first.</summary>
    const float MinRequestDuration = 60, AskDelay = 0.06f;

    [Bind] readonly TopEntanceBase entrance = null!;

    long _lastRequestTime;

    protected override void OnCreated() => entrance.Node.SetActive(false);

    protected override void OnEnabled()
    {
        Hear<HallSuspensionInfoResponse>(EventEnum.TopEntranceShow, OnAnswer);
        Hear(EventManager.Inst.DayBegan, NewModuelLogic.Inst.RequestHallSuspensionInfo);
        Hear(EventManager.Inst.LineIsBack, NewModuelLogic.Inst.RequestHallSuspensionInfo);
        if (TimeHelper.ServerSeconds - _lastRequestTime > MinRequestDuration)
            After(AskDelay, NewModuelLogic.Inst.RequestHallSuspensionInfo);
    }

    void OnAnswer(HallSuspensionInfoResponse answer)
    {
        entrance.LoadData(answer);
        _lastRequestTime = TimeHelper.ServerSeconds;
    }
}

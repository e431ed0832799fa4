using System.Numerics;
using Vorna.Engine;

namespace Vorna;

public enum TravelActivityEntranceState
{
    NotStart = 0,
    Active = 1,

    /// <summary>It is over; the result can be seen for a while.</summary>
    Display = 2,

    End = 3,
}

/// <summary>The door to a contest, with the time that is left.</summary>
public sealed class BaseTravelActivityEntrance : BaseBehaviour
{
    const int Side = 84, CheckDuration = 1, ByTap = 1, Running = 1, Over = 2;

    [Bind] readonly RawImage imgEntrance = null!;
    [Bind] readonly Text txtTime = null!;
    [Bind] readonly Button btnEnter = null!;

    long _startTime, _endTime, _displayTime;
    bool _isInit, hasPicture;
    TravelActivityEntranceState? _currentState;

    protected override void OnCreated() => Bind(btnEnter, OnClick);

    protected override void OnEnabled() => Every(CheckDuration, CheckDuration, Check);

    /// <summary>Where fly what it collects.</summary>
    public Vector2 Place => imgEntrance.Node.LocalToWorld(imgEntrance.Node.Rect.Centre);

    public bool GetHasStarted => _isInit && _startTime < TimeHelper.ServerSeconds;

    public bool IsStateNotStart => _currentState == TravelActivityEntranceState.NotStart;

    /// <summary>Times in seconds of the server.</summary>
    public void Init(long start, long end, long display, string? url)
    {
        (_startTime, _endTime, _displayTime, _isInit, hasPicture) = (start, end, display, true, string.IsNullOrEmpty(url));
        _currentState = null;
        Node.SetActive(hasPicture);
        if (!hasPicture)
            imgEntrance.LoadUrl(url, true, Side, _ =>
            {
                hasPicture = true;
                Check();
            });
        Check();
    }

    static TravelActivityEntranceState StateOf(long start, long end, long display, long now) =>
        now < start ? TravelActivityEntranceState.NotStart : now < end ? TravelActivityEntranceState.Active
        : now >= display ? TravelActivityEntranceState.End : TravelActivityEntranceState.Display;

    void Check()
    {
        if (!_isInit)
            return;
        _currentState = StateOf(_startTime, _endTime, _displayTime, TimeHelper.ServerSeconds);
        Node.SetActive(hasPicture && _currentState is TravelActivityEntranceState.Active or TravelActivityEntranceState.Display);
        txtTime.Content = _currentState == TravelActivityEntranceState.Active ? TimeHelper.GetMediumDurationString(_endTime - TimeHelper.ServerSeconds)
            : LocalizationManager.GetLocalizationData("travel_activity_rank_finish");
    }

    void OnClick()
    {
        if (_currentState is not (TravelActivityEntranceState.Active or TravelActivityEntranceState.Display))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null);
        TravelSellingPoints.ExpoChampionship(ByTap, _currentState == TravelActivityEntranceState.Active ? Running : Over);
    }
}

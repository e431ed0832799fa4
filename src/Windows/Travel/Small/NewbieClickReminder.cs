using Vorna.Engine;

namespace Vorna;

/// <summary>A finger that shows newcomers where to tap when they wait for too long.</summary>
public sealed class NewbieClickReminder : BaseBehaviour
{
    const float Patience = 3;

    [Bind] readonly Node goFinger = null!;

    float _time;
    bool _isPause = true, _isOpened;

    static bool IsBusy => UITravel.Current?.Controller.pvpState != TravelPvpState.None || UIManager.Inst.ExistUI(UIDataMgr.UITutorial);

    protected override void OnCreated() => goFinger.SetActive(false);

    protected override void OnDisabled() => CloseRemind();

    public void OpenRemind()
    {
        (_isOpened, _time) = (true, 0);
        Hear<string>(EventEnum.TOUCH_ANY_UI, OnTouch);
    }

    public void CloseRemind()
    {
        _isOpened = false;
        goFinger.SetActive(false);
        StopHearing(EventEnum.TOUCH_ANY_UI, OnTouch);
    }

    public void PauseRemind()
    {
        if (!_isOpened)
            return;
        _isPause = true;
        goFinger.SetActive(false);
    }

    public void PlayRemind()
    {
        if (_isOpened)
            (_isPause, _time) = (false, 0);
    }

    void OnTouch(string place) => Rest();

    void Rest()
    {
        if (_isPause)
            return;
        _time = 0;
        goFinger.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!_isOpened || _isPause)
            return;
        if (IsBusy)
            Rest();
        else if (!goFinger.ActiveSelf && (_time += Clock.FrameTime) > Patience)
        {
            goFinger.SetActive(true);
            _time = 0;
        }
    }
}

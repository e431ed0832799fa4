using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Counts seconds down in a label and tells when they are over. It goes on while the window is minimised.</summary>
public sealed class CountDownTimer : Component
{
    [Bind] readonly bool OnEnbalePlay;
    [Bind] float seconds;
    [Bind] readonly string format = "mm:ss";
    [Bind] public string localizationFormat = "";
    [Bind] readonly string zeroString = "00:00";
    [Bind] readonly Text? text = null;

    Action? _onTimePassEvent;
    float _passPoint;
    bool _isPass = true;
    ScheduledCall? ticks;

    public Action? OnTimerOverEvent { get; set; }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.onApplicationResume, OnAppResume);
        if (OnEnbalePlay && seconds > 0)
            Play(seconds);
    }

    protected override void OnDisabled() => Stop();

    public void Play(float seconds)
    {
        Stop();
        this.seconds = Math.Max(0, seconds);
        if (seconds > 0)
        {
            ticks = Every(1, 1, Time);
            Time();
            return;
        }
        SetStringTime(zeroString);
        Pass(0);
        if (ticks == null)
            OnTimerOverEvent?.Invoke();
    }

    /// <summary>Calls back once when so many seconds are left.</summary>
    public void SetPassPoint(float time, Action callback)
    {
        _isPass = false;
        _passPoint = time;
        _onTimePassEvent = callback;
    }

    public void SetShowTime(int showTime) => Show(showTime);

    public void SetStringTime(string timeStr) => text?.Content = timeStr;

    void Time()
    {
        var left = Math.Max(0, seconds);
        Show(left);
        // Whoever hears of it may start anew; that count is not this one's.
        seconds = left - 1;
        var own = ticks;
        Pass(left);
        if (left <= 0 && ticks == own)
            End();
    }

    void End()
    {
        Stop();
        seconds = 0;
        OnTimerOverEvent?.Invoke();
    }

    void Stop()
    {
        ticks?.Cancel();
        ticks = null;
    }

    void Pass(float left)
    {
        if (_isPass || left > _passPoint)
            return;
        _isPass = true;
        _onTimePassEvent?.Invoke();
    }

    void Show(float time)
    {
        if (format.Length > 0)
            SetStringTime(new DateTime().AddSeconds(time).ToString(format, CultureInfo.InvariantCulture));
        else if (localizationFormat.Length > 0)
            SetStringTime(Say(localizationFormat, time));
        else
            SetStringTime(time.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The seconds of the pause have passed too. A timer that counts nothing has none to lose.</summary>
    void OnAppResume(int paused)
    {
        if (ticks == null)
            return;
        seconds -= paused;
        if (seconds < 0)
            End();
    }
}

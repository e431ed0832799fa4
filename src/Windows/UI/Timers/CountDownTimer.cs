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

    public Action? OnTimerOverEvent { get; set; }

    bool IsCounting => IsScheduled(nameof(Time));

    protected override void OnEnabled()
    {
        EventManager.Inst.onApplicationResume.AddListener(OnAppResume);
        if (OnEnbalePlay && seconds > 0)
            Play(seconds);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.onApplicationResume.RemoveListener(OnAppResume);
        CancelScheduled();
    }

    public void Play(float seconds)
    {
        CancelScheduled();
        if (seconds > 0)
        {
            this.seconds = seconds;
            Every(1, 1, Time);
            Time();
            return;
        }
        this.seconds = 0;
        Pass();
        SetStringTime(zeroString);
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
        Show(Math.Max(0, seconds));
        Pass();
        if (seconds <= 0)
            End();
        else
            seconds--;
    }

    void End()
    {
        seconds = 0;
        CancelScheduled();
        OnTimerOverEvent?.Invoke();
    }

    void Pass()
    {
        if (_isPass || seconds > _passPoint)
            return;
        _isPass = true;
        _onTimePassEvent?.Invoke();
    }

    void Show(float time)
    {
        if (format.Length > 0)
            SetStringTime(new DateTime().AddSeconds(time).ToString(format, CultureInfo.InvariantCulture));
        else if (localizationFormat.Length > 0)
            SetStringTime(TextFormat.Fill(LocalizationManager.GetLocalizationData(localizationFormat), time));
        else
            SetStringTime(time.ToString(CultureInfo.InvariantCulture));
    }

    void OnAppResume(int paused)
    {
        if (!IsCounting)
            return;
        seconds -= paused;
        if (seconds < 0)
            End();
    }
}

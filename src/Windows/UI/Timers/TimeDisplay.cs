using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Counts down to a moment: whole days in words, and the rest as a time.</summary>
public sealed class TimeDisplay : Component
{
    const long Day = 86_400;

    [Bind] readonly Text text = null!;
    [Bind] readonly string format = @"hh\:mm\:ss";

    Action? callback;

    /// <summary>The moment, in server seconds.</summary>
    public long time { get; set; }

    protected override void OnDisabled() => ResetData();

    public void PlayCountDown(Action? timeOut = null)
    {
        ResetData();
        callback = timeOut;
        Show();
        Every(1, 1, Show);
    }

    public void ResetData()
    {
        CancelScheduled();
        callback = null;
    }

    void Show()
    {
        var left = time - TimeHelper.ServerSeconds;
        if (left < 0)
        {
            // Whoever hears of it may start anew.
            var over = callback;
            ResetData();
            over?.Invoke();
            return;
        }
        var days = left / Day;
        var words = days == 0 ? "" : TimeHelper.Days((int)days, "") + " ";
        text.Content = words + TimeSpan.FromSeconds(left % Day).ToString(format, CultureInfo.InvariantCulture);
    }
}

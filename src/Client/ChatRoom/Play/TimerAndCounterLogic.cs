using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The room's stopwatch and its countdown, which everybody sees.</summary>
public sealed class TimerAndCounterLogic : SingletonLogic<TimerAndCounterLogic, TimerAndCounterData>;

public sealed class TimerAndCounterData
{
    public readonly BindProperty<TimerModel> MeterTimerModel = new(), CountdownTimerModel = new();

    IEnumerable<BindProperty<TimerModel>> Both => [MeterTimerModel, CountdownTimerModel];

    public void Show(TimerModel timer) =>
        (timer.T == TimerType.TimerCountdown ? CountdownTimerModel : MeterTimerModel).ForceValue = timer.State == TimerState.TimerDestroy ? null : timer;

    /// <summary>Null when it is neither of the two.</summary>
    public TimerModel? Stop(string uuid)
    {
        if (Both.FirstOrDefault(watch => watch.Value?.Uuid == uuid) is not { Value: { } timer } found)
            return null;
        timer.State = TimerState.TimerInit;
        found.ForceUpdate();
        return timer;
    }

    public void End(string uuid)
    {
        foreach (var watch in Both)
            if (watch.Value?.Uuid == uuid)
                watch.Value = null;
    }

    public void Clear() => (MeterTimerModel.Value, CountdownTimerModel.Value) = (null, null);
}

using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The room's stopwatch and its countdown, which everybody sees. Whoever runs the room brings them out.</summary>
public sealed class TimerAndCounterLogic : SingletonLogic<TimerAndCounterLogic, TimerAndCounterData>
{
    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    public static void UseTimer(TimerType kind) => Send(Pck.RoomTimerUse, new UseTimerReq { T = kind });

    /// <param name="duration">In milliseconds; nothing for the stopwatch.</param>
    public void StartTimer(TimerType kind, int duration)
    {
        if (LogicData.Of(kind) is { } timer)
            Send(Pck.RoomTimerStart, new StartTimerReq { Uuid = timer.Uuid, Duration = duration });
    }

    /// <summary>Back to its beginning.</summary>
    public void StopTimer(TimerType kind)
    {
        if (LogicData.Of(kind) is { } timer)
            Send(Pck.RoomTimerStop, new StopTimerReq { Uuid = timer.Uuid });
    }

    /// <summary>Puts one away.</summary>
    public void EndTimer(TimerType kind)
    {
        if (LogicData.Of(kind) is { } timer)
            Send(Pck.RoomTimerEnd, new EndTimerReq { Uuid = timer.Uuid });
    }

    /// <summary>Puts the countdown away, whoever has brought it out, and says whether that worked.</summary>
    public static void ResetCountdown() => RoomNet.Inst.SendMsg<EndTimerReq, EndTimerRes>(Pck.RoomTimerEnd, new EndTimerReq { Uuid = "" },
        static _ => UIHelper.Toast("reset_success"), static _ => UIHelper.Toast("reset_failed"));

    public bool IsOwner(TimerType kind) => LogicData.Of(kind)?.Owner?.Userid == PlayerData.Inst.id;
}

public sealed class TimerAndCounterData
{
    public const int defultCounterTime = 60, LongestCounterTime = 3600;

    public readonly BindProperty<TimerModel> MeterTimerModel = new(), CountdownTimerModel = new();

    int counterTime = defultCounterTime;
    string? lastId;

    IEnumerable<BindProperty<TimerModel>> Both => [MeterTimerModel, CountdownTimerModel];

    /// <summary>The seconds that the player has chosen for the countdown that is out. The next one begins with a minute again.</summary>
    public int CounterTime
    {
        get => CountdownTimerModel.Value is { } timer && timer.Uuid == lastId ? counterTime : defultCounterTime;
        set => (counterTime, lastId) = (Math.Clamp(value, 1, LongestCounterTime), CountdownTimerModel.Value?.Uuid);
    }

    public BindProperty<TimerModel> ValueOf(TimerType kind) => kind == TimerType.TimerCountdown ? CountdownTimerModel : MeterTimerModel;

    public TimerModel? Of(TimerType kind) => ValueOf(kind).Value;

    public void Show(TimerModel timer) => ValueOf(timer.T).ForceValue = timer.State == TimerState.TimerDestroy ? null : timer;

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

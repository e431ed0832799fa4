using Xclient;

namespace ChatRoom;

/// <summary>The place of one of the room's watches.</summary>
public abstract class ActivityTimer : RoomActivityBase
{
    protected abstract TimerType Kind { get; }

    protected override bool CheckActive() => TimerAndCounterLogic.Inst.LogicData.Of(Kind) is { State: not TimerState.TimerDestroy };
}

public sealed class ActivityMeterTimer : ActivityTimer
{
    public override RoomActivityType type => RoomActivityType.Timer;

    protected override string Template => "Blueprints/UI/Room/MeterTimer";

    protected override TimerType Kind => TimerType.TimerMeter;
}

public sealed class ActivityCountdownTimer : ActivityTimer
{
    public override RoomActivityType type => RoomActivityType.Counter;

    protected override string Template => "Blueprints/UI/Room/CountdownTimer";

    protected override TimerType Kind => TimerType.TimerCountdown;
}

using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>How long something of the room takes: up to an hour.</summary>
public abstract class TimeChoice : PopupUIBase
{
    const int Minute = 60, Most = 60;

    [Bind("Panel/wheels/minListView")] readonly TimeWheel minListView = null!;
    [Bind("Panel/wheels/secListView")] readonly TimeWheel secListView = null!;
    [Bind("Panel/btn_confirm")] readonly Button btn_confirm = null!;

    /// <summary>In seconds.</summary>
    protected abstract int Time { get; }

    int Seconds => minListView.Value * Minute + (minListView.Value == Most ? 0 : secListView.Value);

    protected override void InitComponent()
    {
        Bind(btn_confirm, () =>
        {
            if (Seconds > 0 && Choose(Seconds))
                CloseUIForm();
        });
        minListView.onChanged.Add(minutes =>
        {
            secListView.IsFree = minutes != Most;
            if (minutes == Most)
                secListView.TurnTo(0);
            ShowButton(minutes);
        });
        secListView.onChanged.Add(ShowButton);
    }

    protected override void UpdateInfo()
    {
        minListView.Show(Time / Minute);
        secListView.Show(Time % Minute);
        secListView.IsFree = Time / Minute != Most;
        ShowButton(0);
    }

    void ShowButton(int changed) => btn_confirm.Interactable = Seconds > 0;

    /// <summary>False when the player may not.</summary>
    protected abstract bool Choose(int seconds);
}

/// <summary>How long the countdown takes.</summary>
public sealed class UICounterTime : TimeChoice
{
    static TimerAndCounterData Watches => TimerAndCounterLogic.Inst.LogicData;

    protected override int Time => Watches.CounterTime;

    /// <summary>Somebody may put the countdown away meanwhile.</summary>
    protected override void RegisterEvents() => Hear(Watches.CountdownTimerModel, Follow);

    void Follow(TimerModel? countdown)
    {
        if (countdown == null)
            CloseUIForm();
    }

    protected override bool Choose(int seconds)
    {
        if (!RoomLogic.Inst.CheckOwnerOrAdmin("only_admins_owner"))
            return false;
        Watches.CounterTime = seconds;
        EventManager.Invoke(EventEnum.CounterTimeChanged);
        return true;
    }
}

/// <summary>How long the player's votes take.</summary>
public sealed class UIVoteCounterTime : TimeChoice
{
    protected override int Time => VoteData.count_down_time;

    protected override bool Choose(int seconds)
    {
        VoteData.count_down_time = seconds;
        EventManager.Invoke(EventEnum.VoteTimeChanged);
        return true;
    }
}

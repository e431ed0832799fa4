using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>How long the countdown takes: up to an hour.</summary>
public sealed class UICounterTime : PopupUIBase
{
    const int Minute = 60, Most = 60;

    [Bind("Panel/wheels/minListView")] readonly TimeWheel minListView = null!;
    [Bind("Panel/wheels/secListView")] readonly TimeWheel secListView = null!;
    [Bind("Panel/btn_confirm")] readonly Button btn_confirm = null!;

    static TimerAndCounterData Watches => TimerAndCounterLogic.Inst.LogicData;

    int Seconds => minListView.Value * Minute + (minListView.Value == Most ? 0 : secListView.Value);

    protected override void InitComponent()
    {
        Bind(btn_confirm, Confirm);
        minListView.onChanged.Add(minutes =>
        {
            secListView.IsFree = minutes != Most;
            if (minutes == Most)
                secListView.TurnTo(0);
            ShowButton(minutes);
        });
        secListView.onChanged.Add(ShowButton);
    }

    /// <summary>Somebody may put the countdown away meanwhile.</summary>
    protected override void RegisterEvents() => Hear(Watches.CountdownTimerModel, Follow);

    void Follow(TimerModel? countdown)
    {
        if (countdown == null)
            CloseUIForm();
    }

    protected override void UpdateInfo()
    {
        var time = Watches.CounterTime;
        minListView.Show(time / Minute);
        secListView.Show(time % Minute);
        secListView.IsFree = time / Minute != Most;
        ShowButton(0);
    }

    void ShowButton(int changed) => btn_confirm.Interactable = Seconds > 0;

    void Confirm()
    {
        if (Seconds == 0 || !RoomLogic.Inst.CheckOwnerOrAdmin("only_admins_owner"))
            return;
        Watches.CounterTime = Seconds;
        EventManager.Invoke(EventEnum.CounterTimeChanged);
        CloseUIForm();
    }
}

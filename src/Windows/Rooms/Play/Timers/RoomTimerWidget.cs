using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>A watch of the room. Everybody reads the same time from the server's clock; whoever has brought it out finds its buttons on it. A tap makes it small.</summary>
public abstract class RoomTimerWidget : BaseBehaviour
{
    const string Expanded = "ScaleOne", Collapsed = "ScaleZero", OnlyForAdmins = "only_admins_owner";

    const float FoldTime = 0.2f;

    /// <summary>With and without buttons.</summary>
    const float OwnersWidth = 478, Width = 318, FoldedOwnersWidth = 184, FoldedWidth = 96;

    [Bind] readonly Animator animator = null!;
    [Bind] readonly Button btn_click = null!;
    [Bind] readonly Button btn_close = null!;
    [Bind] readonly Image bg = null!;
    [Bind("bg/text_timer")] readonly Text text_timer = null!;
    [Bind("bg/controller")] readonly Node controller = null!;
    [Bind("bg/controller/btn_start")] readonly Button btn_start = null!;
    [Bind("bg/controller/btn_stop")] readonly Button btn_stop = null!;

    bool isExpanded = true;

    /// <summary>The one that he has made small: it is so, too, when he comes back from another page.</summary>
    string? folded;

    public bool IsExpanded => isExpanded;

    protected static TimerAndCounterLogic Logic => TimerAndCounterLogic.Inst;

    protected abstract TimerType Kind { get; }

    /// <summary>Tells when this one has just been brought out.</summary>
    protected abstract string Called { get; }

    /// <summary>What it runs for, in milliseconds.</summary>
    protected abstract int Duration { get; }

    protected TimerModel? Model => Logic.LogicData.Of(Kind);

    protected bool IsRunning => Model?.State == TimerState.TimerRunning;

    protected abstract long TimeNow(TimerModel model);

    protected override void OnCreated()
    {
        Bind(btn_click, Fold);
        Bind(btn_start, () => Do(() => Logic.StartTimer(Kind, Duration)));
        Bind(btn_stop, () => Do(() => Logic.StopTimer(Kind)));
        Bind(btn_close, () => Logic.EndTimer(Kind));
    }

    protected static void Do(Action act)
    {
        if (RoomLogic.Inst.CheckOwnerOrAdmin(OnlyForAdmins))
            act();
    }

    protected override void OnEnabled()
    {
        Hear(Logic.LogicData.ValueOf(Kind), Refresh);
        Hear(Called, Expand);
        if (folded != null && folded == Model?.Uuid)
            Collapse();
        else
            Expand();
        Refresh(Model);
    }

    public virtual void Refresh(TimerModel? model)
    {
        if (model == null)
        {
            Node.Parent!.GetComponent<RoomActivityBase>()?.Refresh();
            return;
        }
        var isOwn = Logic.IsOwner(Kind);
        controller.SetActive(isOwn);
        bg.Node.SizeDelta = bg.Node.SizeDelta with { X = isOwn ? OwnersWidth : Width };
        GiveRoom();
        btn_start.Node.SetActive(model.State == TimerState.TimerInit);
        btn_stop.Node.SetActive(model.State == TimerState.TimerRunning);
        ShowClose();
        if (model.State == TimerState.TimerInit)
            text_timer.Content = TimerUtil.TimeFormat(Duration);
        KeepToBar();
    }

    void KeepToBar() => GetComponentInParent<RoomActivityManager>()?.MakeRoom(this);

    protected override void OnUpdate()
    {
        if (isExpanded && Model is { State: TimerState.TimerRunning } model)
            text_timer.Content = TimerUtil.TimeFormat(TimeNow(model));
    }

    void Expand()
    {
        (isExpanded, folded) = (true, null);
        animator.Play(Expanded);
        ShowClose();
        GiveRoom();
        KeepToBar();
    }

    public void Fold()
    {
        if (!isExpanded)
        {
            Expand();
            return;
        }
        Collapse();
    }

    void Collapse()
    {
        (isExpanded, folded) = (false, Model?.Uuid);
        animator.Play(Collapsed);
        // It stands where the digits are until then.
        After(FoldTime, ShowClose);
        GiveRoom();
    }

    void ShowClose() => WindowMotion.Show(btn_close.Node, !isExpanded && Logic.IsOwner(Kind), btn_close.Node);

    void GiveRoom() => Node.Parent!.GetComponent<RoomActivityBase>()?.Widen(isExpanded ? bg.Node.SizeDelta.X : Logic.IsOwner(Kind) ? FoldedOwnersWidth : FoldedWidth);
}

/// <summary>The stopwatch.</summary>
public sealed class MeterTimer : RoomTimerWidget
{
    protected override TimerType Kind => TimerType.TimerMeter;

    protected override string Called => EventEnum.ActiveTimerMeter;

    protected override int Duration => 0;

    protected override long TimeNow(TimerModel model) => TimeHelper.ServerMilliseconds - model.beginAt;
}

/// <summary>The countdown. Whoever has brought it out says how long it takes.</summary>
public sealed class CountdownTimer : RoomTimerWidget
{
    const int Millisecond = 1000;

    [Bind("bg/controller/btn_setting")] readonly Button btn_setting = null!;

    protected override TimerType Kind => TimerType.TimerCountdown;

    protected override string Called => EventEnum.ActiveCountdownTimer;

    /// <summary>The others see a minute until it runs.</summary>
    protected override int Duration => Millisecond * (Logic.IsOwner(Kind) ? Logic.LogicData.CounterTime : TimerAndCounterData.defultCounterTime);

    protected override long TimeNow(TimerModel model) => model.beginAt + model.Duration - TimeHelper.ServerMilliseconds;

    protected override void OnCreated()
    {
        base.OnCreated();
        Bind(btn_setting, static () => Do(static () => UIHelper.ShowInRoom(UIDataMgr.UICounterTime)));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(EventEnum.CounterTimeChanged, () => Refresh(Model));
    }

    public override void Refresh(TimerModel? model)
    {
        base.Refresh(model);
        // One that is put away goes as it was.
        if (model != null)
            btn_setting.Node.SetActive(model.State == TimerState.TimerInit);
    }
}

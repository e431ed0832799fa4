using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>The room's stopwatch and its countdown.</summary>
public sealed class RoomTimerHandler : IBaseHandler
{
    const int AlreadyOpen = 1106, NotRunning = 1108;

    static TimerAndCounterData Watches => TimerAndCounterLogic.Inst.LogicData;

    [RoomMessageBody(Pck.RoomTimerUse)]
    static void RoomTimerUse(UseTimerRes res)
    {
        if (res.Code == AlreadyOpen)
            UIHelper.Toast("open_failed");
    }

    [RoomMessageBody(Pck.RoomNotifyTimerShow)]
    static void RoomNotifyTimerShow(NotifyShowTimer notice)
    {
        if (notice.M == null)
            return;
        Watches.Show(notice.M);
        RoomViewHelper.GetRoomDataView()?.RefreshActivityView();
        if (notice.M.State != TimerState.TimerDestroy)
            EventManager.Invoke(notice.M.T == TimerType.TimerCountdown ? EventEnum.ActiveCountdownTimer : EventEnum.ActiveTimerMeter);
    }

    [RoomMessageBody(Pck.RoomNotifyTimerStart)]
    static void RoomNotifyTimerStart(NotifyStartTimer notice)
    {
        if (notice.M != null)
            RoomMessageLogic.Inst.LogicData.OnTimerStart(notice);
    }

    /// <summary>Whoever starts or ends one sees it with the others.</summary>
    [RoomMessageBody(Pck.RoomTimerStart)]
    static void RoomTimerStart(StartTimerRes res)
    {
    }

    /// <inheritdoc cref="RoomTimerStart"/>
    [RoomMessageBody(Pck.RoomTimerEnd)]
    static void RoomTimerEnd(EndTimerRes res)
    {
    }

    [RoomMessageBody(Pck.RoomTimerStop)]
    static void RoomTimerStop(StopTimerRes res)
    {
        if (res.Code == NotRunning)
            UIHelper.Toast("reset_failed");
    }

    [RoomMessageBody(Pck.RoomNotifyTimerStop)]
    static void RoomNotifyTimerStop(NotifyStopTimer notice) => RoomMessageLogic.Inst.LogicData.OnTimerStop(notice);

    [RoomMessageBody(Pck.RoomNotifyTimerEnd)]
    static void RoomNotifyTimerEnd(NotifyEndTimer notice) => Watches.End(notice.Uuid);
}

using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>The lucky spin of the room.</summary>
public sealed class RoomTurntableHandler : IBaseHandler
{
    static CRTurntableLogic Logic => CRTurntableLogic.Inst;

    static CRTurntableData Data => CRTurntableLogic.Inst.LogicData;

    static RoomData Room => RoomLogic.Inst.LogicData;

    /// <summary>Whoever opens one sees it with the others.</summary>
    [RoomAnswer(Pck.RoomTurntableCreate)]
    static void OnCreate(TurntableCreateRes res)
    {
    }

    [RoomMessageBody(Pck.RoomNoticeTurntableCreate)]
    static void OnNoticeCreate(TurntableNoticeCreate notice)
    {
        Show(notice.Turntable);
        var wheel = Data.Uuid;
        if (!Data.IsOwn)
            UIManager.Inst.WhenInRoom(() => Invite(wheel));
    }

    /// <summary>As long as there is time to put his name on it.</summary>
    static void Invite(string wheel)
    {
        if (Data.Uuid == wheel && !UIManager.Inst.ExistUI(UIDataMgr.UICRTurntable) && TurntableModel.CheckTurntableState(Data.Turntable).State == TurntableState.Signup)
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRTurntableStartTips);
    }

    static void Show(TurntableModel? table)
    {
        Data.SetTableModel(table);
        EventManager.Inst.OnCRTableView.Invoke(table!);
    }

    [RoomAnswer(Pck.RoomTurntableView)]
    static void OnView(TurntableViewRes res) => Show(res.Turntable);

    [RoomAnswer(Pck.RoomTurntableSignUp)]
    static void OnSignUp(TurntableSignUpRes res) => Room.roomSellingPoints.Value?.Game("lucky_spin", "");

    [RoomMessageBody(Pck.RoomNoticeTurntableSignUp)]
    static void OnNoticeSignUp(NoticeTurntableSignUp notice)
    {
        Data.SetNames(notice.Users);
        EventManager.Inst.OnCRTableSignUp.Invoke(notice.Users);
    }

    /// <summary>Everybody waits for whoever has brought it out, and he can have closed the window to talk on, or turned to another page, until then.</summary>
    [RoomMessageBody(Pck.RoomNoticeTurntableStart)]
    static void OnNoticeStart(NoticeTurntableStart notice)
    {
        Show(notice.Turntable);
        UIManager.Inst.WhenInRoom(() =>
        {
            if (Data.IsOwn && Data.Uuid == notice.turntableUuid && !UIManager.Inst.ExistUI(UIDataMgr.UICRTurntable))
                UIManager.Inst.ShowUIForms(UIDataMgr.UICRTurntable);
        });
    }

    [RoomAnswer(Pck.RoomTurntableLottery)]
    static void OnLottery(TurntableLotteryRes res)
    {
    }

    [RoomMessageBody(Pck.RoomNoticeTurntableLottery)]
    static void OnNoticeLottery(NoticeTurntableLottery notice)
    {
        if (!Room.IsWaterfallPreEnter())
            Logic.NoticeLotterRes(notice);
    }

    [RoomAnswer(Pck.RoomTurntableEnd)]
    static void OnEnd(TurntableEndRes res)
    {
    }

    /// <summary>Everybody is told that there are names; that there are none matters only to those on the wheel.</summary>
    [RoomMessageBody(Pck.RoomNoticeTurntableEnd)]
    static void OnNoticeEnd(NoticeTurntableEnd notice)
    {
        var wasIn = Data.IsIn || Data.IsOwn;
        Data.Reminds.Check(Room.roomId, notice.turntableUuid, true);
        Data.SetTableModel(null);
        EventManager.Inst.OnCRTableFinish.Invoke(notice);
        var isCancelled = notice.endType is TurntableEndType.AutoCancel or TurntableEndType.ManualCancel;
        if (isCancelled && !wasIn || Room.IsWaterfallPreEnter() || notice.ownerId == PlayerData.Inst.id && notice.endType is TurntableEndType.ManualCancel or TurntableEndType.ManualEnd)
            return;
        if (isCancelled)
            UIHelper.Toast("spin_cancelled");
        else if (notice.resultNum == 0 || !RoomViewHelper.IsSeen)
            UIHelper.Toast("spin_over");
        else
            UIManager.Inst.WhenNotFillingIn(Room.WhileHere(() => AskToSeeDrawn(notice.resultNum)));
    }

    static void AskToSeeDrawn(int count)
    {
        if (!RoomViewHelper.IsSeen)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRTurnableNotice);
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "spin_over_ask", Params = [count], TextOK = "spin_see_drawn", TextCancel = "gotit", FuncOK = Logic.OpenTableResult });
    }

    [RoomAnswer(Pck.RoomTurntableResults)]
    static void OnResults(TurntableResultsRes res)
    {
    }
}

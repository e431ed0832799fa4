using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The lucky spin of the room in which the player is.</summary>
public sealed class CRTurntableLogic : SingletonLogic<CRTurntableLogic, CRTurntableData>
{
    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    public static void RequestTableView() => Send(Pck.RoomTurntableView, new TurntableViewReq());

    public static void RequestTableNew(TurntablePlayerType type, int players, int minutes) =>
        Send(Pck.RoomTurntableCreate, new TurntableCreateReq { playType = type, maxPlayers = players, Duration = minutes });

    public void RequestSignUp() => Send(Pck.RoomTurntableSignUp, new TurntableSignUpReq { turntableUuid = LogicData.Uuid });

    public void RequestLottery() => Send(Pck.RoomTurntableLottery, new TurntableLotteryReq { turntableUuid = LogicData.Uuid });

    public void RequestTableFinish() => Send(Pck.RoomTurntableEnd, new TurntableEndReq { turntableUuid = LogicData.Uuid });

    /// <summary>Shows who was drawn.</summary>
    public void OpenTableResult()
    {
        LogicData.Reminds.Check(RoomLogic.Inst.LogicData.roomId, LogicData.Uuid, true);
        RoomNet.Inst.SendMsg<TurntableResultsReq, TurntableResultsRes>(Pck.RoomTurntableResults, new TurntableResultsReq(),
            static reply => UIManager.Inst.ShowUIForms(UIDataMgr.UICRTurntableResult, reply ?? new TurntableResultsRes()));
    }

    /// <summary>Somebody was drawn: the wheel turns to his name, and then everybody is told.</summary>
    public void NoticeLotterRes(NoticeTurntableLottery notice)
    {
        var room = RoomLogic.Inst.LogicData.roomId;
        LogicData.Turntable?.resultNum = notice.serialNum;
        (LogicData.IsRolling, LogicData.LastLotteryUser) = (true, notice.User);
        EventManager.Inst.OnCRTableLotteryStart.Invoke(notice.User);
        RoutineManager.WaitForSeconds(LuckySpin.Turn, () =>
        {
            LogicData.IsRolling = false;
            if (RoomLogic.Inst.LogicData.roomId == room)
                Tell(notice, room);
        });
    }

    void Tell(NoticeTurntableLottery notice, long room)
    {
        EventManager.Inst.OnCRTableLotteryResult.Invoke(notice);
        var isMe = notice.User.Userid == PlayerData.Inst.id;
        if (LogicData.Reminds.Find(room, notice.turntableUuid) != null)
            LogicData.Reminds.Check(room, notice.turntableUuid, isMe);
        if (isMe || LogicData.Reminds.Find(room, notice.turntableUuid) == null)
            UIManager.Inst.WhenNotFillingIn(RoomLogic.Inst.LogicData.WhileHere(() => ShowDrawn(notice)));
    }

    /// <summary>Whoever has written for long sees only the last one, and whoever reads another page only himself.</summary>
    void ShowDrawn(NoticeTurntableLottery notice)
    {
        var isForHim = RoomViewHelper.IsSeen || !RoomLogic.Inst.LogicData.roomIsMinify && notice.User.Userid == PlayerData.Inst.id;
        if (isForHim && LogicData.LastLotteryUser == notice.User)
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRTurnableNotice, notice);
    }
}

public sealed class CRTurntableData
{
    public TurntableModel? Turntable { get; private set; }

    public bool IsRolling;

    public UserTinyModel? LastLotteryUser;

    public readonly TurnTableRemindCache Reminds = new();

    public string Uuid => Turntable?.Uuid ?? "";

    public bool IsOwn => Turntable?.ownerId == PlayerData.Inst.id;

    public bool IsIn => Turntable?.signUpUsers.Exists(static name => name.userId == PlayerData.Inst.id) == true;

    public bool IsOnHere => Turntable?.roomId == RoomLogic.Inst.LogicData.roomId && TurntableModel.CheckTurntableState(Turntable).State != TurntableState.NotExists;

    public bool HasUnseenDraw => IsOnHere && Reminds.Find(Turntable!.roomId, Uuid) is { IsAllChecked: false };

    /// <summary>A short list stands on the wheel more than once.</summary>
    public void SetTableModel(TurntableModel? model)
    {
        if (model?.Uuid != Turntable?.Uuid)
            (IsRolling, LastLotteryUser) = (false, null);
        Turntable = model;
        if (model != null)
            TurntableModel.ExpandUsers(model);
        EventManager.Invoke(EventEnum.UpdateSideActivity);
    }

    public void SetNames(IEnumerable<TurntableSignUpModel> names)
    {
        if (Turntable == null)
            return;
        Turntable.signUpUsers = [.. names];
        TurntableModel.ExpandUsers(Turntable);
    }
}

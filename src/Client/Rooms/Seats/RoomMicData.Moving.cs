using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// Whoever keeps the room in order drags people from seat to seat.
public sealed partial class RoomMicData
{
    int draggingSeat = NoSeat;

    public void SetDragInfo(int seat) => draggingSeat = seat;

    public void ClearDragInfo() => draggingSeat = NoSeat;

    public bool CanMicDragStart(RoomMicType type, int seat) =>
        Room.IsMicSwapOpen && !IsBigVideo(type, seat) && GetSeatStatus(seat) == SeatStatus.OnMic && seat != swap.From && seat != swap.To && HasMicDragOperatorPrivilege(seat);

    public bool HasMicDragOperatorPrivilege(int seat)
    {
        if (Room.userModel.Value is not { } me)
            return false;
        return me.GetUserRole() switch
        {
            UserRoleEnum.Owner => true,
            UserRoleEnum.Admin when GetUserModelByMic(seat)?.GetUserRole() != UserRoleEnum.Owner => true,
            _ => me.GetSysRole() != SysRoleEnum.UserNormal,
        };
    }

    public bool CanMicDragSuccess(RoomMicType type, int seat) => !IsBigVideo(type, seat) && GetSeatStatus(seat) != SeatStatus.Locked;

    static bool IsBigVideo(RoomMicType type, int seat) => type == RoomMicType.MainVideo && seat == 0;

    /// <summary>Asks for the two seats to be exchanged. False when nobody sits on the first.</summary>
    public bool RequestReplaceMicIdx(int pre, int des)
    {
        if (GetUserModelByMic(pre) is not { } user)
            return false;
        swap = (pre, des);
        RoomMicLogic.RequestSwapMic(user.GetUserId(), pre, GetUserModelByMic(des)?.GetUserId() ?? 0, des);
        return true;
    }

    /// <summary>Any news of the seats ends an exchange that was asked for.</summary>
    public void ConfirmSwap()
    {
        if (swap == noSwap)
            return;
        var (from, to) = swap;
        swap = noSwap;
        EventManager.Inst.RefreshMicSeat.Invoke(from, to, false);
    }

    public static void OnSwapMicIdxNotify(NotifySwapMicOrder notice)
    {
        RoomMessageLogic.Inst.LogicData.AddRoomMessage(ChatType.SeatSwap, new SeatSwapInfo(
            new ClientUserTinyModel(notice.User), new ClientUserTinyModel(notice.Target), notice.fromOrder, notice.toOrder));
        RoomViewHelper.GetRoomDataView()?.RefreshMessageView();
    }
}

/// <summary>A line that tells who was moved, and by whom.</summary>
public sealed record SeatSwapInfo(ClientUserTinyModel OperatorUserModel, ClientUserTinyModel OperatedUserModel, int From, int To);

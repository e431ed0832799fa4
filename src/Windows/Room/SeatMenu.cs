using ChatRoom;

namespace Vorna;

/// <summary>What a tap on a seat does: sit down, move there, stand up, or see who sits there.</summary>
static class SeatMenu
{
    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    public static void Tap(int mic)
    {
        switch (Seats.GetSeatStatus(mic))
        {
            case RoomEnum.SeatStatus.OnMic:
                TapPerson(Seats.GetUserModelByMic(mic)!);
                break;
            case RoomEnum.SeatStatus.Locked when !RoomLogic.Inst.LogicData.isOwnerOrAdmin:
                UIHelper.Toast("cr_seat_locked");
                break;
            case RoomEnum.SeatStatus.Locked:
                UIHelper.ShowUINormalSelect("cr_unlock_seat", () => RoomMicLogic.RequestMicUnLocked(mic), null, MsgValueFrom.Toast);
                break;
            case var _ when Seats.GetMyUserModel() != null:
                RoomMicLogic.RequestChangeMicOrder(mic);
                break;
            default:
                RoomMicLogic.RequestMicUp(PlayerData.Inst.id, mic);
                break;
        }
    }

    static void TapPerson(ClientUserMicModel user)
    {
        if (user.IsMySelf())
            UIHelper.ShowUINormalSelect("cr_stand_up", RoomMicLogic.RequestMicDown, null, MsgValueFrom.Toast);
        else
            Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
            {
                PlayerId = (int)user.GetUserId(),
                PlayerInfo = user,
                isShowMute = true,
                PlayerInfoStyle = PlayerInfoStyle.Hall,
            }, false);
    }
}

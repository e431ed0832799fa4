using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static Xclient.NotifyUserPropertyChange;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Somebody in the room looks different, or has risen.</summary>
public sealed class RoomUserUpdateHandler : IBaseHandler
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    [RoomMessageBody(Pck.RoomNotifyMicWave)]
    void OnRoomNotifyMicWave(NotifyMicWave notice) => RoomMicLogic.Inst.LogicData.GetUserModelByUid(notice.UserId)?.micRipple.Value = notice.MicWave;

    [RoomMessageBody(Pck.ROOMNOTICEUserProperty)]
    void OnNotifyUserPropertyChange(NotifyUserPropertyChange notice)
    {
        if (notice.roomId != Room.roomId)
            return;
        if (notice.Property == UserProperty.RoyalLevel)
            Room.UpdateRoyal(notice.userId, (int)notice.Value);
        else if (notice.Property == UserProperty.MemberLevel && (notice.userId == 0 || Room.isMe(notice.userId)))
            Room.SetMemberLevel((int)notice.Value);
    }

    [RoomAnswer(Pck.ROOMModifyUserSkin)]
    void OnModifyRoomUserSkin(ModifyRoomUserSkinRes res)
    {
    }

    [RoomMessageBody(Pck.ROOMNotifyModifyUserSkin)]
    void OnNotifyModifyRoomUserSkin(NotifyModifyRoomUserSkin notice) => Room.UpdateSkin(notice.userId, notice.Skin, notice.User);
}

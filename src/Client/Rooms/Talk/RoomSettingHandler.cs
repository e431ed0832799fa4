using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Who may write in the room.</summary>
public sealed class RoomSettingHandler : IBaseHandler
{
    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    [RoomAnswer(Pck.RoomChatSetting)]
    static void OnRoomChatSetting(ChatPermissionSettingRes res)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomMessageSetting);
        UIHelper.Toast("gc_success");
        if (RoomLogic.Inst.LogicData.userModel.Value is { } me)
            Talk.OnChatLimit(me.GetName() ?? "", me.GetUserRole(), res.Value);
    }

    [RoomMessageBody(Pck.RoomNotifyChatSetting)]
    static void OnNotifyChatPermissionSetting(NotifyChatPermissionSetting notice) => Talk.OnChatLimit(notice.nickName, (UserRoleEnum)notice.userRole, notice.Value);
}

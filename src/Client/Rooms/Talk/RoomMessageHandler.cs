using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>What is said in the room.</summary>
public sealed class RoomMessageHandler : IBaseHandler
{
    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    [RoomMessageBody(Pck.RoomSayText)]
    void OnChatText(SayTextRes res)
    {
        switch ((Code)res.Code)
        {
            case Code.Succ:
                Talk.OnChatText(res);
                EventManager.Invoke(EventEnum.SendMessageArea, RoomMessageData.RoomTab);
                break;
            case Code.Fail:
                break;
            case Code.Silenced:
                UIHelper.Toast("cr_beenbanclient");
                break;
            default:
                RoomToast.IsDone(res.Code);
                break;
        }
    }

    [RoomMessageBody(Pck.RoomNoticeSayText)]
    void OnNoticeChatText(NotifySayText notice) => Talk.OnNoticeChatText(notice);

    [RoomMessageBody(Pck.RoomRoomSystemBroadcast)]
    void OnRoomSystemBroadCast(NotifySystemBroadcast notice) => Talk.OnRoomSystemBroadCast(notice);

    [RoomMessageBody(Pck.RoomNoticeSystemBan)]
    static void OnNoticeRoomBan(NoticeSystemRoomBan notice) => RoomMessageData.OnNoticeRoomBan(notice);
}

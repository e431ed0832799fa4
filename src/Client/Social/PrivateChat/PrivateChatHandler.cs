using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Private messages travel on the line to the chat rooms.</summary>
public sealed class PrivateChatHandler : IBaseHandler
{
    [RoomMessageBody(Pck.PCHATSendMsg)]
    void OnSendMsg(PrivateChatRes? reply, int code) => ChatMsgManager.Inst.OnSendAnswer(reply?.msgId ?? "", code);

    [RoomMessageBody(Pck.PCHATNotifyMsg)]
    void OnNotifyPrivateChat(NotifyPrivateChat notice) => ChatMsgManager.Inst.OnNews();

    [RoomMessageBody(Pck.PCHATPullMsg)]
    void OnPullPrivateChatRes(PullPrivateChatRes? reply, int code, int ack)
    {
        if (reply != null)
            ChatMsgManager.Inst.OnPulled(reply, ack);
    }
}

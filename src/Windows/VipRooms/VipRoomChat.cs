using Vorna.Engine;

namespace Vorna;

/// <summary>Three things to say to the others while everybody waits.</summary>
public sealed class VipRoomChat : Component
{
    [Bind] readonly Button hello = null!;
    [Bind] readonly Button hehehe = null!;
    [Bind] readonly Button bye = null!;

    protected override void OnCreated()
    {
        hello.onClick.Add(() => Say(HostedPhrases.Hello));
        hehehe.onClick.Add(() => Say(HostedPhrases.Laugh));
        bye.onClick.Add(() => Say(HostedPhrases.Bye));
    }

    static void Say(string phrase)
    {
        if (SendMsgCD.CheckSendInCD())
            UIManager.Inst.ToastByID("sendcd");
        else if (HallData.Inst.myVipRoomInfo is { } own)
            HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Chat, new VipRoomRequestData { roomid = own.Roomid, chatmsg = phrase }, false);
    }
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Three things to say to the others while everybody waits.</summary>
public class VipRoomChat : Component
{
    protected virtual bool IsBingo => false;

    [Bind] readonly Button hello = null!;
    [Bind] readonly Button hehehe = null!;
    [Bind] readonly Button bye = null!;

    protected override void OnCreated()
    {
        hello.onClick.Add(() => Say(HostedPhrases.Hello));
        hehehe.onClick.Add(() => Say(HostedPhrases.Laugh));
        bye.onClick.Add(() => Say(HostedPhrases.Bye));
    }

    void Say(string phrase)
    {
        if (SendMsgCD.CheckSendInCD())
            UIManager.Inst.ToastByID("sendcd");
        else if (HostedTable.OwnOf(IsBingo) is { } own)
            HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Chat, new VipRoomRequestData { roomid = own.Roomid, chatmsg = phrase }, IsBingo);
    }
}

/// <summary>The same at bingo.</summary>
public sealed class VipBingoRoomChat : VipRoomChat
{
    protected override bool IsBingo => true;
}

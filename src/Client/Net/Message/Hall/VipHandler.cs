using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Tables and bingo rooms that VIP players host.</summary>
public sealed class VipHandler : IBaseHandler
{
    /// <summary>Everybody is there, and the game begins.</summary>
    [HallMessageBody(Command.VipRoomStart, "a VIP table begins")]
    void OnVipRoomStartResponse(VipRoomStartResponse reply)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIPrivilege);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStoreNew);
        var hall = HallData.Inst;
        (hall.myVipRoomInfo, hall.myVipBingoRoomInfo) = (null, null);
        HallNet.StartVipGameConnect(reply);
    }
}

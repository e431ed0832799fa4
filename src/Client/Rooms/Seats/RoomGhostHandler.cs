using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Voices without a seat. Whoever looked for them shows what was found.</summary>
public sealed class RoomGhostHandler : IBaseHandler
{
    [RoomAnswer(Pck.RoomGhostMicScan)]
    static void ROOM_GHOST_MIC_SCAN_RES(GhostMicScanRes res)
    {
    }

    [RoomMessageBody(Pck.RoomGhostKick)]
    static void ROOM_GHOST_MIC_KICK_RES(GhostKickRes res)
    {
        RoomToast.IsDone(res.Code);
        foreach (var kick in res.Kicks)
            RoomLogic.Inst.LogicData.OnRoomKick(kick.userId);
    }
}

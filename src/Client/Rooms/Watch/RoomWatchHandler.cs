using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Games that the room watches.</summary>
public sealed class RoomWatchHandler : IBaseHandler
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    [RoomMessageBody(Pck.RoomNotifyWatchNextGame)]
    static void ROOM_NOTIFY_WATCH_NEXT_GAME(NotifyWatchNextGame notice) => RebroadcastLogic.Inst.RequestRebroadcast(notice.gameId, notice.toId);

    [RoomMessageBody(Pck.ROOMNOTICEWatchGameCmd)]
    static void RoomWatchGameNotice(NotifyWatchGameCmd notice)
    {
        if (notice.roomId != Room.roomId)
            return;
        switch (notice.cmd)
        {
            case NotifyWatchGameCmd.Cmd.LiveInterrupt:
                RebroadcastLogic.Inst.RequestRebroadcast(0, 0);
                break;
            case NotifyWatchGameCmd.Cmd.LiveEnd:
                RebroadcastLogic.Inst.GiveWay();
                EventManager.Invoke(EventEnum.StopGameLive, notice.User);
                break;
            case NotifyWatchGameCmd.Cmd.LiveNew when notice.User != null:
                Talk.Tell(ChatType.MangeRebroadcast, new ClientUserTinyModel(notice.User).ToClientUserModel());
                break;
        }
    }
}

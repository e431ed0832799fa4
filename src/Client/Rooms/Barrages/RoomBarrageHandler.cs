using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Words that fly over the room.</summary>
public sealed class RoomBarrageHandler : IBaseHandler
{
    [RoomMessageBody(Pck.RoomNotifyBarrage)]
    static void OnBarrage(NotifyShotBarrage notice) => RoomMessageLogic.Inst.LogicData.OnBarrage(notice.Barrage);

    [RoomMessageBody(Pck.RoomNotifyBarrageFollow)]
    static void OnFollow(NotifyFollowBarrage notice) => RoomMessageLogic.Inst.LogicData.OnFollowBarrage(notice);

    [RoomAnswer(Pck.RoomBarrageFollow)]
    static void OnFollowed(FollowBarrageRes res) => EventManager.Inst.FollowBarrage.Invoke(res.Id);
}

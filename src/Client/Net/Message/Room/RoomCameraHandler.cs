using ChatRoom;
using Enums;
using Net.Message;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Whose camera is on.</summary>
public sealed class RoomCameraHandler : IBaseHandler
{
    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    [RoomMessageBody(Pck.RoomMicVideoChange)]
    static void OnChangeMicVideo(ChangeMicVideoRes res)
    {
        if (!RoomMicHandler.IsDone(res.Code))
            return;
        Seats.OnChangeMicVideo(res);
        EventManager.Invoke(EventEnum.OnMyMicVideoChange, res.Video);
    }

    [RoomMessageBody(Pck.RoomNoticeMicVideoChange)]
    static void OnNoticeChangeMicVideo(NoticeChangeMicVideo notice) => Seats.OnNoticeChangeMicVideo(notice);
}

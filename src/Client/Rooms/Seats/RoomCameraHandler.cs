using ChatRoom;
using Enums;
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
        if (!Explain(res.Conds) && RoomToast.IsDone(res.Code))
            OnOwnVideo(res);
    }

    static void OnOwnVideo(ChangeMicVideoRes res)
    {
        Seats.OnChangeMicVideo(res);
        EventManager.Invoke(EventEnum.OnMyMicVideoChange, res.Video);
    }

    /// <summary>Who can't be seen on his seat yet learns what is missing.</summary>
    internal static bool Explain(List<MicVideoCond> missing)
    {
        if (missing.Count > 0)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChatVideoTip, missing);
        return missing.Count > 0;
    }

    [RoomMessageBody(Pck.RoomNoticeMicVideoChange)]
    static void OnNoticeChangeMicVideo(NoticeChangeMicVideo notice)
    {
        if (notice.userId == PlayerData.Inst.id)
            OnOwnVideo(new ChangeMicVideoRes { Video = notice.Video });
        else
            Seats.OnNoticeChangeMicVideo(notice);
    }
}

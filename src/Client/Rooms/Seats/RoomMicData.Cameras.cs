using Vorna;
using Xclient;

namespace ChatRoom;

public sealed partial class RoomMicData
{
    /// <summary>The player has switched his camera on or off.</summary>
    public void OnChangeMicVideo(ChangeMicVideoRes res)
    {
        Show(PlayerData.Inst.id, res.Video);
        VideoFactory.Inst.MuteLocalVideo(!res.Video);
        Reports?.Video(res.Video);
        // Nobody has told since he was last seen that he is back.
        RoomMicLogic.Inst.RequestChangeAppStatus(true);
    }

    public void OnNoticeChangeMicVideo(NoticeChangeMicVideo notice) => Show(notice.userId, notice.Video);

    void Show(long userId, bool hasVideo)
    {
        if (GetUserModelByUid(userId) is not { } user)
            return;
        user.SetMicVideo(hasVideo);
        View?.OnMicUp(user);
        EventManager.Inst.RefreshPlayerCard.Invoke(userId, true);
    }
}

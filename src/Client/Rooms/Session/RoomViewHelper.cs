using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The parts of the room's screen that show what the room's data tells them to.</summary>
public interface IRoomDataView
{
    void RefreshVideoView();
    void RefreshOnlineView();
    void RefreshMessageView();
    void MessageScrollEnd();
    void RefreshActivityView();
    void RefreshMusicView();
    void RefreshBarrageView();
    void RefreshWorldMessageView();
}

/// <summary>The seats on the room's screen.</summary>
public interface IRoomMicView
{
    void OnMicUp(ClientUserMicModel user);
    void OnMicDown(int mic, long userId);
    void OnMicLock(int mic);
    void OnMicUnLock(int mic);

    /// <summary>Somebody plays a moving picture on his seat.</summary>
    void OnSetEmoji(int mic, MicEmojiEffectItem item);

    /// <summary>A gift moves on the seat of whoever got it.</summary>
    void OnMicGift(int mic, long giftId, int count);

    /// <summary>Somebody has written a line.</summary>
    void OnLine(long userId);
}

/// <summary>The room's screen, for those who have news for it. It shows everything anew when it opens, so nobody has to remember what it missed.</summary>
public static class RoomViewHelper
{
    static readonly AppStatic<Views> views = new(() => new Views());

    /// <summary>Null while the room is not on the screen.</summary>
    public static IRoomDataView? GetRoomDataView() => RoomLogic.Inst.LogicData.roomIsMinify ? null : views.Value.Data;

    /// <inheritdoc cref="GetRoomDataView"/>
    public static IRoomMicView? GetRoomMicView() => RoomLogic.Inst.LogicData.roomIsMinify ? null : views.Value.Seats;

    /// <summary>Whoever reads another page is not called away from it: what goes on in the room has its sign there.</summary>
    public static bool IsSeen => !RoomLogic.Inst.LogicData.roomIsMinify && (UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) || UIManager.Inst.ExistUI(UIDataMgr.UIChatRoomWaterfall));

    /// <summary>A screen is there.</summary>
    public static void SetViews(IRoomDataView data, IRoomMicView seats) => (views.Value.Data, views.Value.Seats) = (data, seats);

    /// <summary>A screen has gone, perhaps after another has taken its place.</summary>
    public static void RemoveViews(IRoomDataView data)
    {
        if (views.Value.Data == data)
            (views.Value.Data, views.Value.Seats) = (null, null);
    }

    sealed class Views
    {
        public IRoomDataView? Data;
        public IRoomMicView? Seats;
    }
}

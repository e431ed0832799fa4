using Vorna;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// What the pages of a room show: who belongs to it, how far it has come, what its owner gets.
public sealed partial class RoomData
{
    /// <summary>Where this player, as an admin, may arrange the seats.</summary>
    public readonly Dictionary<long, bool> roomModeManage = [];

    const int Unknown = -1;

    /// <summary>What each kind of room offers.</summary>
    public readonly BindProperty<RespRoomTypeInfo> roomTypeInfo = new() { SilentValue = new() };

    public readonly BindProperty<ClientRoomMembers> roomMembers = new() { SilentValue = new() };
    public readonly BindProperty<RespRoomExpInfo> roomExpInfos = new();
    public readonly BindProperty<RespRoomWageInfo> roomWageInfo = new();
    public readonly BindProperty<ClientRoomContribRank> roomContribRank = new();

    public readonly BindProperty<ClientGlobalRoomControl> roomGlobalRoomView = new();

    /// <summary>Who was sent out, and by whom; the newest first.</summary>
    public readonly List<KickRec> kickRecs = [];

    /// <summary>The last page of them that is known.</summary>
    public int currentPage;

    /// <summary>−1 while that is not known.</summary>
    public int GetRoomMaxMember() =>
        roomTypeInfo.Value?.RoomManageLists.Find(manage => manage.RoomType == webRoomInfo.Value?.GetRoomType())?.MaxMember ?? Unknown;

    /// <summary>The owner hears of it only when it happened by itself: its time is over.</summary>
    void OnChangeBackground(string? id)
    {
        BackgroundLogic.Inst.SetBackground(id);
        if (webRoomInfo.Value?.GetIsHost() == true)
            UIHelper.Toast("room_bg_expired");
    }

    void ShowRole(long userId, UserRoleEnum role)
    {
        roomMembers.Value?.SetMemberRole(userId, role);
        UIDataMgr.UIChatRoomInfo.Tell(ChatRoomInfoOp.UpdateP2List, userId, role);
        UIDataMgr.UICRSetRole.Tell(CRSetRoleOP.CLOSE, userId);
        UIDataMgr.UICRSetRoleInvite.Tell(CRSetRoleOP.CLOSE, userId);
    }
}

/// <summary>What the windows of somebody's role are told.</summary>
public static class CRSetRoleOP
{
    public static readonly UIMessage<long> CLOSE = new();
}

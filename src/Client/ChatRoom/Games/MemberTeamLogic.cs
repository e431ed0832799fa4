using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The club of a room: its tasks, its events and its great gifts.</summary>
public sealed class MemberTeamLogic : SingletonLogic<MemberTeamLogic, MemberTeamData>;

public sealed class MemberTeamData
{
    public readonly BindProperty<List<RoomEventBigGift>> bigGiftsEvents = new();

    /// <summary>What the player has just done for the club, in its points.</summary>
    public readonly BindProperty<int> contribAdd = new();

    /// <summary>How far the player has come with what the club asks of him today.</summary>
    public readonly BindProperty<List<MGDailyTaskProgress>> taskProgress = new();

    public readonly BindProperty<List<RoomMGEvent>> roomMGEvents = new();

    public readonly BindProperty<RespRoomMGEventDetail> roomMGEventDetail = new();
}

using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The club of a room: its tasks, its events and its great gifts.</summary>
public sealed class MemberTeamLogic : SingletonLogic<MemberTeamLogic, MemberTeamData>;

public sealed class MemberTeamData
{
    public readonly BindProperty<List<RoomEventBigGift>> bigGiftsEvents = new();
}

using Web;

namespace ChatRoom;

/// <summary>A page of the ranks by diamonds: the rooms, or the people who give or get most.</summary>
public sealed class ClientDiamondRank(RespRank reply)
{
    public int GetRankType() => reply.RankType;
    public int GetRankTime() => reply.RankTime;
    public List<DiamondRankRoom> Rooms => reply.Rooms;
    public List<DiamondRankUser> Users => reply.Users;

    /// <summary>The room in which the player is; null in the ranks of people.</summary>
    public DiamondRankRoom? GetMyRoomInfo() => reply.MyRoom;

    public DiamondRankUser? Myself => reply.Myself;

    /// <summary>Server seconds at which the ranks begin anew.</summary>
    public long GetCharmRankEndTime() => reply.endAt;
}

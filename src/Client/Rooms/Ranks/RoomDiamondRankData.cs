using Vorna;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Which ranks by diamonds the player looked at last, and for how long a time.</summary>
public sealed class RoomDiamondRankData : SingletonTemplate<RoomDiamondRankData>
{
    public DiamondRankType rankType = DiamondRankType.RoomRank;
    public DiamondRankTime rankTime = DiamondRankTime.Day;
}

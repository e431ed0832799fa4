using Vorna;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>A place in the ranks by diamonds.</summary>
/// <param name="Rank">-1 without any diamonds.</param>
/// <param name="Country">Where the room is at home.</param>
/// <param name="Person">Null for a room.</param>
public sealed record DiamondPlace(long Id, string Name, string Picture, long Diamonds, int Rank, int Country = 0, IPlayerInfo? Person = null)
{
    public static DiamondPlace? Of(DiamondRankRoom? room) => room == null ? null : new(room.RoomId, room.Name, room.Img, room.Diamond, room.Rank, room.Country);

    public static DiamondPlace? Of(DiamondRankUser? user) => user == null ? null : new(user.UserId, user.Name, user.Img, user.Diamond, user.Rank, Person: user);
}

/// <summary>A page of the ranks by diamonds: the rooms, or the people who give or get most.</summary>
public sealed class ClientDiamondRank(RespRank reply)
{
    bool IsOfRooms => reply.RankType == (int)DiamondRankType.RoomRank;

    public int GetRankType() => reply.RankType;
    public int GetRankTime() => reply.RankTime;

    public IReadOnlyList<DiamondPlace> Places => field ??= [.. (IsOfRooms ? reply.Rooms.Select(DiamondPlace.Of) : reply.Users.Select(DiamondPlace.Of)).OfType<DiamondPlace>()];

    /// <summary>The player himself, or the room in which he is; null when he is in none.</summary>
    public DiamondPlace? Own => IsOfRooms ? DiamondPlace.Of(reply.MyRoom) : DiamondPlace.Of(reply.Myself);

    /// <summary>Server seconds at which the ranks begin anew.</summary>
    public long GetCharmRankEndTime() => reply.endAt;
}

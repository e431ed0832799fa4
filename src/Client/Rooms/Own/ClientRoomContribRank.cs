using Web;

namespace ChatRoom;

/// <summary>Who has given most in the room.</summary>
public sealed class ClientRoomContribRank(RespRoomContribRank reply)
{
    public long GetPoints() => reply.PointsSum;

    public long GetLastUpdateTs() => reply.LastUpdateTs;

    public List<ClientMemberContrib> GetRankMembers() => [.. reply.Members.Select(static row => new ClientMemberContrib(row))];

    public ClientMemberContrib GetMyRank() => new(reply.Myself ?? new());
}

/// <summary>The clubs of all rooms, the best first.</summary>
public sealed class ClientGlobalRoomControl(RespMGGlobalRanking reply)
{
    public long GetLastUpdateTs() => reply.lastUpdate;

    public List<MGGlobalRankingItem> GetRankMembers() => reply.Rankings;
}

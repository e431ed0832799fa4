using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Who belongs to the room, as far as the pages have been read.</summary>
public sealed class ClientRoomMembers
{
    readonly HashSet<long> memberHash = [];

    public List<RoomMember> members { get; } = [];
    public int page { get; private set; }
    public int member_cnt { get; private set; }
    public int max_member { get; private set; }

    /// <summary>When somebody has gone, others have moved up onto the page that was read last.</summary>
    public int NextPage { get; private set; } = 1;

    /// <summary>The first page begins anew; one that would leave a gap is not taken.</summary>
    public void SetMembers(RespRoomMemberList reply)
    {
        if (reply.Page > NextPage)
            return;
        (page, member_cnt, max_member, NextPage) = (reply.Page, reply.MemberCnt, reply.MaxMember, reply.Page + 1);
        if (page <= 1)
        {
            members.Clear();
            memberHash.Clear();
        }
        members.AddRange(reply.MemberLists.Where(member => memberHash.Add(member.PrettyId)));
    }

    /// <summary>Whoever is a guest again stands here no more.</summary>
    public void SetMemberRole(long id, UserRoleEnum role)
    {
        if (members.Find(member => member.UserId == id) is not { } found)
            return;
        found.Role = (int)role;
        if (role != UserRoleEnum.Guest)
            return;
        members.Remove(found);
        memberHash.Remove(found.PrettyId);
        NextPage = Math.Max(1, page);
    }

    public void ClearInfos() => (page, member_cnt, max_member, NextPage) = (0, 0, 0, 1);
}

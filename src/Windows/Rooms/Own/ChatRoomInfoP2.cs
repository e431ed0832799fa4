using Vorna;
using Vorna.Engine;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Who belongs to the room, page by page.</summary>
public sealed class ChatRoomInfoP2 : Component
{
    [Bind] readonly LoopViewRefresh members = null!;
    [Bind("search")] readonly CRInfoP2Search finder = null!;

    int requestCode;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static List<RoomMember> Known => Room.roomMembers.Value?.members ?? [];

    static bool m_isMaster => Room.webRoomInfo.Value?.GetIsHost() == true;

    List List => field ??= members.GetComponent<List>()!;

    protected override void OnCreated()
    {
        members.RegisterRequestHandler(done => Load(1, done), done => Load(Room.roomMembers.Value?.NextPage ?? 1, done), MakeRow);
        members.SubjectOf = static row => Known[row - 1].UserId;
        members.InitView(0);
    }

    public void Clear()
    {
        requestCode++;
        members.RefreshView(0);
        finder.CloseMask();
    }

    /// <summary>Begins with the first page again.</summary>
    public void Refresh()
    {
        if (Room.roomTypeInfo.Value is not { RoomManageLists.Count: > 0 })
            RoomLogic.Inst.RequestRoomTypeInfo();
        List.RefreshTip.State = Known.Count == 0 ? TipState.WaitLoad : TipState.None;
        members.RefreshView(Known.Count);
        Load(1, _ => members.UpdateRefreshTipStatus(Known.Count, TipState.None));
    }

    /// <summary>What comes after a newer question changes nothing.</summary>
    void Load(int page, Action<int> done)
    {
        var (request, before) = (++requestCode, Known.Count);
        RoomLogic.Inst.RequestRoomMembersByPage(page, count =>
        {
            if (IsDestroyed || request != requestCode)
                return;
            done(0);
            List.LoadTip.LoadsWhenSeen = count > (page == 1 ? 0 : before) && count < Room.roomMembers.Value!.member_cnt;
            members.RefreshView(count);
            finder.ShowCount();
        }, () =>
        {
            if (!IsDestroyed)
                done(0);
        });
    }

    ListItem? MakeRow(List list, int row)
    {
        if (Known.ElementAtOrDefault(row - 1) is not { } member)
            return null;
        var item = list.NewItem("Item");
        item?.Node.GetComponent<CRInfoMemberItem>()!.SetInfo(member, m_isMaster);
        return item;
    }

    public void ShowRole(long id, UserRoleEnum role)
    {
        members.RefreshView(Known.Count);
        finder.ShowRole(id, role);
    }
}

/// <summary>One of them. The owner can change what he is.</summary>
public sealed class CRInfoMemberItem : Component
{
    [Bind] readonly RoleMark role = null!;
    [Bind] readonly Button EmptyBtn = null!;

    PlayerDataShow Line => field ??= GetComponent<PlayerDataShow>()!;

    RoomMember? shown;

    protected override void OnCreated() =>
        EmptyBtn.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRSetRole, ((UserRoleEnum)shown!.Role, shown)));

    public void SetInfo(RoomMember member, bool isMaster)
    {
        shown = member;
        Line.Show(member, $"ID {member.PrettyId}");
        role.Show(member.Role, member.Official == 1);
        EmptyBtn.Node.SetActive(isMaster && member.Role != (int)UserRoleEnum.Owner);
    }
}

using Vorna;
using Vorna.Engine;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Who belongs to the room, page by page.</summary>
public sealed class ChatRoomInfoP2 : Component
{
    [Bind] readonly List members = null!;
    [Bind("search")] readonly CRInfoP2Search finder = null!;

    int requestCode;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static List<RoomMember> Known => Room.roomMembers.Value?.members ?? [];

    static bool m_isMaster => Room.webRoomInfo.Value?.GetIsHost() == true;

    protected override void OnCreated()
    {
        members.Rows(static () => Room.roomMembers.Value?.members, static member => member.UserId, (CRInfoMemberItem row, RoomMember member) => row.SetInfo(member, m_isMaster));
        members.OnPull(done => Load(1, done), done => Load(Room.roomMembers.Value?.NextPage ?? 1, done));
    }

    public void Clear()
    {
        requestCode++;
        members.Refresh();
        finder.CloseMask();
    }

    /// <summary>Begins with the first page again.</summary>
    public void Refresh()
    {
        if (Room.roomTypeInfo.Value is not { RoomManageLists.Count: > 0 })
            RoomLogic.Inst.RequestRoomTypeInfo();
        members.RefreshTip.State = Known.Count == 0 ? TipState.WaitLoad : TipState.None;
        members.Refresh();
        Load(1, _ =>
        {
            members.RefreshTip.State = TipState.None;
            members.Refresh();
        });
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
            members.LoadTip.LoadsWhenSeen = count > (page == 1 ? 0 : before) && count < Room.roomMembers.Value!.member_cnt;
            members.Refresh();
            finder.ShowCount();
        }, () =>
        {
            if (!IsDestroyed)
                done(0);
        });
    }

    public void ShowRole(long id, UserRoleEnum role)
    {
        members.Refresh();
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

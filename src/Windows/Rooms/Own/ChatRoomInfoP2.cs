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

    static RoomData Room => RoomLogic.Inst.LogicData;

    static bool m_isMaster => Room.webRoomInfo.Value?.GetIsHost() == true;

    protected override void OnCreated()
    {
        members.Rows(static () => Room.roomMembers.Value?.members, static member => member.UserId, (CRInfoMemberItem row, RoomMember member) => row.SetInfo(member, m_isMaster));
        members.OnPull(static done => RoomLogic.Inst.RequestRoomMembersByPage(1, done), static done => RoomLogic.Inst.RequestRoomMembersByPage(Room.roomMembers.Value?.NextPage ?? 1, done));
        // When somebody has gone while a page was on its way, there is still more behind the same row.
        members.LoadTip.GoesOnAt = static () => Room.roomMembers.Value?.members is { Count: > 0 } known ? known.Count : null;
    }

    public void Clear()
    {
        members.Refresh();
        finder.CloseMask();
    }

    /// <summary>Begins with the first page again.</summary>
    public void Refresh()
    {
        if (Room.roomTypeInfo.Value is not { RoomManageLists.Count: > 0 })
            RoomLogic.Inst.RequestRoomTypeInfo();
        members.Begin();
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

using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Whom a box is about: his head, his name, and what he is in the room.</summary>
static class RolePerson
{
    public static void Show(Node person, IPlayerInfo? player)
    {
        person.SetActive(player != null);
        if (player == null)
            return;
        person.GetComponentInChildren<HeadInfo>(true)!.Show(player);
        person.GetComponentInChildren<PlayerName>(true)!.Show(player);
    }
}

/// <summary>What who runs the room can do about somebody: change his role, or report him.</summary>
public sealed class UICRSetRoleReport : PopupUIBase, IOpensWith<IUserModel>
{
    const int LongestName = 16;

    [Bind] readonly EmojiText.EmojiText person = null!;
    [Bind("SetUserRoleBtn")] readonly Button m_setUserRoleBtn = null!;
    [Bind("ReportBtn")] readonly Button m_reportBtn = null!;

    IUserModel? user;

    protected override void InitComponent()
    {
        Bind(m_setUserRoleBtn, SetRole);
        Bind(m_reportBtn, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData((int)user!.GetUserId(), ReportModule.ROOM)));
    }

    public void Display(IUserModel arg)
    {
        user = arg;
        person.OptimizeName(arg.GetName() ?? "", LongestName, maxWidth: 500);
    }

    void SetRole()
    {
        if (RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(user?.GetUserId() ?? 0) is not { } found)
            RoomToast.ShowRoomToast((int)Enums.Code.UserNotInroom);
        else if (found.GetUserRole() is UserRoleEnum.Admin or UserRoleEnum.Member)
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRSetRole, (found.GetUserRole(), found));
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRSetRoleInvite, found);
    }
}

/// <summary>Offers what can be done with somebody's role, until he gets another one.</summary>
public abstract class RoleBox : PopupUIBase
{
    protected abstract long PersonId { get; }

    protected override void RegisterEvents() => Hear(CRSetRoleOP.CLOSE, id =>
    {
        if (id == PersonId)
            CloseUIForm();
    });
}

/// <summary>Makes an admin of a member, a member of an admin, or a guest of either.</summary>
public sealed class UICRSetRole : RoleBox, IOpensWith<(UserRoleEnum role, IPlayerInfo person)>
{
    [Bind] readonly Node person = null!;
    [Bind("person/now/admin")] readonly Node admin = null!;
    [Bind("person/now/member")] readonly Node member = null!;
    [Bind("Togs/Role")] readonly Toggle m_togRole = null!;
    [Bind("Togs/Role/Label")] readonly Text m_txtRole = null!;
    [Bind("Togs/Role/note")] readonly Text aboutRole = null!;
    [Bind("Togs/Remove")] readonly Toggle m_togRemove = null!;
    [Bind("btn_save")] readonly Button m_confirm = null!;

    UserRoleEnum m_cRole;
    int m_id;

    protected override long PersonId => m_id;

    bool IsAdmin => m_cRole == UserRoleEnum.Admin;

    protected override void InitComponent()
    {
        Bind(m_confirm, Save);
        m_togRole.onChanged.Add(_ => ShowSave());
        m_togRemove.onChanged.Add(_ => ShowSave());
    }

    public void Display((UserRoleEnum role, IPlayerInfo person) arg)
    {
        (m_cRole, m_id) = (arg.role, arg.person.GetIdx());
        RolePerson.Show(person, arg.person);
        m_togRole.SetWithoutEvent(false);
        m_togRemove.SetWithoutEvent(false);
        SetCurrentRole();
        ShowSave();
    }

    void SetCurrentRole()
    {
        admin.SetActive(IsAdmin);
        member.SetActive(!IsAdmin);
        m_txtRole.Content = Say(IsAdmin ? "cr_setmember" : "cr_setadmin");
        aboutRole.Content = Say(IsAdmin ? "room_member_note" : "room_admin_note");
    }

    void ShowSave() => m_confirm.Interactable = m_togRole.IsOn || m_togRemove.IsOn;

    void Save()
    {
        Action<long> request = (m_togRole.IsOn, IsAdmin) switch
        {
            (true, true) => RoomLogic.RequestRoomManagerDown,
            (true, false) => RoomLogic.RequestMemberUp,
            (false, true) => RoomLogic.RequestRoomManagerRemove,
            _ => RoomLogic.RequestMemberRemove,
        };
        request(m_id);
    }
}

/// <summary>Asks a guest to become a member.</summary>
public sealed class UICrSetRoleInvite : RoleBox, IOpensWith<IUserModel>
{
    const int LongestName = 16;

    [Bind] readonly Node person = null!;
    [Bind("InviteBtn")] readonly Button m_inviteBtn = null!;
    [Bind("InviteBtn/Text")] readonly Text invite = null!;

    IUserModel? user;

    protected override long PersonId => user?.GetUserId() ?? 0;

    protected override void InitComponent() => Bind(m_inviteBtn, () =>
    {
        RoomLogic.RequestMemberInvite(user!.GetUserId());
        DestroyUIForm();
    });

    public void Display(IUserModel arg)
    {
        user = arg;
        RolePerson.Show(person, arg);
        invite.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_invite_whom"), KestroHelper.OptimizeName(arg.GetName() ?? "", LongestName, true));
    }
}

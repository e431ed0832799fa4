using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Who in the room can be asked to a seat. Whoever is asked leaves the list.</summary>
public sealed class UIInviteSeat : MovePopup, IOpensWith<int>
{
    [Bind] readonly Text Title = null!;
    [Bind] readonly Button btn_shareRoom = null!;
    [Bind] readonly Button shareNow = null!;
    [Bind] readonly List view = null!;

    readonly HashSet<long> m_invited = [];
    List<ClientUserModel> m_canInviteList = [];
    int targetMic = -1;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        foreach (var share in (Button[])[btn_shareRoom, shareNow])
            Bind(share, () =>
            {
                CloseUIForm();
                UIManager.Inst.ShowUIForms(UIDataMgr.UIShareRoom);
            });
        view.Rows(() => m_canInviteList, static user => user.GetUserId(), (InviteSeatItem row, ClientUserModel user) => row.Show(user, m_invited.Contains(user.GetUserId()), Invite, OnGone));
        RoomLogic.Inst.LoadUsers(view, UserListType.Default, onPull: m_invited.Clear);
    }

    protected override void RegisterEvents()
    {
        Hear(Room.userOnlineList, users =>
        {
            if (view.RefreshTip.IsAsking || view.LoadTip.IsAsking || !IsAnybodyLeaving)
                RefreshOnline(users);
        });
        Hear(EventManager.Inst.OnMicUp, OnSeated);
        Hear(EventManager.Inst.OnMicDown, OnStood);
    }

    protected override void Ask() => RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);

    /// <summary>The list is made anew once nobody is on his way out of it any more.</summary>
    bool IsAnybodyLeaving => view.Node.GetComponentsInChildren<InviteSeatItem>().Any(static row => row.IsLeaving);

    /// <summary>Whoever has a seat need not be asked any more.</summary>
    void OnSeated(ClientUserMicModel user)
    {
        if (!IsAnybodyLeaving && m_canInviteList.Exists(other => other.GetUserId() == user.GetUserId()))
            RefreshOnline(Room.userOnlineList.Value);
    }

    /// <summary>Now he can be asked.</summary>
    void OnStood(int mic, long user)
    {
        if (!m_canInviteList.Exists(other => other.GetUserId() == user))
            RefreshOnline(Room.userOnlineList.Value);
    }

    /// <param name="arg">The seat, from 0.</param>
    public void Display(int arg)
    {
        targetMic = arg;
        m_invited.Clear();
        Title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("seat_invite_title"), targetMic + 1);
        RefreshOnline(Room.userOnlineList.Value);
    }

    /// <summary>Whoever may not speak could not sit down.</summary>
    List<ClientUserModel> FilterUninvitable(IEnumerable<ClientUserModel> users) =>
        [.. users.Where(user => !user.IsMySelf() && !user.GetSlienced() && !m_invited.Contains(user.GetUserId()) && RoomMicLogic.Inst.LogicData.GetUserModelByUid(user.GetUserId()) == null)];

    void RefreshOnline(List<ClientUserModel>? users)
    {
        m_canInviteList = FilterUninvitable(users ?? []);
        view.Refresh();
    }

    void Invite(ClientUserModel user)
    {
        var id = user.GetUserId();
        m_invited.Add(id);
        RoomMicLogic.RequestInviteMic(id, targetMic, this.WhileOpen<int>(_ =>
        {
            m_invited.Remove(id);
            view.Refresh();
        }));
    }

    void OnGone()
    {
        if (!IsAnybodyLeaving)
            RefreshOnline(Room.userOnlineList.Value);
    }
}

/// <summary>Somebody who can be asked to a seat. Once he is, his row says so and goes.</summary>
public sealed class InviteSeatItem : Component
{
    const float Rest = 3, LeaveTime = 0.5f, CloseTime = 0.2f, Away = 1500;

    [Bind] readonly PlayerDataShow line = null!;
    [Bind] readonly RoleAndID role = null!;
    [Bind] readonly Button btn_invite = null!;
    [Bind] readonly Node invited = null!;

    Action invite = static () => { };
    float length;

    public bool IsLeaving { get; private set; }

    ListItem Row => field ??= GetComponent<ListItem>()!;

    protected override void OnCreated()
    {
        length = Node.Size.Y;
        btn_invite.onClick.Add(() => invite());
    }

    protected override void OnDisabled() => Stay();

    void Stay()
    {
        IsLeaving = false;
        CancelScheduled();
        line.Node.KillTweens();
        Node.KillTweens();
        line.Node.AnchoredPosition = Vector2.Zero;
    }

    public void Show(ClientUserModel user, bool isInvited, Action<ClientUserModel> onInvite, Action onGone)
    {
        Stay();
        Row.Length = length;
        line.Show(user, RoleAndID.HasRole(user) ? "" : LocalizationManager.GetLocalizationData("cr_guest"));
        line.Note.Node.SetActive(line.Note.Content.Length > 0);
        role.Show(user);
        ShowInvited(false);
        invite = () =>
        {
            onInvite(user);
            Leave(onGone);
        };
        if (isInvited)
            Leave(onGone);
    }

    void Leave(Action onGone)
    {
        ShowInvited(true);
        IsLeaving = true;
        OnceHeRests(() => line.Node.MoveTo(new Vector2(-Away, 0), LeaveTime).With(Eases.InQuad).Then(() => OnceHeRests(() => CloseUp(onGone))));
    }

    /// <summary>Whoever asks several people finds the next one where he was.</summary>
    void OnceHeRests(Action act)
    {
        var left = Rest - (float)Pointer.SinceLastPress;
        if (left > 0)
            After(left, () => OnceHeRests(act));
        else
            act();
    }

    /// <summary>Those below move up.</summary>
    void CloseUp(Action onGone)
    {
        Surprise.Note(Row.List.Node);
        Tweens.Value(length, -Row.List.Gap, CloseTime, left => Row.Length = left).On(Node).Then(() =>
        {
            IsLeaving = false;
            onGone();
        });
    }

    void ShowInvited(bool isInvited)
    {
        btn_invite.Node.SetActive(!isInvited);
        invited.SetActive(isInvited);
    }
}

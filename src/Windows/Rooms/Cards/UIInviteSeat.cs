using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Who in the room can be asked to a seat. Whoever is asked leaves the list.</summary>
public sealed class UIInviteSeat : MovePopup, IOpensWith<int>
{
    /// <summary>So many people come with the first page.</summary>
    const int PageSize = 50;

    [Bind] readonly Text Title = null!;
    [Bind] readonly Button btn_shareRoom = null!;
    [Bind] readonly Button shareNow = null!;
    [Bind] readonly List view = null!;
    [Bind] readonly Node empty = null!;

    readonly HashSet<long> m_invited = [];
    List<ClientUserModel> m_canInviteList = [];
    Action<int>? m_onlineLoadCallback;
    int targetMic = -1;
    bool isCheckEmptyAutoLoad;

    /// <summary>So many were known when the next page was asked for.</summary>
    int before;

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
        view.OnPull(done =>
        {
            (m_onlineLoadCallback, before) = (done, 0);
            m_invited.Clear();
            RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
        }, done =>
        {
            if (Room.onlineCnt.Value <= PageSize || !LoadMore())
                done(0);
            else
                m_onlineLoadCallback = done;
        });
    }

    bool LoadMore()
    {
        if (Room.GetUserOnlineLast() is not { } last)
            return false;
        before = Room.userOnlineList.Value!.Count;
        RoomLogic.Inst.RequestLoadUserList(last.GetUserId(), last.GetPriority(), UserListType.Default);
        return true;
    }

    protected override void RegisterEvents()
    {
        Hear(Room.userOnlineList, users =>
        {
            if (m_onlineLoadCallback != null || !IsAnybodyLeaving)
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
        before = 0;
        Title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("seat_invite_title"), targetMic + 1);
        RefreshOnline(Room.userOnlineList.Value);
    }

    /// <summary>Whoever may not speak could not sit down.</summary>
    List<ClientUserModel> FilterUninvitable(IEnumerable<ClientUserModel> users) =>
        [.. users.Where(user => !user.IsMySelf() && !user.GetSlienced() && !m_invited.Contains(user.GetUserId()) && RoomMicLogic.Inst.LogicData.GetUserModelByUid(user.GetUserId()) == null)];

    void RefreshOnline(List<ClientUserModel>? users)
    {
        m_canInviteList = FilterUninvitable(users ?? []);
        var looksFurther = m_canInviteList.Count == 0 && isCheckEmptyAutoLoad && Room.onlineCnt.Value > PageSize;
        isCheckEmptyAutoLoad = false;
        if (looksFurther && LoadMore())
            return;
        empty.SetActive(m_canInviteList.Count == 0);
        view.Node.SetActive(m_canInviteList.Count > 0);
        // After a broken line only the first page is known again.
        if (users?.Count < before)
            before = 0;
        // The next page is asked for when the last row is seen, until one brings nobody new: a wheel can't pull.
        view.LoadTip.LoadsWhenSeen = Room.onlineCnt.Value > PageSize && users?.Count > before;
        m_onlineLoadCallback?.Invoke(0);
        m_onlineLoadCallback = null;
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
        if (IsAnybodyLeaving)
            return;
        isCheckEmptyAutoLoad = true;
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

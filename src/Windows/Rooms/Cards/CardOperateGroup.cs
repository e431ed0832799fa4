using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What those who run a room can do with somebody.</summary>
public sealed class CardOperateGroup : BaseBehaviour
{
    [Bind("InviteSeatBtn")] readonly Button m_inviteSeatBtn = null!;
    [Bind("KickSeatBtn")] readonly Button m_kickSeatBtn = null!;
    [Bind("MuteMicBtn")] readonly Button m_muteMicBtn = null!;
    [Bind("OpenMicBtn")] readonly Button m_openMicBtn = null!;
    [Bind("BanChatBtn")] readonly Button m_banChatBtn = null!;
    [Bind("UnBanChatBtn")] readonly Button m_unBanChatBtn = null!;
    [Bind("KickRoomBtn")] readonly Button m_kickRoomBtn = null!;
    [Bind("KickRoomBtn/icon")] readonly Image kickIcon = null!;
    [Bind] readonly Button btn_clear_gift_score = null!;

    ClientUserModel? userModel;
    ClientUserMicModel? userMicModel;
    bool isManaged, isKickLocked;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static RoomData Room => RoomLogic.Inst.LogicData;

    Button[] All => [m_inviteSeatBtn, m_kickSeatBtn, m_muteMicBtn, m_openMicBtn, m_banChatBtn, m_unBanChatBtn, m_kickRoomBtn, btn_clear_gift_score];

    long UserId => userModel!.GetUserId();

    string Name => userModel!.GetName() ?? "";

    protected override void OnCreated()
    {
        m_inviteSeatBtn.onClick.Add(() => Confirm("cr_micinvite", () => RoomMicLogic.RequestInviteMic(UserId, -1)));
        m_kickSeatBtn.onClick.Add(() => Confirm("cr_kickseat", () => RoomMicLogic.Inst.RequestKickMic(UserId)));
        m_muteMicBtn.onClick.Add(() => Forbid(true));
        m_openMicBtn.onClick.Add(() => Forbid(false));
        m_banChatBtn.onClick.Add(() => Confirm("cr_ban", () => RoomLogic.RequestUserSlience(UserId, true)));
        m_unBanChatBtn.onClick.Add(() => Confirm("cr_unban", () => RoomLogic.RequestUserSlience(UserId, false)));
        m_kickRoomBtn.onClick.Add(KickFromRoom);
        btn_clear_gift_score.onClick.Add(() => GiftScoreQuestion.Ask(userModel!, isOwn: false));
    }

    protected override void OnEnabled()
    {
        Hear(EventEnum.RoomLogin, FollowSeat);
        Hear(Room.userList, OnPeople);
    }

    /// <summary>What somebody else does with him is told of the person in the newest list.</summary>
    void OnPeople(List<ClientUserModel>? people)
    {
        if (!isManaged || Room.GetOnlineUserModelByUid(UserId) is not { } known)
            return;
        StopHearing(userModel?.slienced, RefreshBanChat);
        userModel = known;
        Follow(known.slienced, RefreshBanChat);
        RefreshBanChat(known.GetSlienced());
    }

    protected override void OnDestroyed() => Forget();

    void Forget()
    {
        StopHearing(userModel?.slienced, RefreshBanChat);
        StopHearing(userMicModel?.micForbidden, RefreshMicForbidden);
    }

    public void InitUserModel(ClientUserModel user)
    {
        Forget();
        (userModel, userMicModel, isManaged) = (user, null, false);
        foreach (var button in All)
            button.Node.SetActive(false);
    }

    /// <param name="hideKick">He is protected: the way stays, and says what it takes.</param>
    public void InitGroup(ClientUserModel user, bool hideKick)
    {
        // An answer about him can come later than news of him.
        var known = Room.GetUserModelByUid(user.GetUserId()) ?? user;
        InitUserModel(known);
        isManaged = Room.isOwnerOrAdmin;
        if (!isManaged)
            return;
        Follow(known.slienced, RefreshBanChat);
        RefreshBanChat(known.GetSlienced());
        m_kickRoomBtn.Node.SetActive(true);
        isKickLocked = hideKick;
        kickIcon.Sprite = Pictures.Load(hideKick ? "Textures/Icons/lock-simple-fill" : "Textures/Icons/door-open-fill");
        FollowSeat();
    }

    void FollowSeat()
    {
        if (!isManaged)
            return;
        StopHearing(userMicModel?.micForbidden, RefreshMicForbidden);
        userMicModel = Seats.GetUserModelByUid(UserId);
        ShowOffer();
        m_kickSeatBtn.Node.SetActive(userMicModel != null);
        if (userMicModel == null)
            return;
        Follow(userMicModel.micForbidden, RefreshMicForbidden);
        RefreshMicForbidden(userMicModel.GetMicForbidden());
    }

    /// <summary>Neither of the two asks first, and they lie in the same place.</summary>
    void RefreshMicForbidden(bool forbidden)
    {
        var (now, before) = forbidden ? (m_openMicBtn.Node, m_muteMicBtn.Node) : (m_muteMicBtn.Node, m_openMicBtn.Node);
        if (before.ActiveSelf)
            Surprise.Note(now, isOther: true);
        now.SetActive(true);
        before.SetActive(false);
    }

    /// <summary>Whoever may not speak could not sit down.</summary>
    void ShowOffer() => m_inviteSeatBtn.Node.SetActive(userMicModel == null && !userModel!.GetSlienced());

    void RefreshBanChat(bool ban)
    {
        ShowOffer();
        m_banChatBtn.Node.SetActive(!ban);
        m_unBanChatBtn.Node.SetActive(ban);
    }

    public void ShowClearGiftScore() => btn_clear_gift_score.Node.SetActive(true);

    static void Leave() => UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomPlayerCard);

    void Confirm(string question, Action request) => UIHelper.ShowUINormalSelect(question, () =>
    {
        request();
        Leave();
    }, null, MsgValueFrom.Toast, parameters: [Name, SentOut.Minutes]);

    void Forbid(bool forbidden)
    {
        if (Seats.GetUserModelByUid(UserId) is { } seated)
            RoomMicLogic.RequestUserMicForbidden(UserId, seated.GetMicOrder(), forbidden);
    }

    /// <summary>Whoever may block people for good is asked whether he wants to.</summary>
    void KickFromRoom()
    {
        if (isKickLocked)
        {
            UIHelper.Toast("kick_needs_vip");
            return;
        }
        if (userModel!.IsOfficial())
        {
            RoomToast.ShowRoomToast((int)Enums.Code.DenyKickOfficialUser);
            return;
        }
        if (!MayBlock)
        {
            Confirm("cr_kickroom", () => RoomLogic.RequestRoomUserKick(UserId, false));
            return;
        }
        var isBlocked = false;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            title = LocalizationManager.GetLocalizationData("note"),
            content = TextFormat.Fill(LocalizationManager.GetLocalizationToastData("cr_kickroom"), Name, SentOut.Minutes),
            yes = LocalizationManager.GetLocalizationData("confirm"),
            no = LocalizationManager.GetLocalizationData("cancel"),
            setActiveName = "JoinThtBlacklist",
            OnActiveObject = part =>
            {
                var toggle = part.GetComponentInChildren<Toggle>(true)!;
                toggle.SetWithoutEvent(false);
                toggle.onChanged.Add(isOn => isBlocked = isOn);
            },
            OnYes = () =>
            {
                if (MayBlock)
                {
                    RoomLogic.RequestRoomUserKick(UserId, isBlocked);
                    Leave();
                }
                else
                    UIHelper.Toast("blacklist_add_failed");
                return true;
            },
        });
    }

    static bool MayBlock => Room.userModel.Value?.GetUserRole() == RoomEnum.UserRoleEnum.Owner || Room.isOwnerOrAdmin && Room.blacklistManage.Value;
}

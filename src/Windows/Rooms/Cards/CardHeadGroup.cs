using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The upper part of a card: who he is, and what anybody can do.</summary>
public sealed class CardHeadGroup : BaseBehaviour
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Image flag = null!;
    [Bind] readonly EmojiText.EmojiText playerName = null!;
    [Bind] readonly Image vip = null!;
    [Bind] readonly Text vipLevel = null!;
    [Bind] readonly Image royal = null!;
    [Bind] readonly Node club = null!;
    [Bind] readonly Text clubLevel = null!;
    [Bind] readonly Button playerNumber = null!;
    [Bind] readonly Text number = null!;
    [Bind] readonly RoleAndID m_RoleAndID = null!;
    [Bind] readonly Button m_setBtn = null!;
    [Bind] readonly Button m_reportBtn = null!;
    [Bind] readonly Button m_setForceMicOn = null!;
    [Bind] readonly Button m_setForceMicOff = null!;
    [Bind] readonly Button m_setForceViedoOn = null!;
    [Bind] readonly Button m_setForceViedoOff = null!;
    [Bind] readonly Button btn_BlacklistAdd = null!;
    [Bind("btn_BlacklistAdd/icon")] readonly Image blockIcon = null!;
    [Bind("btn_BlacklistAdd/text")] readonly Text blockText = null!;
    [Bind] readonly Button m_atBtn = null!;
    [Bind] readonly Button btnGiftWall = null!;
    [Bind] readonly Button btnTopFans = null!;

    ClientUserModel? userModel;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        m_setBtn.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRSetRoleReport, userModel!));
        m_reportBtn.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(userModel!.GetUserId(), ReportModule.ROOM)));
        m_atBtn.onClick.Add(() =>
        {
            RoomMessageLogic.Inst.LogicData.atMessage.ForceValue = userModel;
            Leave();
            UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomOnline);
        });
        m_setForceMicOn.onClick.Add(() => Hear(false));
        m_setForceMicOff.onClick.Add(() => Hear(true));
        m_setForceViedoOn.onClick.Add(() => See(false));
        m_setForceViedoOff.onClick.Add(() => See(true));
        btn_BlacklistAdd.onClick.Add(() =>
        {
            var id = (int)userModel!.GetUserId();
            if (GameData.Inst.IsInMuteList(id))
                RoomLogic.Unblock(id);
            else
                RoomLogic.Block(id);
        });
        btnGiftWall.onClick.Add(() =>
        {
            Leave();
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, userModel!);
        });
        btnTopFans.onClick.Add(() =>
        {
            Leave();
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftContributeRank, userModel!);
        });
        playerNumber.onClick.Add(() =>
        {
            Clipboard.Text = $"{userModel!.GetUserPrettyId()}";
            UIManager.Inst.ToastByID("copied");
        });
    }

    static void Leave() => UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomPlayerCard);

    protected override void OnEnabled()
    {
        Hear(EventEnum.BlackChanged, Refresh);
        Hear(EventManager.Inst.UpdatePlayerInfo, OnKnown);
    }

    void OnKnown(GameHall.PlayerShowInfo player)
    {
        if (player.Idx == userModel?.GetUserId())
            ShowCountry(player.Country);
    }

    public void InitGroup(ClientUserModel user)
    {
        userModel = user;
        var isMe = user.IsMySelf();
        var isOwner = RoomLogic.Inst.LogicData.userModel.Value?.GetUserRole() == RoomEnum.UserRoleEnum.Owner;
        head.Show(user);
        playerName.OptimizeName(user.GetName() ?? "", 20, maxWidth: 700);
        FindCountry((int)user.GetUserId());
        vip.Node.SetActive(user.GetVipLevel() > VIPLevel.None);
        vipLevel.Content = $"VIP {(int)user.GetVipLevel()}";
        royal.GetComponent<RoyalLevelShow>()!.Show(user.RoyalLevel);
        club.SetActive(user.memberLevel > 0);
        clubLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("club_level"), user.memberLevel);
        number.Content = $"ID {user.GetUserPrettyId()}";
        m_RoleAndID.Show(user);
        m_setBtn.Node.SetActive(!isMe && isOwner);
        m_reportBtn.Node.SetActive(!isMe && !isOwner);
        m_atBtn.Node.SetActive(!isMe);
        Refresh();
    }

    /// <summary>The room tells only of those on its seats where they are from; the hall knows it of all.</summary>
    void FindCountry(int id)
    {
        var country = Seats.GetUserModelByUid(id)?.GetCountry() ?? RoomLogic.Inst.LogicData.GetUserPlayerInfo(id)?.Country;
        ShowCountry(country ?? 0);
        if (country == null)
            HallNet.Inst.SendPlayerInfoRequest(id);
    }

    void ShowCountry(int id)
    {
        var country = PlayerData.Inst.GetCountryData(id, 0);
        flag.Node.SetActive(country != null);
        AssetLoader.GetCountryPic(country?.flagUrl, flag);
    }

    void Refresh()
    {
        if (userModel == null)
            return;
        var seated = userModel.IsMySelf() ? null : Seats.GetUserModelByUid(userModel.GetUserId());
        var isBlocked = GameData.Inst.IsInMuteList((int)userModel.GetUserId());
        m_setForceMicOn.Node.SetActive(seated?.GetMicCanListen() == true);
        m_setForceMicOff.Node.SetActive(!isBlocked && seated?.GetMicCanListen() == false);
        m_setForceViedoOn.Node.SetActive(seated?.GetMicVideo() == true && seated.GetVedioCanSeen());
        m_setForceViedoOff.Node.SetActive(!isBlocked && seated?.GetMicVideo() == true && !seated.GetVedioCanSeen());
        btn_BlacklistAdd.Node.SetActive(!userModel.IsMySelf());
        blockIcon.Sprite = Pictures.Load(isBlocked ? "Textures/Icons/eye-fill" : "Textures/Icons/eye-slash-fill");
        blockText.Key = isBlocked ? "ids_ui_card_unblock" : "ids_ui_card_block";
    }

    public void HideOnMicIcon()
    {
        foreach (var button in (Button[])[m_setForceMicOn, m_setForceMicOff, m_setForceViedoOn, m_setForceViedoOff])
            button.Node.SetActive(false);
    }

    void Hear(bool isHeard) => Change(seated =>
    {
        seated.SetMicCanListen(isHeard);
        VideoFactory.Inst.MuteUserTemporaily((uint)seated.GetUserId(), !isHeard);
    });

    void See(bool isSeen) => Change(seated => seated.SetVedioCanSeen(isSeen));

    /// <summary>Only this player hears and sees him or not, and only until he leaves his seat.</summary>
    void Change(Action<ClientUserMicModel> change)
    {
        if (Seats.GetUserModelByUid(userModel!.GetUserId()) is not { } seated)
        {
            UIHelper.Toast("room_mic_can_listen");
            Refresh();
            return;
        }
        change(seated);
        RoomViewHelper.GetRoomMicView()?.OnMicUp(seated);
        Refresh();
    }
}

/// <summary>What somebody is in the room, as a tag with sign and word; visitors have none.</summary>
public sealed class RoleAndID : Component
{
    [Bind] readonly Image icon = null!;
    [Bind] readonly Text text = null!;

    static readonly Dictionary<RoomEnum.UserRoleEnum, (string Style, string Icon, string Key)> looks = new()
    {
        [RoomEnum.UserRoleEnum.Owner] = ("tag saffron", "crown-simple-fill", "ids_ui_role_owner"),
        [RoomEnum.UserRoleEnum.Admin] = ("tag blue", "shield-check-fill", "ids_ui_role_admin"),
        [RoomEnum.UserRoleEnum.Member] = ("tag green", "user-fill", "ids_ui_role_member"),
    };

    /// <summary>Guests have none.</summary>
    public static bool HasRole(IUserModel user) => looks.ContainsKey(user.GetUserRole());

    public void Show(IUserModel user)
    {
        var hasRole = looks.TryGetValue(user.GetUserRole(), out var look);
        Node.SetActive(hasRole);
        if (!hasRole)
            return;
        GetComponent<Image>()!.Style = look.Style;
        icon.Sprite = Pictures.Load($"Textures/Icons/{look.Icon}");
        text.Key = look.Key;
    }
}

/// <summary>The large buttons of a card: a gift, and friendship or a chat.</summary>
public sealed class CardGiftGroup : Component
{
    /// <summary>Every room has this gift.</summary>
    const long FirstGift = 80001;

    [Bind] readonly Button m_sendGiftsBtn = null!;
    [Bind] readonly Button m_addFriendsBtn = null!;
    [Bind] readonly Button btnChat = null!;
    [Bind] readonly RedDotItem chatRedDotItem = null!;

    ClientUserModel? _userModel;

    protected override void OnCreated()
    {
        m_sendGiftsBtn.onClick.Add(OnClickSendGifts);
        m_addFriendsBtn.onClick.Add(OnClickAddFriends);
        btnChat.onClick.Add(OnClickChat);
    }

    protected override void OnEnabled() => Hear(EventManager.Inst.OnFriend, ShowFriendship);

    public void InitGroup(ClientUserModel userModel)
    {
        _userModel = userModel;
        ShowFriendship();
        chatRedDotItem.Tag = ChatMsgManager.MakeSessionId(userModel.GetUserId());
    }

    /// <summary>The two can become friends, or end it, while the card is open.</summary>
    void ShowFriendship()
    {
        if (_userModel is not { } user)
            return;
        var isFriend = GameData.Inst.IsFriend(user.GetUserId(), false);
        m_addFriendsBtn.Node.SetActive(user.GetUserPrettyId() != 0 && !isFriend);
        btnChat.Node.SetActive(user.GetUserPrettyId() != 0 && isFriend);
    }

    void OnClickSendGifts()
    {
        if (RoomGiftLogic.Inst.LogicData.roomGifts.Value == null)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomPlayerCard);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomOnline);
        Give(_userModel);
    }

    /// <summary>Opens the gifts with somebody to give them to.</summary>
    public static void Give(ClientUserModel? user)
    {
        var gifts = RoomGiftLogic.Inst.LogicData;
        UICRGifts.SendTargetUser = user;
        var gift = gifts.GetCommonGift().FirstOrDefault() ?? gifts.roomGifts.Value?.GetNearstProp(0, GiftTabType.All);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, user, gift?.Id ?? FirstGift));
    }

    /// <summary>The card comes back after the talk, if he is still in a room.</summary>
    void OnClickChat()
    {
        if (_userModel is not { } user || GameData.Inst.GetGameFriendById((int)user.GetUserId()) is not { } friend)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomPlayerCard);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(friend) with
        {
            needShowPrivateSendGift = false,
            CloseAction = () =>
            {
                if (UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom))
                    MicOperateHelper.PlayerCard(user, PermissionHelper.KickPermission.None);
            },
        });
    }

    void OnClickAddFriends()
    {
        var user = _userModel!;
        RoomLogic.CheckGiftAddFriend(this, user.GetUserId(), reply =>
        {
            if (reply.Ok)
            {
                UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomPlayerCard);
                UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftsMakeFriendRequest, user);
            }
            else
                UIManager.Inst.ToastByID("add_friend_tips1");
        });
    }
}

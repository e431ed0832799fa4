using Vorna;
using Vorna.Engine;
using Xclient;
using KickPermission = Vorna.PermissionHelper.KickPermission;

namespace ChatRoom;

/// <summary>Who is in the room: everybody, those with a label of the owner, and newcomers to the game.</summary>
public sealed class UIRoomOnline : MovePopup
{
    [Bind] readonly Text m_onlineText = null!;
    [Bind] readonly Button btn_help = null!;
    [Bind] readonly Button btn_edit = null!;
    [Bind] readonly TabGroup2 tabs = null!;
    [Bind] readonly Node Toggle_NewUser = null!;
    [Bind] readonly InputField friendSearch = null!;
    [Bind] readonly List onlineContent = null!;
    [Bind] readonly List deckContent = null!;
    [Bind] readonly List newUserContent = null!;
    [Bind] readonly Node nobody = null!;

    readonly Page[] pages = new Page[3];
    bool firstOpen;

    static RoomData Room => RoomLogic.Inst.LogicData;

    Page Current => pages[Math.Max(0, tabs.current_select_index)];

    /// <summary>One of the three lists.</summary>
    sealed class Page(List view, UserListType type, BindProperty<List<ClientUserModel>> source)
    {
        /// <summary>A part of a name or number; everybody while it is empty.</summary>
        public string Wanted { get; set; } = "";

        string Number => Digits.Plain(Wanted);

        public List View => view;
        public UserListType Type => type;

        public List<ClientUserModel> People => Wanted.Length == 0 ? source.Value!
            : [.. source.Value!.Where(user => user.GetName()?.Contains(Wanted, StringComparison.OrdinalIgnoreCase) == true || $"{user.GetUserPrettyId()}".Contains(Number, StringComparison.Ordinal))];

        public void Init()
        {
            view.Rows(() => People, static user => user.GetUserId(), (RoomOnlineItem row, ClientUserModel user) => row.RefreshItem(user, type, Number));
            RoomLogic.Inst.LoadUsers(view, type);
        }
    }

    protected override void InitComponent()
    {
        pages[0] = new Page(onlineContent, UserListType.Default, Room.userOnlineList);
        pages[1] = new Page(deckContent, UserListType.Deck, Room.deckOnlineList);
        pages[2] = new Page(newUserContent, UserListType.Newbie, Room.newUserOnlineList);
        foreach (var page in pages)
            page.Init();
        tabs.OnValueChanged.Add(change =>
        {
            if (!change.IsSelected)
                return;
            firstOpen &= Current == pages[0];
            ShowPage();
        });
        friendSearch.onChanged.Add(text =>
        {
            pages[0].Wanted = text.Trim();
            ShowPage();
        });
        Bind(btn_help, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Deck)));
        Bind(btn_edit, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomTagSetting));
    }

    protected override void RegisterEvents()
    {
        Hear(Room.userOnlineList, OnList);
        Hear(Room.deckOnlineList, OnLabelled);
        Hear(Room.newUserOnlineList, OnList);
        Hear(Room.onlineCnt, OnCount);
        Hear(EventManager.Inst.RefreshPlayerCard, OnSeat);
        Hear(Room.roomLogined, OnLine);
        Hear(Room.webRoomInfo, ShowNewcomers);
    }

    public override void Display()
    {
        base.Display();
        friendSearch.Content = "";
        pages[0].Wanted = "";
        btn_edit.Node.SetActive(Room.userModel.Value?.GetUserRole() == RoomEnum.UserRoleEnum.Owner);
        ShowNewcomers(Room.webRoomInfo.Value);
        Room.InitOnlineUserList();
        OnCount(Room.onlineCnt.Value);
        firstOpen = true;
        tabs.SetDefaultIndex(0);
        ShowPage();
    }

    protected override void Ask()
    {
        foreach (var type in (UserListType[])[UserListType.Deck, UserListType.Default, UserListType.Newbie])
            RoomLogic.Inst.RequestRefreshUserList(type);
    }

    /// <summary>With the line everybody was forgotten.</summary>
    void OnLine(bool isIn)
    {
        if (isIn)
            Ask();
    }

    void ShowNewcomers(ClientWebRoomInfo? room) => Toggle_NewUser.SetActive(room?.GetRoomNewbieTabOn() == true);

    void OnCount(int count) => m_onlineText.Content = $"{count:N0}";

    void OnList(List<ClientUserModel>? users) => ShowPage();

    void OnSeat(long user, bool isSeated) => ShowPage();

    /// <summary>Where people have labels, they are seen first, unless he already looks for somebody among all.</summary>
    void OnLabelled(List<ClientUserModel>? users)
    {
        if (firstOpen && users is { Count: > 0 } && Current == pages[0] && friendSearch is { IsFocused: false, Content.Length: 0 })
        {
            tabs.SelectTabByIndex(1);
            Surprise.Note(deckContent.Node, isOther: true);
        }
        firstOpen = false;
        ShowPage();
    }

    void ShowPage()
    {
        foreach (var page in pages)
            page.View.Node.SetActive(page == Current);
        friendSearch.Node.SetActive(Current == pages[0]);
        Current.View.Refresh();
        nobody.SetActive(Current.People.Count == 0);
    }
}

/// <summary>A row: who he is, what he is here, and whether he speaks. Newcomers can be called to a seat.</summary>
public sealed class RoomOnlineItem : Component
{
    /// <summary>Seconds in which he isn't called twice. Once he is called, the room says until when.</summary>
    const int UntilAnswered = 3;

    [Bind] readonly PlayerDataShow line = null!;
    [Bind] readonly RoleAndID role = null!;
    [Bind] readonly DeckLabelTag label = null!;
    [Bind] readonly WornMedals medals = null!;
    [Bind] readonly Image mic = null!;
    [Bind("mic/sign")] readonly Image micSign = null!;
    [Bind] readonly Button btnInvite = null!;

    ClientUserModel? _userModel;

    static Dictionary<long, long> Calls => RoomLogic.Inst.LogicData.dicNewUserListInvitedPool;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(() => MicOperateHelper.PlayerCard(_userModel!, KickPermission.Sofa));
        btnInvite.onClick.Add(() =>
        {
            RoomMicLogic.RequestInviteMic(_userModel!.GetUserId(), -1);
            Calls[_userModel.GetUserId()] = TimeHelper.ServerSeconds + UntilAnswered;
            ShowCall();
        });
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnNoticeInviteNewbieMicUpChange, OnCalled);
        Hear(EventManager.Inst.MicrophoneSwitched, user =>
        {
            if (user == _userModel?.GetUserId())
                ShowMicrophone(_userModel);
        });
    }

    void OnCalled(NoticeInviteNewbieMicUp call)
    {
        if (call.User.Userid == _userModel?.GetUserId())
            ShowCall();
    }

    /// <summary>Whoever was called is not called again for a while.</summary>
    void ShowCall()
    {
        var pause = Calls.GetValueOrDefault(_userModel!.GetUserId()) - TimeHelper.ServerSeconds;
        btnInvite.Interactable = pause <= 0;
        if (pause > 0)
            AfterIfSeen(pause, ShowCall);
    }

    /// <param name="wanted">The number that was searched for: his own shows where it is.</param>
    public void RefreshItem(ClientUserModel userModel, UserListType list, string wanted = "")
    {
        _userModel = userModel;
        line.Show(userModel, wanted.Length > 0 ? $"ID {$"{userModel.GetUserPrettyId()}".Replace(wanted, $"<color=#EC991B>{wanted}</color>", StringComparison.Ordinal)}"
            : RoleAndID.HasRole(userModel) ? "" : LocalizationManager.GetLocalizationData("cr_guest"));
        line.Note.Node.SetActive(line.Note.Content.Length > 0);
        role.Show(userModel);
        label.Show(userModel.deckLabel);
        medals.Show(userModel);
        var isSeated = ShowMicrophone(userModel);
        btnInvite.Node.SetActive(list == UserListType.Newbie && !isSeated && !userModel.IsMySelf() && !userModel.GetSlienced() && RoomLogic.Inst.LogicData.isOwnerOrAdmin);
        ShowCall();
    }

    /// <summary>Only whoever sits has one.</summary>
    bool ShowMicrophone(ClientUserModel user)
    {
        var seated = RoomMicLogic.Inst.LogicData.GetUserModelByUid(user.GetUserId());
        mic.Node.SetActive(seated != null);
        if (seated == null)
            return false;
        var isOff = seated.MicMute || seated.GetMicForbidden() || user.IsMySelf() && !VideoFactory.Inst.LogicData.myAudioEnable.Value;
        mic.Fill = isOff ? "tag-coral" : "tag-leaf";
        micSign.Sprite = Pictures.Load(isOff ? "Textures/Icons/microphone-slash-fill" : "Textures/Icons/microphone-fill");
        return true;
    }
}

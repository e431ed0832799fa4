using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>How far the player is in a room that he swiped to.</summary>
public enum RoomPhaseEnum { None = 0, Pre = 1, Entered = 2 }

/// <summary>Which screen holds the room.</summary>
public enum RoomContainerEnum { None = 0, Default = 1, Waterfall = 2 }

public enum LeaveRoomReason
{
    Null = -1,
    LeaveRoom = 0,
    ControllerKick = 1,
    BackKick = 2,
    OnlyOneKick = 3,
    Other = 4,
}

/// <summary>The list from which a room was opened.</summary>
public enum RoomTab { Keep = 0, Popular = 1, New = 2, Recently = 3, Joined = 4, Follow = 5, Outstanding = 6 }

/// <summary>The room in which the player is, from his login to his leaving.</summary>
public sealed partial class RoomData
{
    /// <summary>0 outside any room.</summary>
    public long roomId;

    /// <summary>The player himself, as the room knows him.</summary>
    public readonly BindProperty<ClientUserModel> userModel = new();

    public readonly BindProperty<ClientRoomView> roomModel = new();

    public readonly BindProperty<ClientWebRoomInfo> webRoomInfo = new();

    public readonly BindProperty<bool> roomLogined = new();

    /// <summary>What is announced beside the talk.</summary>
    public readonly BindProperty<List<Web.RoomActivity>> roomActivity = new();

    /// <summary>The room to which he goes on from this one, until he is answered.</summary>
    public long nextRoom;

    /// <summary>Opens the box again that has led him here, until he is let in.</summary>
    public Action? wayBack;

    /// <summary>The next login comes back to a room in which he still is.</summary>
    public bool reConnect;

    public bool roomIsMinify;

    public LeaveRoomReason LeaveRoomReasonDirty = LeaveRoomReason.Null;

    public RoomTab currentTab;

    /// <summary>Seconds since the start of the program.</summary>
    public double enterRoomTime { get; private set; }

    public RoomPhaseEnum CurrentPhase { get; private set; }

    public RoomContainerEnum CurrentRoomContainer { get; private set; }

    public readonly BindProperty<bool> adminMicManage = new(), blacklistManage = new(), adminRoomModeManage = new();

    public bool IsMicSwapOpen;

    static string SendKey => $"{PPDefine.CHATROOM_SEND_BARRAGE}_{PlayerData.Inst.id}_{RoomLogic.Inst.LogicData.roomId}";

    /// <summary>Members may send flying messages. Until the room tells it, this is as it was when the player was last here.</summary>
    public static bool roomCanSendBarrage => PlayerPrefs.GetInt(SendKey, 1) == 1;

    public static void SetRoomCanSendBarrage(bool canSend)
    {
        PlayerPrefs.SetInt(SendKey, canSend ? 1 : 0);
        EventManager.Inst.CanSendBarrageChanged.Invoke(canSend);
    }

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    static IRoomDataView? View => RoomViewHelper.GetRoomDataView();

    public void SetRoomPhase(RoomPhaseEnum phase) => CurrentPhase = phase;

    public void SetRoomContainer(RoomContainerEnum container) => CurrentRoomContainer = container;

    public bool IsWaterfallPreEnter() => CurrentRoomContainer == RoomContainerEnum.Waterfall && CurrentPhase == RoomPhaseEnum.Pre;

    /// <summary>He is in, or back on a new line.</summary>
    public void OnLoginResponse(LogInRes res)
    {
        Apply(res.User, res.Room, res.micLists, res.micLockedLists, reConnect, res.preEnter);
        if (!res.preEnter)
        {
            Begin();
            return;
        }
        EventManager.Inst.WaterfallRoomPreEnter.Invoke(true);
        if (badgeConfig == null)
            RoomLogic.Inst.RequestBadgeConfig();
    }

    void Apply(UserModel user, RoomView room, IEnumerable<UserMicModel> seated, IEnumerable<int>? locked, bool isBack, bool isPreview)
    {
        // What was told of roles on the last line can be over.
        userRolePool.Clear();
        userModel.Value = new ClientUserModel(user);
        roomModel.Value = new ClientRoomView(room);
        BackgroundLogic.Inst.SetBackground(room.Background);
        before = isBack ? [.. before, .. userOnlineList.Value!] : [];
        ClearOnline();
        Seats.SetRoomMicType((RoomMicType)room.micType, true);
        if (!isPreview)
            Talk.showWorldChannel = room.showWorldChannel;
        JoinVoices(roomModel.Value);
        Seats.Sync(seated, locked, isBack);
        Talk.OnLoginResponse(isBack, isPreview);
        reConnect = true;
        roomLogined.Value = true;
        ShowAll();
        // Whoever goes on to another room would be heard there.
        if (nextRoom == 0)
            RoomMessageLogic.Inst.SayAgain();
    }

    static void ShowAll()
    {
        View?.RefreshMessageView();
        View?.MessageScrollEnd();
        View?.RefreshOnlineView();
        View?.RefreshActivityView();
        View?.RefreshBarrageView();
    }

    void Begin()
    {
        enterRoomTime = Clock.RealTime;
        LeaveRoomReasonDirty = LeaveRoomReason.Null;
        BeginReports();
        EventManager.Invoke(EventEnum.RoomLogin);
        RoomLogic.Inst.RequestRoomState();
    }

    /// <summary>A room that was only looked into is entered.</summary>
    public void ConfirmEnter()
    {
        Talk.ConfirmEnterMessage();
        ShowAll();
        Begin();
    }

    /// <summary>What the server tells of a room that was entered after a look.</summary>
    public void SyncMicEntered(PullRoomStatRes state)
    {
        Seats.Reconcile(state.micLists, state.micLockedLists);
        if (state.userList is { } list)
            OnRefreshUserListResponse(list.LType, list.Users, list.Online);
    }

    public void OnJumpRoom(JumpRoomRes res)
    {
        EndReports(LeaveRoomReason.LeaveRoom);
        UIHelper.CloseWindowsOfRoom();
        LeaveVoices();
        // What goes on in the next room was told before its answer, and has taken the place of what went on here.
        Forget();
        if (GetNoticeLightingGameData()?.Game?.roomId != res.Room.Roomid)
            roomNoticeLightingGame.Value = null;
        roomId = res.Room.Roomid;
        Apply(res.User, res.Room, res.micLists, res.micLockedLists, isBack: false, isPreview: false);
        EventManager.Inst.JumpChatRoom.Invoke(false);
        EventManager.Inst.RoomReset.Invoke();
        onlineCnt.Value = res.Online;
        Begin();
    }

    /// <summary>Also on a new line, since the key may be another one, and also while the room is small.</summary>
    static void JoinVoices(ClientRoomView room)
    {
        var voices = VideoFactory.Inst;
        var isDeaf = voices.LogicData.muteAll.Value;
        voices.StartEngine(room.GetRoomEngineType());
        voices.JoinChannel(room.GetChannelKey(), $"{room.GetRoomId()}", (uint)PlayerData.Inst.id);
        voices.MuteAllRemoteAudio(isDeaf);
    }

    static void LeaveVoices() => VideoFactory.Inst.DestroyEngine();

    public void OnLogout() => (reConnect, roomLogined.Value) = (false, false);

    /// <summary>Until he is back in the room nobody hears him, whatever his microphone shows, nor does he hear them.</summary>
    public void OnLineLost()
    {
        if (!roomLogined.Value)
            return;
        roomLogined.Value = false;
        VideoFactory.Inst.MuteLocalAudioWhenDisconnect(true);
        VideoFactory.Inst.DeviceMuteAudio(true);
    }

    public void ClearData()
    {
        Forget();
        TimerAndCounterLogic.Inst.LogicData.Clear();
        RedPackLogic.Inst.LogicData.Clear();
        roomNoticeLightingGame.Value = null;
    }

    /// <summary>All that belongs to the room but for what goes on there.</summary>
    void Forget()
    {
        // Whoever leaves with a broken line was out already, but his room is over only now.
        (roomId, nextRoom, wayBack, reConnect, roomLogined.ForceValue) = (0, 0, null, false, false);
        (userModel.Value, roomModel.Value, webRoomInfo.Value) = (null, null, null);
        roomContribRank.Value = null;
        roomActivity.Value = null;
        ClearOnline();
        userRolePool.Clear();
        RoomGiftLogic.Inst.LogicData.ClearAll();
        Talk.ClearData();
        RoomMessageLogic.Inst.ForgetUnanswered();
        Seats.ClearData();
        RoomBingoLogic.Inst.LogicData.Clear();
        RebroadcastLogic.Inst.ClearData();
        MemberTeamLogic.Inst.Clear();
    }

    // What those who run the room change

    public void OnChangeRoomNotice(string text)
    {
        roomModel.Value?.SetNotice(text);
        webRoomInfo.Value?.SetNotice(text);
        Announce(text);
    }

    void Announce(string text)
    {
        roomModel.ForceUpdate();
        webRoomInfo.ForceUpdate();
        Talk.AddNotice(text);
        View?.RefreshMessageView();
        EventManager.Inst.RoomNoticeChange.Invoke();
    }

    public void OnChangeRoomDues(int dues)
    {
        roomModel.Value?.SetDues(dues);
        webRoomInfo.Value?.SetDues(dues);
        webRoomInfo.ForceUpdate();
    }

    public void OnRenewChannelToken(string channelKey) => roomModel.Value?.SetChannelKey(channelKey);

    public void OnNoticeRoomInfoChange(NotifyRoomInfoChange notice)
    {
        var (view, info) = (roomModel.Value, webRoomInfo.Value);
        foreach (var type in notice.Types ?? [])
        {
            switch (type)
            {
                case RoomInfoType.InfoImage:
                    view?.SetRoomPic(notice.Image);
                    info?.SetRoomPic(notice.Image);
                    break;
                case RoomInfoType.InfoName:
                    view?.SetName(notice.Name);
                    info?.SetRoomName(notice.Name);
                    break;
                case RoomInfoType.InfoNotice:
                    OnChangeRoomNotice(notice.Notice);
                    break;
                case RoomInfoType.InfoBackground:
                    OnChangeBackground(notice.Background);
                    break;
                case RoomInfoType.InfoMgname:
                    info?.SetClubName(notice.MgName);
                    break;
                case RoomInfoType.InfoBarrage:
                    SetRoomCanSendBarrage(notice.Barrage == 0);
                    break;
                case RoomInfoType.InfoBlacklist:
                    blacklistManage.Value = notice.Blacklist == 1;
                    break;
                case RoomInfoType.InfoLayout:
                    roomModeManage[roomId] = adminRoomModeManage.Value = notice.adminLayout == 1;
                    break;
                case RoomInfoType.InfoGrade:
                    view?.SetRoomLevel(notice.Grade);
                    // Also how far it is from there to the next.
                    RoomLogic.Inst.RequestRoomInfo(roomId);
                    RoomLogic.Inst.RequestRoomExpInfos();
                    break;
            }
        }
        if (info != null)
            CRPlazaLogic.Inst.LogicData.RecentlyRoom.Learn([info.ToWebRoomView()]);
        webRoomInfo.ForceUpdate();
        roomModel.ForceUpdate();
    }
}

using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The lobby of hosted tables: who looks for one sits down, watches, or hosts. His own table stands above the list.</summary>
public abstract partial class HostedLobby : FixedUIBase
{
    const string Glide = "list of tables";

    const int initShowRoomNuber = 100, loadCount = 20, autoRefreshTime = 60;

    const float LoadTime = 1, TicketBeat = 0.5f, Rest = 0.2f;

    /// <summary>Where the list begins when there is only the title over it.</summary>
    const float UnderTitle = 146;

    const float BottomHeight = 200;

    [Bind] readonly List ScrollView = null!;
    [Bind("ScrollView")] readonly Node listNode = null!;
    [Bind("roomtype")] readonly VipRoomType m_viproomTypeScr = null!;
    [Bind("roomtype/menu")] readonly Node menu = null!;
    [Bind("bottom")] readonly Node m_bottomObj = null!;
    [Bind("bottom/host")] readonly Button m_host = null!;
    [Bind("bottom/seat")] readonly Button m_seat = null!;
    [Bind("bottom/search")] readonly Button m_search = null!;
    [Bind("showType")] readonly Button m_showType = null!;
    [Bind("showType/icon")] readonly Image m_showTypeImage = null!;
    [Bind("showType/redPoint")] readonly Node m_redPoint = null!;
    [Bind("newroomBtn")] readonly Button m_newRoomBtn = null!;
    [Bind("noroom")] readonly Node m_noroomImg = null!;
    [Bind("others")] readonly Node others = null!;
    [Bind("title")] readonly Text title = null!;
    [Bind("TicketTip")] readonly Node ticketTip = null!;
    [Bind("TicketTip/LabelTime")] readonly Text m_ticketTime = null!;

    HostedPanel? m_myroomObj;
    List<VipRoomData> currentRoomInfo = [], leftRoomInfo = [];
    MyVipRoomType m_currentRoomType;
    Action<int>? refreshed;
    long autoTargetRefreshTime;
    bool isNeedResetPos = true, isTold, isAsking;

    /// <summary>His line has been away while he sat at a table, and the next answer says whether it is still there.</summary>
    bool isSeatUnsure;

    /// <summary>Where the list begins, or glides to.</summary>
    float listTop = float.NaN;

    protected abstract bool IsBingo { get; }

    protected abstract float UnderTicket { get; }

    /// <summary>Where the list begins under the own table.</summary>
    protected abstract float UnderTable { get; }

    protected abstract string PanelPath { get; }

    protected abstract UIData SearchWindow { get; }

    protected abstract UIData HostWindow { get; }

    protected abstract void TakeSeat();

    /// <summary>The invitation also stands in the conversation with him.</summary>
    protected abstract void WriteInvitation(VipRoomData own);

    static HallData Hall => HallData.Inst;

    /// <summary>The hall has said that there is no table; not only nothing yet.</summary>
    protected bool IsEmpty => isTold && Tables.Count == 0;

    /// <summary>It stays there while its game begins.</summary>
    bool ShowsTable => m_myroomObj is { Node.ActiveSelf: true };

    VipRoomData? Own => IsBingo ? Hall.myVipBingoRoomInfo : Hall.myVipRoomInfo;

    List<VipRoomData> Tables => IsBingo ? Hall.vipBingoRoomListInfo : Hall.vipRoomListInfo;

    protected override void InitComponent()
    {
        HostedTable.SetStarting(IsBingo, RevertManager.Inst.m_changeToVipRoom = false);
        ScrollView.Rows(() => currentRoomInfo, static table => table.Roomid, static (HostedRow row, VipRoomData table) => row.SetItemData(table));
        ScrollView.OnPull(PullDown, PullUp);
        ScrollView.LoadTip.GoesOnAt = () => leftRoomInfo.FirstOrDefault()?.Roomid;
        ScrollView.View.onMoved.Add(_ => FollowSoon());
        Bind(m_host, OnHostDown);
        Bind(m_seat, TakeSeat);
        Bind(m_search, () => UIManager.Inst.ShowUIForms(SearchWindow));
        Bind(m_showType, () => WindowMotion.Show(m_viproomTypeScr.Node, true, menu));
        Bind(m_newRoomBtn, OnNewRoomBtnDown);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.lostNet, ShowLoading);
        Hear(EventManager.Inst.HallNetConnectError, ShowLoading);
        Hear(HallNet.Inst.OnReconnectEvent, OnConnectEnd);
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, OnLogin);
        Hear<VipRoomResponse>(Command.VipRoom, static reply => UIMain.OnRefused(reply.Code));
        Hear(VipRoomOp.INITVIEW, InitView);
        Hear(VipRoomOp.SHOWMYROOM, OnOwnTable);
        Hear(VipRoomOp.VIPROOMEVENT, HandlingEventTasks);
        Hear(VipRoomOp.UPDATAATTENIONROOM, RefreshRoomInfoByRoomEvent);
        Hear(VipRoomOp.CHANGEROOMTYPE, ChangeType);
        Hear(VipRoomOp.SETREDPOINT, m_redPoint.SetActive);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ChatRoom.RoomBreak.Inst.Begin();
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        isNeedResetPos = false;
        m_newRoomBtn.Node.SetActive(false);
        UpdateTicketTime();
        Every(TicketBeat, TicketBeat, UpdateTicketTime);
        ShowMyVipRoomInfo(Own);
        ChangeShowRoomList(false);
        AskForList();
    }

    public override void Display()
    {
        base.Display();
        ScrollView.Reset();
        MusicManager.Inst.PlayMusic(SoundDefine.VipRoomBg);
    }

    /// <summary>Another table has its own.</summary>
    protected override void RedisplayOnce() => MusicManager.Inst.PlayMusic(SoundDefine.VipRoomBg);

    /// <summary>Whoever thinks better of it calls his friend to no later table.</summary>
    protected override void BeforeClose() => VipRoomDataCache.Inst.m_inviteId = 0;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.LeaveLobby, null, IsBingo);
        if (IsBingo)
            Hall.myVipBingoRoomInfo = null;
        else
            Hall.myVipRoomInfo = null;
    }

    protected override void OnUpdate()
    {
        if (autoTargetRefreshTime > TimeHelper.ServerSeconds)
            return;
        isNeedResetPos = false;
        AskForList();
        if (m_currentRoomType == MyVipRoomType.waitstart)
            ShowRedPoint(false, MyVipRoomType.waitstart);
    }

    protected void AskForList()
    {
        isAsking = true;
        autoTargetRefreshTime = TimeHelper.ServerSeconds + autoRefreshTime;
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.List, null, IsBingo);
    }

    // The list

    void ChangeShowRoomList(bool resetPos)
    {
        var me = PlayerData.Inst.id;
        var all = Tables.FindAll(table => table.Roomid != Own?.Roomid);
        var shown = m_currentRoomType switch
        {
            MyVipRoomType.waitstart => all.FindAll(static table => table.roomStatus != RoomStatus.Running),
            MyVipRoomType.spectator => all.FindAll(table => table is { roomStatus: RoomStatus.Running, Visibility: 0 } && !HostedTable.IsAt(table, me)),
            _ => all,
        };
        var count = Math.Max(initShowRoomNuber, resetPos ? 0 : currentRoomInfo.Count);
        (currentRoomInfo, leftRoomInfo) = ([.. shown.Take(count)], [.. shown.Skip(count)]);
        ShowRows();
        if (resetPos)
            ScrollView.Reset();
    }

    void ShowRows()
    {
        ScrollView.Refresh();
        FollowSoon();
        ShowWhetherEmpty();
    }

    void ShowWhetherEmpty() => m_noroomImg.SetActive(isTold && currentRoomInfo.Count == 0 && !ShowsTable);

    void PullDown(Action<int> done)
    {
        (refreshed, isNeedResetPos) = (done, true);
        ShowNewRoomBtn(false);
        AskForList();
    }

    void PullUp(Action<int> done) => After(LoadTime, () =>
    {
        if (leftRoomInfo.Count == 0)
            ScrollView.LoadTip.State = TipState.NoMore;
        currentRoomInfo.AddRange(leftRoomInfo.Take(loadCount));
        leftRoomInfo.RemoveRange(0, Math.Min(loadCount, leftRoomInfo.Count));
        ShowRows();
        done(0);
    });

    /// <summary>Others are seen now, or will be when the list has come to rest.</summary>
    void FollowSoon() => After(Rest, AttentionRoom);

    /// <summary>The server tells news only of the tables that are seen.</summary>
    void AttentionRoom() => HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Followed, new VipRoomRequestData
    {
        roomids = string.Join(',', ScrollView.Shown.Select(static row => row.GetComponent<HostedRow>()).OfType<HostedRow>().Select(static row => row.m_roomId)),
    }, IsBingo);

    // The own table

    void ShowMyVipRoomInfo(VipRoomData? own)
    {
        var isSamePage = m_bottomObj.ActiveSelf == (own == null);
        m_bottomObj.SetActive(own == null);
        title.Key = (IsBingo, own == null) switch
        {
            (true, true) => "hosted_bingo_title",
            (true, false) => "hosted_bingo_mine",
            (false, true) => "hosted_title",
            _ => "hosted_mine",
        };
        if (own != null)
        {
            m_myroomObj ??= SceneNodeAgent.Instantiate<HostedPanel>(m_panel, PanelPath, Node)!;
            m_myroomObj.Node.SetActive(true);
            m_myroomObj.SetInfo(own, own.Players.TrueForAll(static seat => seat.isLeft == 0));
            AutoInvite(own);
        }
        else if (m_myroomObj is { Node.ActiveSelf: true } panel)
        {
            panel.Node.SetActive(false);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIFriendList);
        }
        PlaceList(isSeen: isTold && isSamePage);
    }

    /// <param name="isSeen">The list is being read: it glides out of the way.</param>
    void PlaceList(bool isSeen)
    {
        var hasTable = ShowsTable;
        WriteTicketTime();
        WindowMotion.Show(ticketTip, !hasTable && HasTicket);
        m_newRoomBtn.Node.Scale = hasTable ? Vector2.Zero : Vector2.One;
        others.SetActive(hasTable);
        var top = -(hasTable ? UnderTable : WindowMotion.IsShown(ticketTip) || m_newRoomBtn.Node.ActiveSelf ? UnderTicket : UnderTitle);
        // What came with the next answer lets it glide on.
        if (!isSeen || top != listTop)
        {
            // Other tables come to where he is about to tap, and their seats cost something.
            if (isTold && top != listTop)
                Surprise.Note(listNode, isOther: true, Surprise.Cause == Surprise.Presses ? Surprise.Reflex : Surprise.Noticing);
            listTop = top;
            // It may still fade in.
            Tweens.Kill(Glide);
            if (isSeen)
                Tweens.Value(listNode.OffsetMax.Y, top, WindowMotion.DimTime, PutTop).With(Eases.OutQuad).Named(Glide).On(listNode);
            else
                PutTop(top);
        }
        listNode.OffsetMin = listNode.OffsetMin with { Y = hasTable ? 0 : BottomHeight };
        ShowWhetherEmpty();

        void PutTop(float y) => listNode.OffsetMax = listNode.OffsetMax with { Y = y };
    }

    /// <summary>A friend was chosen before there was a table. Only its host can invite him.</summary>
    void AutoInvite(VipRoomData own)
    {
        if (VipRoomDataCache.Inst.m_inviteId is not (> 0 and var friend))
            return;
        VipRoomDataCache.Inst.m_inviteId = 0;
        if (own.createIdx != PlayerData.Inst.id)
            return;
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Invite, new VipRoomRequestData { roomid = own.Roomid, idx2 = (int)friend }, IsBingo);
        ChatMsgManager.Invite((int)friend, () => WriteInvitation(own));
    }

    static bool HasTicket => !PlayerData.Inst.GetViproomCouponIsExpired() && PlayerData.Inst.CheckVip(VIPLevel.VIP2, VIPCompareType.Less);

    void WriteTicketTime()
    {
        if (HasTicket)
            m_ticketTime.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hosted_ticket"), TimeHelper.TimeSpan((long)PlayerData.Inst.GetViproomCouponLeftTime(), false, true, ""));
    }

    void UpdateTicketTime()
    {
        WriteTicketTime();
        if (WindowMotion.IsShown(ticketTip) != (HasTicket && !ShowsTable))
            PlaceList(isSeen: true);
    }

    // Buttons

    void OnHostDown()
    {
        if (HostedRight.Check())
            UIManager.Inst.ShowUIForms(HostWindow);
    }

    void OnNewRoomBtnDown()
    {
        isNeedResetPos = true;
        ShowNewRoomBtn(false);
        AskForList();
        if (m_currentRoomType == MyVipRoomType.waitstart)
            ShowRedPoint(false, MyVipRoomType.waitstart);
    }

    protected override void OnCloseBtnDown()
    {
        if (Own == null)
            Leave();
        else
            HostedPanel.AskToLeave(IsBingo, Leave);
    }

    public override bool GoBack()
    {
        if (WindowMotion.IsShown(m_viproomTypeScr.Node))
            WindowMotion.Show(m_viproomTypeScr.Node, false);
        else
            OnCloseBtnDown();
        return true;
    }

    void Leave()
    {
        DestroyUIForm();
        MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
        UIDataMgr.UIPrivateChatSession.Tell(PrivateChatSessionOP.UPDATE_LIST);
    }
}

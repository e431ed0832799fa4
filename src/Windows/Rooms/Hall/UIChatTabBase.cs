using System.Numerics;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>
/// One page of the hall of rooms: its lists, of which one is shown, two cards in a line. What comes too late, for a list that is no longer
/// shown, changes nothing here.
/// </summary>
public abstract partial class UIChatTabBase : BaseBehaviour
{
    /// <summary>Seconds for which a list is new enough to be shown again without asking.</summary>
    const float ManualRefreshRate = 180;

    const float RefreshTime = 0.25f, PullTime = 0.5f;

    [Bind("loopView")] protected readonly List List = null!;
    [Bind] readonly TabGroup tabs = null!;

    /// <summary>Stands over the first row and goes away with it, but for its last part, which stays. Without one the rooms begin at once.</summary>
    [Bind] readonly Node? header = null;

    /// <summary>What rooms go under when the header stays.</summary>
    [Bind] readonly Node? ground = null;

    readonly Dictionary<RoomTab, double> Timers = [];

    /// <summary>The last request for each list that is on its way.</summary>
    readonly Dictionary<RoomTab, int> awaited = [];

    List<RoomView> recommendedList = [];
    RoomTab currentTab = RoomTab.Keep;
    ErrorCode errorCode = ErrorCode.None;
    int code;

    enum ErrorCode { None = -1, NetError = 0, NoRoom = 1, NoVisited = 2, NoJoined = 3, NoFollow = 4 }

    protected static CRPlazaData Data => CRPlazaLogic.Inst.LogicData;

    protected UIChatHall Hall => field ??= GetComponentInParent<UIChatHall>()!;

    bool HasList => Data.GetRooms(currentTab) != null;

    protected override void OnCreated()
    {
        List.Rows(Arrange, static row => row.Subject, static (ListItem item, Row row) => row.Fill?.Invoke(item), static row => row.Template);
        List.OnPull(PullDownToRefresh, PullUpToLoadMore);
        List.Refresh();
        tabs.OnValueChanged.Add(chosen => UpdateTab((RoomTab)chosen.Tab.index));
        List.View.onMoved.Add(_ => UpdateStickey());
        Hear<RespFollowRoom>(RoomApiProtocal.RoomFollow, _ => ForgetOwnLists());
        Hear<Xclient.RoomMemberJoinRes>(Enums.Pck.RoomJoin, _ => ForgetOwnLists());
        Hear<Xclient.RoomMemberUnJoinRes>(Enums.Pck.RoomUnjoin, _ => ForgetOwnLists());
    }

    /// <summary>He has changed them himself, here or in a room.</summary>
    void ForgetOwnLists()
    {
        Timers.Remove(RoomTab.Follow);
        Timers.Remove(RoomTab.Joined);
    }

    protected override void OnLateUpdate() => UpdateStickey();

    /// <summary>How far the header goes up before its last part stays.</summary>
    protected virtual float EndY => 0;

    void UpdateStickey()
    {
        if (header == null)
            return;
        var way = List.ShownItem(1)?.Node is { } placeholder ? Math.Min(EndY, List.Node.WorldToLocal(placeholder.WorldCorners()[1]).Y - List.Node.Rect.Max.Y + List.Gap) : EndY;
        header.AnchoredPosition = header.AnchoredPosition with { Y = way };
        ground?.SetActive(way >= EndY);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnSwitchAccount, Timers.Clear);
        Hear(EventManager.Inst.languageChanged, _ => Timers.Clear());
        Hear(Data.BannerLists, OnBanners);
    }

    protected override void Ask()
    {
        if (currentTab != RoomTab.Keep)
            TryRefreshManual();
    }

    void OnBanners(List<BannerData>? banners)
    {
        if (HasBanner && ShowsRooms)
            List.Refresh();
    }

    /// <summary>Shows one of the lists; <see cref="RoomTab.Keep"/> stays with the one that is shown.</summary>
    public virtual void UpdateView(RoomTab tab)
    {
        if (tab != RoomTab.Keep)
            tabs.index = (int)tab;
        else if (currentTab != RoomTab.Keep)
            TryRefreshManual();
    }

    void UpdateTab(RoomTab tab)
    {
        if (tab == currentTab)
            return;
        currentTab = tab;
        RoomLogic.Inst.LogicData.currentTab = tab;
        recommendedList = [];
        TryRefreshManual();
        ResetScrollRect();
    }

    /// <summary>Another list begins at its start. Whoever had the header out of his way doesn't get it back.</summary>
    void ResetScrollRect()
    {
        var offset = Math.Clamp(List.View.Offset.Y, 0, EndY);
        List.Reset();
        List.View.Offset = List.View.Offset with { Y = offset };
    }

    void TryRefreshManual()
    {
        if (!Hall.IsShown)
            return;
        if (currentTab != RoomTab.Recently && !(Timers.TryGetValue(currentTab, out var asked) && Clock.RealTime - asked < ManualRefreshRate))
            RequestRefreshManual(false);
        else if (awaited.ContainsKey(currentTab))
            Wait();
        else
            Take(Data.GetRoomCount(currentTab));
    }

    // Asking

    void Wait()
    {
        errorCode = ErrorCode.None;
        recommendedList = [];
        Draw(HasList ? TipState.WaitLoad : TipState.None);
    }

    void RequestRefreshManual(bool failToast)
    {
        Wait();
        var (tab, request) = (currentTab, ++code);
        (Timers[tab], awaited[tab]) = (Clock.RealTime, request);
        Data.ClearPage(tab);
        CRPlazaLogic.Inst.RequestRoomList(tab, 1, rooms =>
        {
            if (Ends())
                Take(rooms.Count);
        }, () =>
        {
            Timers.Remove(tab);
            if (!Ends())
                return;
            ShowFailure();
            if (failToast)
                UIManager.Inst.ToastByID("net_error");
        }, RefreshTime, 0);

        bool Ends() => awaited.GetValueOrDefault(tab) == request && awaited.Remove(tab) && !IsDestroyed && tab == currentTab;
    }

    void PullDownToRefresh(Action<int> done)
    {
        var tab = currentTab;
        if (tab == RoomTab.Recently)
        {
            done(0);
            return;
        }
        Data.ClearPage(tab);
        CRPlazaLogic.Inst.RequestRoomList(tab, 1, rooms => End(() => Take(rooms.Count)), () => End(ShowFailure), PullTime, 0);

        void End(Action show)
        {
            if (IsDestroyed)
                return;
            if (tab == currentTab)
                show();
            done(0);
        }
    }

    void PullUpToLoadMore(Action<int> done)
    {
        var tab = currentTab;
        if (tab == RoomTab.Recently || errorCode != ErrorCode.None || !HasList)
        {
            done(0);
            return;
        }
        CRPlazaLogic.Inst.RequestRoomList(tab, Data.GetRoomPage(tab), rooms =>
        {
            if (tab == currentTab && rooms.Count == 0)
                List.LoadTip.State = TipState.NoMore;
            done(0);
        }, () => done(ListTip.NoAnswer), 0, PullTime);
    }

    void Take(int rooms)
    {
        errorCode = rooms > 0 ? ErrorCode.None : currentTab switch
        {
            RoomTab.Popular or RoomTab.New or RoomTab.Outstanding => ErrorCode.NoRoom,
            RoomTab.Joined => ErrorCode.NoJoined,
            RoomTab.Follow => ErrorCode.NoFollow,
            _ => ErrorCode.NoVisited,
        };
        if (errorCode != ErrorCode.NoFollow)
            recommendedList = [];
        Draw(TipState.None);
        if (errorCode == ErrorCode.NoFollow)
            CRPlazaLogic.RequestRecommand(Recommend);
    }

    void ShowFailure()
    {
        (errorCode, recommendedList) = (ErrorCode.NetError, []);
        Data.ClearRoom(currentTab);
        Timers.Remove(currentTab);
        Draw(TipState.None);
    }

    void Draw(TipState refreshing)
    {
        List.RefreshTip.State = refreshing;
        List.Refresh();
    }
}

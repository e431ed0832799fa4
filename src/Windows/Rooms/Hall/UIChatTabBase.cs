using System.Numerics;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>
/// One page of the hall of rooms: its lists, of which one is shown, two cards in a line. What comes too late, for a list that is no longer
/// shown, changes nothing here.
/// </summary>
public abstract class UIChatTabBase : BaseBehaviour
{
    /// <summary>Seconds for which a list is new enough to be shown again without asking.</summary>
    const float ManualRefreshRate = 180;

    const float RefreshTime = 0.25f, PullTime = 0.5f;
    const int CardsInLine = 2, MostRecommended = 6;
    const float BlockHeight = 640;

    [Bind] readonly LoopViewRefresh loopView = null!;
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

    protected List List => field ??= loopView.GetComponent<List>()!;

    /// <summary>There is something to scroll through.</summary>
    protected bool ShowsRooms => Lines > 0;

    bool HasList => Data.GetRooms(currentTab) != null;

    int Lines => errorCode == ErrorCode.None ? LinesOf(Data.GetRoomCount(currentTab)) : 0;

    /// <summary>The row under the header, if there is one.</summary>
    int Placeholder => header == null ? 0 : 1;

    /// <summary>The rooms, what is said under them, and what the player could follow with a button for all of it.</summary>
    int Length => Placeholder + Lines + (BannerLine < 0 ? 0 : 1) + 1 + (recommendedList.Count > 0 ? LinesOf(recommendedList.Count) + 1 : 0);

    int LinesBeforeBanner => currentTab == RoomTab.Popular ? 2 : 3;

    /// <summary>The line of rooms before which a banner stands, or -1.</summary>
    int BannerLine => HasBanner && Lines > 0 && Data.BannerLists.Value is { Count: > 0 } ? Math.Min(LinesBeforeBanner, Lines) : -1;

    protected virtual bool HasBanner => false;

    static int LinesOf(int rooms) => (rooms + CardsInLine - 1) / CardsInLine;

    protected override void OnCreated()
    {
        loopView.RegisterRequestHandler(PullDownToRefresh, PullUpToLoadMore, MakeRow);
        loopView.SubjectOf = row => RoomsAt(row) is { } rooms ? string.Join(' ', rooms.Select(static room => room.RoomId)) : null;
        loopView.InitView(Length);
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
        if (HasBanner && Lines > 0)
            loopView.RefreshView(Length);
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
        loopView.ResetListView();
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
        Draw(HasList ? TipState.WaitLoad : TipState.None, false);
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
        CRPlazaLogic.Inst.RequestRoomList(tab, Data.GetRoomPage(tab), rooms => End(rooms.Count > 0, TipState.NoMore), () => End(false, TipState.None), 0, PullTime);

        void End(bool hasMore, TipState otherwise)
        {
            if (IsDestroyed)
                return;
            if (tab == currentTab)
            {
                List.LoadTip.LoadsWhenSeen = hasMore;
                if (!hasMore)
                    List.LoadTip.State = otherwise;
                List.SetCount(Length + 2, resetPosition: false);
            }
            done(0);
        }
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
        Draw(TipState.None, rooms > 0 && currentTab != RoomTab.Recently);
        if (errorCode == ErrorCode.NoFollow)
            CRPlazaLogic.RequestRecommand(Recommend);
    }

    void ShowFailure()
    {
        (errorCode, recommendedList) = (ErrorCode.NetError, []);
        Data.ClearRoom(currentTab);
        Timers.Remove(currentTab);
        Draw(TipState.None, false);
    }

    void Draw(TipState refreshing, bool hasMore)
    {
        (List.RefreshTip.State, List.LoadTip.State, List.LoadTip.LoadsWhenSeen) = (refreshing, TipState.None, hasMore);
        loopView.RefreshView(Length);
    }

    // Rooms to follow

    void Recommend(List<RoomView> rooms)
    {
        if (IsDestroyed || errorCode != ErrorCode.NoFollow)
            return;
        recommendedList = [.. rooms.Take(MostRecommended)];
        loopView.RefreshView(Length);
    }

    void Follow(params long[] rooms) => CRPlazaLogic.RequestFollow(_ =>
    {
        recommendedList.RemoveAll(room => rooms.Contains(room.RoomId));
        if (IsDestroyed || currentTab != RoomTab.Follow)
            return;
        if (recommendedList.Count == 0)
            RequestRefreshManual(false);
        else
            loopView.RefreshView(Length);
    }, CRPlazaLogic.FollowType.Follow, rooms);

    // Rows

    /// <summary>Those of the list, without others that he could follow; null where a row has none.</summary>
    List<RoomView>? RoomsAt(int row)
    {
        var line = row - 1 - Placeholder;
        return line < 0 || line == BannerLine || LineOf(line) >= Lines ? null : Data.GetRooms(currentTab, LineOf(line));
    }

    /// <summary>Without the banner.</summary>
    int LineOf(int line) => BannerLine >= 0 && line > BannerLine ? line - 1 : line;

    ListItem? MakeRow(List list, int row)
    {
        var line = row - 1 - Placeholder;
        if (line < 0)
            return list.NewItem("placeholder");
        if (line == BannerLine)
            return list.NewItem("banner");
        if (RoomsAt(row) is { } rooms)
            return MakeLine(list, rooms);
        line = LineOf(line) - Lines - 1;
        if (line < 0)
            return MakeBlock(list);
        if (line < LinesOf(recommendedList.Count))
            return MakeLine(list, [.. recommendedList.Skip(line * CardsInLine).Take(CardsInLine)]);
        var all = list.NewItem("btn_follow_all");
        SetClick(all?.Node.FindBelow("btn"), () => Follow([.. recommendedList.Select(room => room.RoomId)]));
        return all;
    }

    ListItem? MakeLine(List list, List<RoomView> rooms)
    {
        var line = list.NewItem("chat_room_line");
        for (var i = 0; i < line?.Node.Children.Count; i++)
        {
            var card = line.Node.Children[i];
            card.SetActive(i < rooms.Count);
            if (i < rooms.Count)
                UpdateChatRoom(card, rooms[i]);
        }
        return line;
    }

    void UpdateChatRoom(Node card, RoomView room)
    {
        var widget = card.GetComponent<ChatRoomWidget>()!;
        widget.Show(room, currentTab);
        widget.btnFollow.Node.SetActive(errorCode == ErrorCode.NoFollow);
        SetClick(widget.btnFollow.Node, () => Follow(room.RoomId));
        SetClick(card, () => Enter(room));
    }

    void Enter(RoomView room)
    {
        UIHelper.EnterChatRoom(room.RoomId);
        var place = (Data.GetRooms(currentTab)?.FindIndex(other => other.RoomId == room.RoomId) ?? -1) + 1;
        TrackEventManager.Tag("1000017", "room_list_click", "room", 1, "source_tab", $"{currentTab}", "room_id", $"{room.RoomId}", "room_name", room.Name,
            "room_position", $"{place}", "room_type", $"{room.Type}", "room_label", $"{room.Tag}", "current_page_name", "room");
    }

    /// <summary>What stands under the rooms, or in their place.</summary>
    ListItem? MakeBlock(List list)
    {
        var block = list.NewItem("error");
        if (block == null)
            return null;
        var (name, action) = errorCode switch
        {
            ErrorCode.NetError => ("net_error", () => RequestRefreshManual(true)),
            ErrorCode.NoRoom => ("no_room", () => Hall.OpenTab(HallRoomTab.MINE, RoomTab.Keep)),
            ErrorCode.NoVisited => ("no_visited", ShowPopular),
            ErrorCode.NoJoined => ("no_joined", ShowPopular),
            ErrorCode.NoFollow => ("no_follow", ShowPopular),
            _ => (HasList ? "" : "loading", (Action?)null),
        };
        foreach (var view in block.Node.Children)
            view.SetActive(view.Name == name);
        if (action != null)
            SetClick(block.Node.Find(name)?.FindBelow("btn"), action);
        block.Length = name switch { "" => 0, "no_follow" => 120, _ => BlockHeight };
        return block;
    }

    void ShowPopular() => Hall.OpenTab(HallRoomTab.ALL, RoomTab.Popular);

    static void SetClick(Node? button, Action action)
    {
        if (button?.GetComponent<Button>() is not { } found)
            return;
        found.onClick.Clear();
        found.onClick.Add(action);
    }
}

/// <summary>All rooms: those that are full, new, or outstanding.</summary>
public sealed class UIChatHall_All : UIChatTabBase
{
    /// <summary>How far a finger goes before it is clear where to.</summary>
    const float Enough = 24;

    const float Beat = 0.05f, Rest = 1, MoveTime = 0.25f;

    [Bind] readonly Node strip = null!;

    float from, hidden;
    bool isFull;

    protected override bool HasBanner => true;

    float Place => List.GetComponent<ScrollView>()!.Content!.AnchoredPosition.Y;

    protected override void OnCreated()
    {
        base.OnCreated();
        List.onDragBegan.Add(() =>
        {
            CancelScheduled(nameof(ShowBars));
            EventManager.Invoke(EventEnum.RoomAllBeginDrag);
            from = Place;
            Every(Beat, Beat, Follow);
        });
        List.onDragEnded.Add(() =>
        {
            CancelScheduled(nameof(Follow));
            After(Rest, ShowBars);
        });
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        CancelScheduled();
        ShowBars();
    }

    /// <summary>Whoever looks further down needs no bars; they come when he turns round, or rests.</summary>
    void Follow()
    {
        var way = Place - from;
        if (Math.Abs(way) < Enough)
            return;
        from = Place;
        SetFullScreen(way > 0 && ShowsRooms);
    }

    void ShowBars() => SetFullScreen(false);

    void SetFullScreen(bool full)
    {
        if (full == isFull)
            return;
        isFull = full;
        EventManager.Invoke(EventEnum.MoveToggle, "FullScreen", full);
        Tweens.Kill(this);
        Tweens.Value(hidden, full ? 1 : 0, MoveTime, HideStrip).Named(this);
    }

    /// <param name="part">1 when it is gone, and the list has its place.</param>
    void HideStrip(float part)
    {
        var height = strip.Size.Y;
        List.Node.SizeDelta += new Vector2(0, (part - hidden) * height);
        List.Node.AnchoredPosition += new Vector2(0, (part - hidden) * height * List.Node.Pivot.Y);
        hidden = part;
        strip.GetOrAddComponent<AlphaGroup>().Alpha = 1 - part;
        strip.SetActive(part < 1);
    }
}

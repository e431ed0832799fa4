using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>From room to room by swiping. The player sees and hears each without being there; a tap goes in, and when he leaves the room he is back here.</summary>
public sealed class UIChatRoomWaterfall : MainUIBase
{
    /// <summary>This part of a page has to be swiped away, or a flick so fast.</summary>
    const float SnapPercentage = 0.15f, Flick = 900;

    const float HintPause = 3;

    [Bind] readonly List loopView = null!;
    [Bind] readonly RoomPreview room = null!;
    [Bind] readonly Button overlay = null!;
    [Bind] readonly Button btnQuit = null!;
    [Bind] readonly Button btnMute = null!;
    [Bind("btnMute/icon")] readonly Image speaker = null!;
    [Bind] readonly Button btnChat = null!;
    [Bind] readonly Button btnEnter = null!;
    [Bind] readonly WaterfallGuide waterfallGuide = null!;
    [Bind] readonly TransitionRoomShow transition = null!;

    WaterfallDelayAction? next;

    /// <summary>The page to which the list is on its way. Whoever swipes again before it is there goes on from that one.</summary>
    int? _goToPage;

    float dragStart;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomWaterfallData Feed => RoomWaterfallLogic.Inst.LogicData;

    static VideoFactoryData Voice => VideoFactory.Inst.LogicData;

    protected override void InitComponent()
    {
        loopView.Snap = true;
        loopView.Rows(static () => Feed.Rooms, static room => room.RoomId, (ChatRoomWaterfallItem page, Web.WaterfallCell room, int place) =>
        {
            Fill(page.GetComponent<ListItem>()!);
            page.Load(place);
        });
        loopView.onDragBegan.Add(Touch);
        loopView.onDragEnded.Add(TurnPage);
        loopView.onSnapped.Add(page => GoTo(page.Index));
        Bind(btnQuit, DestroyUIForm);
        Bind(btnMute, () => VideoFactory.Inst.MuteAllRemoteAudio(!Voice.muteAll.Value));
        Bind(btnEnter, () => GoIn(null));
        Bind(btnChat, () => GoIn(() => After(0, EventManager.Inst.ShowRoomChatInput.Invoke)));
        overlay.onClick.Add(() => GoIn(room.AimedAt(Pointer.Position)));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.WaterfallListPrepared, OnDataPrepared);
        Hear(EventManager.Inst.WaterfallRoomPreEnter, OnRoomPreEnter);
        Hear(EventManager.Inst.WaterfallRoomEntered, OnRoomEntered);
        Hear(EventManager.Inst.WaterfallRoomEnterError, Forget);
        Hear(EventManager.Inst.WaterfallEnterRoomAction, Enter);
        Hear(EventManager.Inst.WaterfallGoToNextRoom, OnRoomBaned);
        Hear(Voice.muteAll, ShowVoice);
    }

    protected override void UpdateInfo() => AfterIfSeen(0, Begin);

    /// <summary>Back from a room, which is left completely only after its window. What took the place of the feed at once is not to be spoken over.</summary>
    protected override void RedisplayOnce() => AfterIfSeen(0, Begin);

    void Begin()
    {
        Room.SetRoomContainer(RoomContainerEnum.Waterfall);
        Room.roomIsMinify = false;
        UIManager.Inst.CloseUIForms(UIDataMgr.UINavBar);
        ShowVoice(Voice.muteAll.Value);
        ShowPage();
    }

    protected override void BeforeHide() => UIHelper.ExitWaterfall();

    /// <summary>It is not hidden first when all windows go at once: a game begins, or he logs out.</summary>
    protected override void BeforeDestroy()
    {
        UIHelper.ExitWaterfall();
        RoomWaterfallLogic.Inst.Clear();
    }

    public override bool GoBack()
    {
        DestroyUIForm();
        return true;
    }

    void ShowVoice(bool isMuted) => speaker.Sprite = Pictures.Load(isMuted ? "Textures/Icons/speaker-slash-fill" : "Textures/Icons/speaker-high-fill");

    // Pages

    /// <summary>A page is as high as the window, also when somebody pulls at that.</summary>
    protected override void OnUpdate()
    {
        foreach (var item in loopView.Shown)
            Fill(item);
    }

    void Fill(ListItem page) => page.Node.SizeDelta = page.Node.SizeDelta with { Y = loopView.View.Viewport.Size.Y };

    void Touch()
    {
        dragStart = loopView.View.Offset.Y;
        waterfallGuide.StopGuide();
        CancelScheduled(nameof(ShowHint));
    }

    void TurnPage()
    {
        var way = (loopView.View.Offset.Y - dragStart) / loopView.View.Viewport.Size.Y;
        var speed = loopView.View.Velocity.Y;
        var step = way > 0 && (way > SnapPercentage || speed > Flick) ? 1 : way < 0 && (way < -SnapPercentage || speed < -Flick) ? -1 : 0;
        _goToPage = Math.Clamp((_goToPage ?? Feed.CurrentPageIdx) + step, 0, Math.Max(0, loopView.Count - 1));
        // More rooms may have been refused to him when he came here.
        if (_goToPage == loopView.Count - 1)
            RoomWaterfallLogic.Inst.RequestList(Feed.NextWebPage);
        loopView.SnapTo(_goToPage.Value);
    }

    void GoTo(int page)
    {
        _goToPage = null;
        if (page == Feed.CurrentPageIdx)
        {
            if (Room.roomLogined.Value)
                Remind();
            return;
        }
        WaterfallGuide.Learn(page - Feed.CurrentPageIdx);
        Feed.CurrentPageIdx = page;
        ShowPage();
    }

    /// <summary>The room moves with its page; until it is there, the page shows its picture.</summary>
    void ShowPage()
    {
        next = null;
        transition.Hide();
        waterfallGuide.StopGuide();
        CancelScheduled(nameof(ShowHint));
        room.Node.SetActive(false);
        if (RoomWaterfallLogic.Inst.Preview(Feed.CurrentPageIdx) == null || loopView.ShownItem(Feed.CurrentPageIdx) is not { } page)
            return;
        room.Node.SetParent(page.GetComponent<ChatRoomWaterfallItem>()!.roomRoot);
        if (Feed.GetNextPreviewData() is { } coming)
            PictureDownloader.Inst.PreDownload(ResEnum.RoomPic, [coming.Image]);
    }

    void OnDataPrepared()
    {
        loopView.GoOn(toEnd: false);
        // The last room that was known may have refused him.
        if (Feed.GetCurrentData() is not { } cell || Room.IsWaterfallPreEnter() && cell.RoomId == Room.roomId)
            return;
        loopView.MoveTo(Feed.CurrentPageIdx);
        ShowPage();
    }

    void OnRoomPreEnter(bool suc)
    {
        if (!suc)
            return;
        room.Show();
        if (next != null)
            Confirm();
        else
            Remind();
    }

    void Remind()
    {
        CancelScheduled(nameof(ShowHint));
        if (Missing != 0)
            After(HintPause, ShowHint);
    }

    static int Missing => WaterfallGuide.Missing(Feed.CurrentPageIdx > 0);

    void ShowHint() => waterfallGuide.StartGuide(Missing);

    /// <summary>The room doesn't let him in; the next one takes its place.</summary>
    void OnRoomBaned()
    {
        room.Node.SetParent(Node);
        Feed.AddKickRoom(Room.roomId);
        loopView.GoOn(toEnd: false);
        loopView.MoveTo(Feed.CurrentPageIdx);
        ShowPage();
    }

    // Going in

    void GoIn(Action? then) => Enter(new WaterfallDelayAction(then ?? (static () => { })));

    bool IsTurning => (_goToPage ?? loopView.NearestIndex) != Feed.CurrentPageIdx;

    /// <summary>Whoever is quicker than the room is in as soon as it answers.</summary>
    void Enter(WaterfallDelayAction then)
    {
        if (IsTurning || Feed.GetCurrentData() == null)
            return;
        next = then;
        if (Room.roomLogined.Value)
            Confirm();
    }

    void Confirm()
    {
        CancelScheduled(nameof(ShowHint));
        transition.Show();
        RoomLogic.Inst.RequestConfirmRoomEnter();
    }

    void Forget()
    {
        next = null;
        transition.Hide();
    }

    void OnRoomEntered()
    {
        var then = next;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoom);
        then?.Invoke();
    }
}

using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The screen of a chat room. Each of its parts shows itself; this one enters the room, and waits with the player when the line breaks.
/// Seats lie in <c>Seats</c>, lines in <c>Talk</c>, words that fly in <c>Barrages</c>, and the windows for those who run the room in <c>Order</c> and <c>Own</c>.
/// What the windows of a folder ask the rooms stands in the part of <see cref="RoomLogic"/> in the client's folder of that name.
/// </summary>
public sealed class UIChatRoom : MainUIBase, IRoomDataView
{
    const int LoadingTime = 30, ReconnectTime = 30, RetryTime = 10;

    /// <summary>Nobody is told to wait for what is there in a moment.</summary>
    const float Moment = 0.4f;

    /// <summary>Visitors who stay so long are asked whether they want to belong to the room.</summary>
    const float JoinPause = 35;

    [Bind("onlineView")] readonly RoomOnlineView people = null!;
    [Bind] readonly SeatGroupView seats = null!;
    [Bind] readonly RoomMessageView talk = null!;
    [Bind] readonly BroadcastGroup banners = null!;
    [Bind] readonly RoomActivityManager activities = null!;
    [Bind("Panel")] readonly WatchLayout watch = null!;
    [Bind] readonly RoomLights lights = null!;
    [Bind] readonly Button minify = null!;
    [Bind] readonly Node side = null!;
    [Bind] readonly Node welcome = null!;
    [Bind("side/announced")] readonly RoomActivityView announced = null!;
    [Bind("side/games")] readonly RoomGameView games = null!;
    [Bind("side/music")] readonly RoomMusicView music = null!;

    /// <summary>Where he was asked to join. He may go on into the next room while this one is small.</summary>
    long askedIn;

    /// <summary>Something lies open over what is said.</summary>
    public bool HasPanel => activities.IsOpen;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static VideoFactoryData Voice => VideoFactory.Inst.LogicData;

    protected override void InitComponent()
    {
        banners.SeatOf = mic => seats.GetSeat(mic)?.Middle;
        activities.Changed = () =>
        {
            banners.MakeRoom(activities.IsShown, activities.IsOpen);
            watch.MakeRoom(activities.IsTaken, activities.IsOpen);
            lights.MakeRoom(activities.IsOpen);
            // A panel covers them whole, but for an edge.
            WindowMotion.Show(talk.Node, !activities.IsOpen);
            WindowMotion.Show(welcome, !activities.IsOpen);
            ShowSide();
        };
        lights.Changed = () =>
        {
            watch.MakeRoom(activities.IsTaken, activities.IsOpen);
            ShowSide();
        };
    }

    void ShowSide() => WindowMotion.Show(side, !activities.IsOpen && !lights.IsOpen && !watch.IsOn);

    protected override void RegisterEvents()
    {
        Hear(Room.roomLogined, OnRoomLogined);
        Hear(Voice.myAudioEnable, ShowVoice);
        Hear(Voice.myAudioForbidden, ShowVoice);
        Hear(EventManager.Inst.RoomNetStartConnect, LostNet);
        Hear(EventManager.Inst.OnRoomLoginSuccess, _ => StopWaiting());
        Hear(EventManager.Inst.OnRoomJoin, StopAsking);
        Hear(EventManager.Inst.JumpChatRoom, _ => CheckRoomRole());
        Hear(EventManager.Inst.onApplicationPause, OnAppPause);
        Hear(EventEnum.UpdateSideActivity, games.Refresh);
        Hear(TruthOrDareLogic.Inst.LogicData.gameModel, _ => games.Refresh());
        Hear(Room.roomActivity, _ => announced.RefreshView());
        Hear(EventManager.Inst.onApplicationResume, OnAppResume);
        if (Room.roomLogined.Value)
            CheckRoomRole();
    }

    protected override void RemoveEvents() => StopAsking();

    public override void Display()
    {
        base.Display();
        PlayerPrefsUtil.SetBoolWithID(PPDefine.PLAY_CHAT_FLAG, true, "_");
        Room.SetRoomContainer(RoomContainerEnum.Default);
        Room.roomIsMinify = false;
        RoomViewHelper.SetViews(this, seats);
        UIManager.Inst.CloseUIForms(UIDataMgr.UINavBar);
        if (Room.roomLogined.Value)
        {
            RefreshViews();
            TruthOrDareLogic.RequestGameView();
            return;
        }
        if (Room.roomId == 0)
            return;
        UIHelper.LoginChatRoom();
        After(Moment, ShowLoading);
    }

    /// <summary>What began and ended in the room behind another page is seen now, and so is that its line is broken.</summary>
    protected override void RedisplayOnce()
    {
        if (Room.roomLogined.Value)
            RefreshViews();
        else if (Room.reConnect)
            LostNet();
    }

    static void ShowLoading()
    {
        if (Room is { roomId: not 0, roomLogined.Value: false } && !UIManager.Inst.ExistUI(UIDataMgr.UIReconnect))
            UIManager.Inst.ShowUIForms(UIDataMgr.UILoading, new ReconnectData(ReconenctMode.RoomLoadingMode, LoadingTime, "room_opens", false, null));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RoomViewHelper.RemoveViews(this);
        Room.SetRoomContainer(RoomContainerEnum.None);
    }

    /// <summary>What lies open over the button, like the notice, takes the tap and goes first.</summary>
    public override bool GoBack()
    {
        if (activities.IsOpen)
            activities.Fold();
        else if (GetComponentInChildren<BigVideo>() is { } large && WindowMotion.IsShown(large.Node))
            large.Close();
        else if (GetComponentInChildren<RoomLightingGameView>() is { IsOpen: true } lights)
            lights.Open(false);
        else
            TapByKey(minify);
        return true;
    }

    void OnRoomLogined(bool isIn)
    {
        if (!isIn)
            return;
        RefreshViews();
        CheckRoomRole();
    }

    void RefreshViews()
    {
        people.RefreshView();
        seats.RefreshAllSeat();
        talk.ShowEnd();
        activities.UpdateActive();
        games.Refresh();
        announced.RefreshView();
    }

    void ShowVoice(bool changed) => seats.RefreshMe();

    // What the room's data tells its screen

    public void RefreshVideoView() => seats.RefreshAllSeat();

    public void RefreshOnlineView() => people.RefreshView();

    public void RefreshMessageView() => talk.RefreshView();

    public void MessageScrollEnd() => talk.ShowEnd();

    public void RefreshWorldMessageView() => talk.RefreshWorldMessageView();

    public void RefreshActivityView() => activities.UpdateActive();

    public void RefreshMusicView() => music.RefreshView();

    public void RefreshBarrageView()
    {
    }

    // Visitors are asked to join

    void CheckRoomRole()
    {
        StopAsking();
        if (askedIn != Room.roomId && Room.userModel.Value?.GetUserRole() is RoomEnum.UserRoleEnum.Guest or RoomEnum.UserRoleEnum.GuestSystem)
            After(JoinPause, AskToJoin);
    }

    void StopAsking() => CancelScheduled(nameof(AskToJoin));

    void AskToJoin()
    {
        askedIn = Room.roomId;
        RoomMessageLogic.Inst.LogicData.AddRoomMessage(RoomEnum.ChatType.JoinRoom, new MemberTeamJoin());
        talk.RefreshView();
    }

    // The line

    void LostNet()
    {
        if (Room.roomId == 0 || UIManager.Inst.AwaitsLine)
            return;
        EventManager.Inst.CheckNeedHideUI.Invoke();
        EventManager.Inst.OnReconnectBoxShow.Invoke();
        Wait(ReconnectTime);
    }

    /// <summary>Whoever comes in for the first time has lost nothing.</summary>
    static void Wait(int seconds) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIReconnect, new ReconnectData(ReconenctMode.ReconnectMode, seconds, Room.reConnect ? "" : "room_opens", false, StopReconnect));

    static void StopReconnect()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        UIManager.Inst.ReconnectBox(ReconnectOne, LeaveRoom, "ids_toast_reconnectRoom");
    }

    static void ReconnectOne()
    {
        if (Room.roomLogined.Value)
            return;
        RoomNet.Inst.StartConnect();
        Wait(RetryTime);
    }

    static void LeaveRoom()
    {
        EventManager.Inst.CheckNeedRevertUI.Invoke();
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other);
    }

    /// <summary>An open line is not enough: what he taps before the room knows him again would be refused.</summary>
    static void StopWaiting()
    {
        UIManager.Inst.EndAwaitingLine();
        EventManager.Inst.CheckNeedRevertUI.Invoke();
    }

    static void OnAppPause() => RoomMicLogic.Inst.RequestChangeAppStatus(false);

    static void OnAppResume(int seconds) => RoomMicLogic.Inst.RequestChangeAppStatus(true);
}

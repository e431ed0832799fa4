using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>From room to room by swiping.</summary>
public sealed class FeedTests : IDisposable
{
    readonly TestClient client = new(isNew: true);

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    static bool LooksIn(string not) => Room is { roomLogined.Value: true, CurrentPhase: RoomPhaseEnum.Pre } && Room.roomModel.Value!.GetName() != not;

    static void Swipe(float way)
    {
        var list = UIManager.Inst.GetUI(UIDataMgr.UIChatRoomWaterfall)!.Node.FindBelow("loopView")!;
        var start = list.LocalToWorld(list.Rect.Centre);
        Pointer.Down(start);
        for (var step = 1; step <= 6; step++)
        {
            TestApp.Run(0.02f);
            Pointer.Move(start with { Y = start.Y + way * step / 6 });
        }
        Pointer.Up(start with { Y = start.Y + way });
    }

    [Fact]
    public void He_swipes_goes_in_sits_down_and_is_back_when_he_leaves()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var first = Room.roomModel.Value!.GetName()!;
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");
        Swipe(900);
        TestApp.Until(() => LooksIn(first));
        var second = Room.roomModel.Value!.GetName();
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");

        Hand.Tap(UIDataMgr.UIChatRoomWaterfall, "btnEnter");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && Room.webRoomInfo.Value != null);
        Assert.Equal((second, RoomContainerEnum.Default), (Room.roomModel.Value!.GetName(), Room.CurrentRoomContainer));
        Hand.See(UIDataMgr.UIChatRoom, "say");
        Hand.Tap(UIDataMgr.UIChatRoom, "more");
        Hand.Tap(UIDataMgr.UIRoomMiniClose, "ExitBtn");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoomWaterfall) && LooksIn(""));
        Assert.Equal(second, Room.roomModel.Value!.GetName());
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");
        Hand.Tap(UIDataMgr.UIChatRoomWaterfall, "btnQuit");
        TestApp.Until(() => Room.roomId == 0);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_tap_on_a_free_seat_goes_in_and_sits_down_there_and_the_way_out_leads_back_to_the_feed()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "waterfallGuide");
        var seats = RoomMicLogic.Inst.LogicData;
        var free = Enumerable.Range(0, seats.GetRoomMicNum()).First(mic => seats.GetUserModelByMic(mic) == null && !seats.IsMicLocked(mic));
        var seat = UIManager.Inst.GetUI(UIDataMgr.UIChatRoomWaterfall)!.Node.GetComponentInChildren<SeatGroupView>()!.GetSeat(free)!;
        Pointer.Tap(seat.Node);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && seats.isMeInMic.Value);
        Hand.See(UIDataMgr.UIChatRoom, "say");
        Assert.Equal(free, seats.GetMyUserModel()!.GetMicOrder());
        Assert.EndsWith("x-bold", Hand.Part(UIDataMgr.UIChatRoom, "minify/icon")!.GetComponent<Image>()!.Sprite!.Name);
        Hand.Draw("in a room of the feed");
        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoomWaterfall) && LooksIn(""));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRoomMinify));

        // Whoever wants to keep the room gives up the feed.
        Hand.Tap(UIDataMgr.UIChatRoomWaterfall, "btnEnter");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && Room.webRoomInfo.Value != null);
        Hand.Tap(UIDataMgr.UIChatRoom, "more");
        Hand.Tap(UIDataMgr.UIRoomMiniClose, "KeepBtn");
        TestApp.Run(1);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIRoomMinify) && !UIManager.Inst.ExistUI(UIDataMgr.UIChatRoomWaterfall) && Room.roomLogined.Value);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_wants_to_see_somebody_who_stands_up_just_then_doesnt_sit_down_there_himself()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "waterfallGuide");
        var seats = RoomMicLogic.Inst.LogicData;
        var somebody = seats.GetUserModelByMic(Enumerable.Range(0, seats.GetRoomMicNum()).First(mic => seats.GetUserModelByMic(mic) != null))!;
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf((int)somebody.GetUserId())!.StandUp());
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIChatRoomWaterfall)!.Node.GetComponentInChildren<SeatGroupView>()!.GetSeat(somebody.GetMicOrder())!.Node);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Hand.See(UIDataMgr.UIChatRoom, "say");
        TestClient.Settle();
        Assert.False(seats.isMeInMic.Value);
    }

    [Fact]
    public void Whoever_is_called_to_a_bingo_while_he_looks_in_goes_in_to_see_it()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var call = new Xclient.NotifyBingoGameSidebarEntrance { bingoId = "1", Enable = true, Owner = new(), Code = (int)Enums.Code.Succ };
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(Room.roomId)!.Tell(call, by: null));
        Hand.Tap(UIDataMgr.UIRoomBingoRemindSignUp, "btnCancel");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo));
    }

    [Fact]
    public void When_a_room_goes_into_which_he_looks_he_sees_the_next_one()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var (gone, name) = (Room.roomId, Room.roomModel.Value!.GetName()!);
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Close(rooms.Find(gone)!.Owner));
        TestApp.Until(() => LooksIn(name));
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_leaves_before_the_rooms_are_there_sees_them_the_next_time()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => RoomWaterfallLogic.Inst.LogicData.Loading != null);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Run(1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_leaves_before_a_room_has_let_him_in_is_not_left_in_it()
    {
        TestClient.LogInAfterFirstGame();
        var farewells = 0;
        EventManager.AddEvent<LeaveRoomReason>(EventEnum.ExitChatRoom, this, _ => farewells++);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => farewells == 1);

        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => Room.IsWaterfallPreEnter() && Room.roomId != 0);
        Assert.False(Room.roomLogined.Value);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => farewells == 2);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_turns_away_while_he_waits_to_be_let_in_hears_no_more_of_the_room()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var logins = 0;
        EventManager.AddEvent(EventEnum.RoomLogin, this, () => logins++);
        Hand.Tap(static () => Hand.Part(UIDataMgr.UIChatRoomWaterfall, "btnEnter"));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestClient.Settle();
        Assert.Equal((0, 0), (Room.roomId, logins));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_page_that_opens_on_the_way_back_from_a_room_is_not_spoken_over()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        Hand.Tap(UIDataMgr.UIChatRoomWaterfall, "btnEnter");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && Room.webRoomInfo.Value != null);
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam());
        TestApp.Run(1);
        Assert.Equal(0, Room.roomId);
        Assert.Null(RoomViewHelper.GetRoomMicView());
        Hand.Tap(UIDataMgr.UIStoreNew, "Close");
        TestApp.Until(() => LooksIn(""));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_newcomer_is_shown_how_to_swipe_until_he_does()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(static () => LooksIn(""));
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "goGuideUp");
        TestApp.Run(3);
        Swipe(900);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoomWaterfall, "goGuideUp"));
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "goGuideDown");
    }

    [Fact]
    public void The_mouse_wheel_turns_to_the_next_room_too()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var first = Room.roomModel.Value!.GetName()!;
        var list = UIManager.Inst.GetUI(UIDataMgr.UIChatRoomWaterfall)!.Node.FindBelow("loopView")!;
        Pointer.Wheel(list.LocalToWorld(list.Rect.Centre), new(0, -1));
        TestApp.Until(() => LooksIn(first));
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");
    }

    [Fact]
    public void Ten_quick_swipes_end_in_the_room_that_is_seen()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        for (var swipe = 0; swipe < 10; swipe++)
        {
            Swipe(swipe == 6 ? -900 : 900);
            TestApp.Run(0.15);
        }
        var feed = RoomWaterfallLogic.Inst.LogicData;
        TestApp.Run(1);
        TestApp.Until(() => LooksIn("") && Room.roomId == feed.GetCurrentData()!.RoomId);
        Assert.InRange(feed.CurrentPageIdx, 4, 9);
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_is_quicker_than_the_room_is_in_as_soon_as_it_answers()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => Room.IsWaterfallPreEnter() && Room.roomId != 0);
        Assert.False(Room.roomLogined.Value);
        UIHelper.ShowInRoom(UIDataMgr.UIShareRoom);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && UIManager.Inst.ExistUI(UIDataMgr.UIShareRoom));
        client.AssertNothingFailed();
    }

    [Fact]
    public void An_invitation_leads_from_the_feed_into_its_room()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var other = RoomWaterfallLogic.Inst.LogicData.Rooms.First(cell => cell.RoomId != Room.roomId).RoomId;
        UIHelper.EnterChatRoom(other);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && Room.roomLogined.Value && Room.webRoomInfo.Value != null);
        Assert.Equal((other, RoomContainerEnum.Default), (Room.roomId, Room.CurrentRoomContainer));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoomWaterfall));
        Hand.See(UIDataMgr.UIChatRoom, "say");
        client.AssertNothingFailed();
    }

    [Fact]
    public void When_the_last_room_that_is_known_refuses_him_the_next_one_comes_by_itself()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var first = Room.roomModel.Value!.GetName()!;
        Swipe(900);
        TestApp.Until(() => LooksIn(first));
        var feed = RoomWaterfallLogic.Inst.LogicData;
        while (feed.GetCurrentData() != null)
            EventManager.Inst.WaterfallGoToNextRoom.Invoke();
        // After the last room the feed begins again.
        TestApp.Until(() => LooksIn("") && Room.roomId == feed.GetCurrentData()?.RoomId);
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");
    }

    [Fact]
    public void His_page_fills_the_window_also_when_that_is_pulled_higher()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        Swipe(900);
        TestApp.Run(1);
        var page = RoomWaterfallLogic.Inst.LogicData.CurrentPageIdx;
        Scene.Current.Root.SizeDelta += new System.Numerics.Vector2(0, 400);
        TestApp.Run(1);
        var list = UIManager.Inst.GetUI(UIDataMgr.UIChatRoomWaterfall)!.Node.GetComponentInChildren<List>()!;
        var shown = list.ShownItem(page)!.Node;
        Assert.Equal((page, 2320, 0), (RoomWaterfallLogic.Inst.LogicData.CurrentPageIdx, shown.Size.Y, MathF.Round(shown.LocalToWorld(shown.Rect.Centre).Y)));
    }

    [Fact]
    public void A_room_that_does_not_let_him_in_is_passed_over()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var first = Room.roomId;
        EventManager.Inst.WaterfallGoToNextRoom.Invoke();
        TestApp.Until(() => Room.roomId != first && LooksIn(""));
        Hand.See(UIDataMgr.UIChatRoomWaterfall, "onlineCount");
        Assert.DoesNotContain(RoomWaterfallLogic.Inst.LogicData.Rooms, cell => cell.RoomId == first);
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_flew_over_a_room_that_he_only_looked_into_does_not_fly_over_the_next_one()
    {
        using var ben = TestApp.Await(Task.Run(() => LocalServer.Tests.RoomClient.Open(client.Server, "device of Ben")));
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => LooksIn(""));
        var first = Room.roomModel.Value!.GetName()!;
        TestApp.Await(Task.Run(() => ben.Ask<Xclient.LogInRes>(Enums.Pck.RoomLogin, new Xclient.LogInReq { roomId = Room.roomId })));
        var card = new Web.ReqBackpackGoodsUse { GoodsType = LocalServer.FlyingWords.CardType, GoodsId = 1, Num = 1, RoomId = Room.roomId, Extra = new Web.GoodsUseExtra { Msg = "Happy birthday, dear Ana" } };
        Assert.Equal(1, client.Server.Play((LocalServer.FlyingWords flying) => flying.Use(ben.Id, card)).Succ);
        TestClient.Settle();
        Swipe(900);
        TestApp.Until(() => LooksIn(first));
        Hand.Tap(UIDataMgr.UIChatRoomWaterfall, "btnEnter");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && Room.webRoomInfo.Value != null);
        TestApp.Run(1);
        Assert.Null(UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentInChildren<RoomMessageBarrageItem>());
        client.AssertNothingFailed();
    }
}

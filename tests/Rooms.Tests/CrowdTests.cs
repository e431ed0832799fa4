using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer.Ludo;
using Xclient;
using ServerRooms = Vorna.LocalServer.Rooms;

namespace Vorna.Tests;

/// <summary>A thousand people in one room.</summary>
public sealed class CrowdTests : IDisposable
{
    const long House = 100_001;
    const int Crowd = 1000, First = 2_000_000;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    void Come(int number, int level) => client.Server.Play((ServerRooms rooms) =>
        rooms.Enter(rooms.Find(House)!, new TablePlayer(First + number, $"Guest {number}", "", level, IsComputer: true), null));

    [Fact]
    public void They_are_read_page_by_page_while_some_come_and_go_and_nobody_is_missing_or_there_twice()
    {
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
        for (var number = 0; number < Crowd; number++)
            Come(number, level: number % 60);
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && Room.userOnlineList.Value!.Count >= 50);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        Hand.See(UIDataMgr.UIRoomOnline, "onlineContent");
        var list = Hand.Part(UIDataMgr.UIRoomOnline, "onlineContent")!.GetComponent<List>()!;
        var goes = 0L;
        while (Room.userOnlineList.Value!.Count < Room.onlineCnt.Value)
        {
            var known = Room.userOnlineList.Value.Count;
            if (goes == 0 && known > 200)
            {
                // The one after whom the next page begins.
                goes = Room.GetUserOnlineLast()!.GetUserId();
                client.Server.Play((ServerRooms rooms) => rooms.Leave(rooms.GuestOf((int)goes)!));
                Come(Crowd, level: 0);
                TestApp.Until(() => Room.GetOnlineUserModelByUid(goes) == null && Room.GetOnlineUserModelByUid(First + Crowd) != null);
                // The first page comes again after each gift.
                var isRefreshed = false;
                EventManager.Inst.OnlineUserRefresh.AddListener((_, _) => isRefreshed = true);
                RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
                TestApp.Until(() => isRefreshed);
                known = Room.userOnlineList.Value.Count;
                Assert.True(known > 200);
            }
            list.MoveTo(list.Count - 1);
            TestApp.Until(() => Room.userOnlineList.Value!.Count > known);
        }
        var numbers = Room.userOnlineList.Value.Select(user => (int)user.GetUserId()).ToHashSet();
        Assert.Equal(Room.userOnlineList.Value.Count, numbers.Count);
        Assert.Equal(Enumerable.Range(First, Crowd + 1).Where(number => number != goes), numbers.Where(number => number is >= First and <= First + Crowd).Order());
        client.AssertNothingFailed();
    }

    /// <summary>With a wheel nobody can pull at the end of a list. A broken line takes the question for a page with it, or leaves only the first one known.</summary>
    [Theory]
    [InlineData("gifts")]
    [InlineData("seat")]
    [InlineData("everybody")]
    public void Whoever_turns_the_wheel_comes_to_everybody_in_the_room_also_when_his_line_was_away(string wanted)
    {
        const int crowd = 120;
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
        for (var number = 0; number < crowd; number++)
            Come(number, level: number % 60);
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && Room.userOnlineList.Value!.Count >= 50);
        var (window, path) = wanted switch
        {
            "gifts" => ((UIData)UIDataMgr.UICRGifts, "guys"),
            "seat" => (UIDataMgr.UIInviteSeat, "view"),
            _ => (UIDataMgr.UIRoomOnline, "onlineContent"),
        };
        if (wanted == "gifts")
        {
            Hand.Tap(UIDataMgr.UIChatRoom, "gifts");
            Hand.Tap(window, "receiveUserNode");
        }
        else if (wanted == "seat")
            UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteSeat, 0);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        Hand.See(window, path);
        TestApp.Run(1);
        var list = Hand.Part(window, path)!.GetComponent<List>()!;
        var (asked, ask) = (new List<object?>(), list.LoadTip.Request!);
        list.LoadTip.Request = done =>
        {
            asked.Add(list.LoadTip.GoesOnAt());
            ask(done);
        };
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold($"{LocalServer.SocketKind.Room}"));
        list.MoveTo(list.Count - 1);
        TestApp.Until(() => list.LoadTip.IsAsking);
        LoseLine();
        TurnToEnd();
        LoseLine();
        TurnToEnd();
        client.AssertNothingFailed();

        void LoseLine()
        {
            Intel.Refresh(NetworkReachability.None);
            TestApp.Until(static () => !Room.roomLogined.Value);
            client.Server.Play(static (LocalServer.LateAnswers late) => late.Release($"{LocalServer.SocketKind.Room}"));
            Intel.Refresh(NetworkReachability.LocalArea);
            TestApp.Until(() => Room.roomLogined.Value && Room.userOnlineList.Value!.Count >= 50);
            // Nobody waits for what got lost.
            list.MoveTo(list.Count - 1);
            TestApp.Run(2);
            Assert.True(Room.userOnlineList.Value!.Count > 50);
        }

        void TurnToEnd()
        {
            asked.Clear();
            for (var turn = 0; turn < 30; turn++)
            {
                Pointer.Wheel(list.Node.LocalToWorld(list.Node.Rect.Centre), new(0, -5));
                TestApp.Run(0.3);
            }
            Assert.Equal(Room.onlineCnt.Value, Room.userOnlineList.Value!.Count);
            Assert.Distinct(asked);
        }
    }

    /// <summary>A page has only people whose coming he has seen.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_was_there_before_a_rush_is_still_found_behind_it(bool isReading)
    {
        const int early = 60, late = 120, level = 10;
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
        for (var number = 0; number < early; number++)
            Come(number, number < 50 ? level + 1 : level - 1);
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && Room.userOnlineList.Value!.Count >= 50);
        if (isReading)
            Open();
        for (var number = early; number < early + late; number++)
            Come(number, level);
        TestApp.Until(() => Room.userOnlineList.Value!.Count >= late);
        if (!isReading)
            Open();
        var list = Hand.Part(UIDataMgr.UIRoomOnline, "onlineContent")!.GetComponent<List>()!;
        for (var look = 0; look < 6; look++)
        {
            list.MoveTo(list.Count - 1);
            TestClient.Settle();
        }
        Assert.Equal(Room.onlineCnt.Value, Room.userOnlineList.Value!.Count);
        Assert.Distinct(Room.userOnlineList.Value.Select(static user => user.GetUserId()));

        static void Open()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
            Hand.See(UIDataMgr.UIRoomOnline, "onlineContent");
            TestClient.Settle();
        }
    }

    [Fact]
    public void Who_stood_on_the_second_page_is_found_also_when_so_many_have_gone_that_one_page_would_do()
    {
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
        for (var number = 0; number < 60; number++)
            Come(number, level: 1);
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && Room.userOnlineList.Value!.Count >= 50);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        Hand.See(UIDataMgr.UIRoomOnline, "onlineContent");
        TestClient.Settle();
        for (var number = 0; number < 20; number++)
            client.Server.Play((ServerRooms rooms) => rooms.Leave(rooms.GuestOf(First + number)!));
        TestApp.Until(() => Room.onlineCnt.Value <= 50 && Room.GetOnlineUserModelByUid(First + 19) == null);
        var list = Hand.Part(UIDataMgr.UIRoomOnline, "onlineContent")!.GetComponent<List>()!;
        list.MoveTo(list.Count - 1);
        TestClient.Settle();
        Assert.Equal(Room.onlineCnt.Value, Room.userOnlineList.Value!.Count);
        client.AssertNothingFailed();
    }

    [Fact]
    public void One_of_them_is_found_by_his_number_in_the_digits_of_every_language()
    {
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
        for (var number = 0; number < 10; number++)
            Come(number, level: 1);
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && Room.GetOnlineUserModelByUid(First + 7) != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        Hand.Type(UIDataMgr.UIRoomOnline, "friendSearch", "٢٠٠٠٠٠٧");
        TestApp.Run(0.5);
        Hand.Draw("found by his number");
        var row = Assert.Single(UIManager.Inst.GetUI(UIDataMgr.UIRoomOnline)!.Node.GetComponentsInChildren<RoomOnlineItem>(), static row => row.Node.ActiveInHierarchy);
        Assert.Contains(row.Node.GetComponentsInChildren<Text>(), static text => text.Content.Contains(">2000007<"));
    }
}

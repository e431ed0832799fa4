using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What a person does in a room's window.</summary>
public sealed class RoomWindowTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;
    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static void Enter()
    {
        TestClient.LogIn();
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && Room.userList.Value!.Count > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }

    static SeatPlayer Seat(int mic) => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(seat => seat.Mic == mic);

    [Fact]
    public void He_sits_down_writes_makes_the_room_small_comes_back_and_leaves()
    {
        Enter();
        Hand.See(UIDataMgr.UIChatRoom, "bar/mic");
        var free = Seats.GetAvailableMic()[0];
        Pointer.Tap(Seat(free).Node);
        TestApp.Until(() => Seats.GetMyUserModel()?.GetMicOrder() == free);
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "Good evening, everybody! 👋");
        Keys.Press("Return");
        TestApp.Until(() => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(message => message.msg is Xclient.SayTextRes));
        Hand.See(UIDataMgr.UIChatRoom, "bar/speaker");

        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        Hand.See(UIDataMgr.UIRoomMinify, "back");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Assert.NotNull(Seats.GetMyUserModel());
        Hand.Tap(UIDataMgr.UIRoomMinify, "back");
        Hand.See(UIDataMgr.UIChatRoom, "more");

        Hand.Tap(UIDataMgr.UIChatRoom, "more");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Hand.See(UIDataMgr.UIMsgBox, "Panel");
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        TestApp.Run(1);
        Assert.Equal(0, Room.roomId);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        client.AssertNothingFailed();
    }
}

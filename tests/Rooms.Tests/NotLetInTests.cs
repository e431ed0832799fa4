using ChatRoom;
using Game.Hall.PlayerInfo;

namespace Vorna.Tests;

/// <summary>What leads into a room can be older than its end. Whoever isn't let in goes on where he was.</summary>
public sealed class NotLetInTests : IDisposable
{
    const long House = 100_001, Other = 100_002, Gone = 999_999;

    readonly TestClient client = new();

    public NotLetInTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    static void EndUp(long room) => TestApp.Until(() => Room.roomId == room && Room.nextRoom == 0 && !UIManager.Inst.ExistUI(UIDataMgr.UIReconnect) && (room == 0 || Room.roomLogined.Value));

    [Fact]
    public void Whoever_comes_from_his_notices_is_back_with_them()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISystemNotice);
        UIHelper.EnterChatRoom(Gone);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Hand.See(UIDataMgr.UISystemNotice, "reRecord");
        UIHelper.EnterChatRoom(House);
        EndUp(House);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISystemNotice));
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISystemNotice));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(House)]
    public void Whoever_comes_from_the_page_of_a_friend_is_back_there(long from)
    {
        if (from != 0)
            Door.Enter(from);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPagePopUp, null);
        PlayerRoomInfoModule.Enter(Gone);
        EndUp(from);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp));
        PlayerRoomInfoModule.Enter(Other);
        EndUp(Other);
        Assert.Equal((true, false), (UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom), UIManager.Inst.IsCovered(UIDataMgr.UIPlayerInfoPagePopUp)));
    }

    [Fact]
    public void Whoever_reads_something_else_while_the_room_still_opens_reads_on()
    {
        UIHelper.EnterChatRoom(House);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        EndUp(House);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMedalRank));
    }

    [Fact]
    public void Whoever_has_turned_to_something_else_before_he_is_refused_is_not_led_back()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPagePopUp, null);
        UIHelper.EnterChatRoom(Gone);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        EndUp(0);
        Assert.Equal((true, false), (UIManager.Inst.ExistUI(UIDataMgr.UIStoreNew), UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp)));
    }

    [Fact]
    public void Whoever_goes_on_to_another_room_from_a_page_over_the_shop_sees_that_room()
    {
        Door.Enter(House);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        UIHelper.EnterChatRoom(Other);
        EndUp(Other);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }
}

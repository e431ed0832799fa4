using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>A room goes on while somebody reads another page, and is seen then as it is now.</summary>
public sealed class CoveredRoomTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();
    readonly Node screen;

    public CoveredRoomTests()
    {
        TestClient.LogIn();
        Door.Enter(House);
        screen = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node;
        Cover();
    }

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    void Cover()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam());
        TestApp.Until(() => !screen.ActiveInHierarchy);
    }

    void Return()
    {
        Hand.Tap(UIDataMgr.UIStoreNew, "Close");
        TestApp.Until(() => screen.ActiveInHierarchy);
    }

    [Fact]
    public void News_that_nobody_saw_does_not_wait_for_him()
    {
        var talk = RoomMessageLogic.Inst.LogicData;
        talk.TransportationsEnterRoomAddMessage(Room.userModel.Value!);
        Assert.DoesNotContain(talk.broadcastQueues, static queue => queue.Messages.Count > 0);
    }

    [Fact]
    public void Whoever_comes_back_to_a_broken_line_is_told_to_wait_until_it_is_there_again()
    {
        client.StopServer();
        TestApp.Until(static () => !Room.roomLogined.Value);
        Return();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        client.StartServer();
        TestApp.Until(static () => Room.roomLogined.Value && !UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        Assert.Equal(House, Room.roomId);
    }
    [Fact]
    public void Whoever_reads_another_page_when_his_line_comes_back_finds_the_way_out_of_the_room()
    {
        client.StopServer();
        TestApp.Until(static () => !Room.roomLogined.Value);
        Return();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        Cover();
        client.StartServer();
        TestApp.Until(static () => Room.roomLogined.Value);
        Return();
        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        TestApp.Until(static () => Room.roomIsMinify);
    }
}

using ChatRoom;

namespace Vorna.Tests;

/// <summary>The player's ways into rooms: he is there once he sees the room.</summary>
static class Door
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    public static void Enter(long room)
    {
        UIHelper.EnterChatRoom(room);
        TestApp.Until(static () => Room.roomLogined.Value && Room.webRoomInfo.Value != null && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }

    /// <summary>He furnishes a room of his own, and is still outside.</summary>
    public static long Furnish()
    {
        Web.RoomView? own = null;
        CRPlazaLogic.Inst.RequestCreateMyRoom(room => own = room);
        TestApp.Until(() => own != null);
        return own!.RoomId;
    }

    public static void EnterOwnRoom()
    {
        TestClient.LogIn();
        Enter(Furnish());
    }
}

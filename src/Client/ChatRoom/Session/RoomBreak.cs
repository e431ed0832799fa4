using Vorna;

namespace ChatRoom;

/// <summary>
/// A table has voices and sounds of its own, so whoever plays leaves his small room, where nobody would hear him. As soon as he is in the hall again he
/// is back in it.
/// </summary>
public sealed class RoomBreak : SingletonTemplate<RoomBreak>
{
    const float Pause = 1;

    static readonly UIData[] waysToTables = [UIDataMgr.UILudo, UIDataMgr.UISelectLudoPublic, UIDataMgr.UIPrivateMatching, UIDataMgr.UITeamReady, UIDataMgr.UITeamMatch, UIDataMgr.UIMatching];

    long room;
    int player;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static bool IsInHall => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && !Array.Exists(waysToTables, UIManager.Inst.ExistUI);

    /// <summary>The player turns to a table.</summary>
    public void Begin()
    {
        if (!Room.roomIsMinify || Room.roomId == 0)
            return;
        var isNew = room == 0;
        (room, player) = (Room.roomId, PlayerData.Inst.id);
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
        if (isNew)
            Wait();
    }

    void Wait() => RoutineManager.WaitForSeconds(Pause, () =>
    {
        if (player == PlayerData.Inst.id && Room.roomId == 0 && !IsInHall)
        {
            Wait();
            return;
        }
        var former = room;
        room = 0;
        if (player == PlayerData.Inst.id && Room.roomId == 0)
            UIHelper.ReturnToChatRoom(former);
    });
}

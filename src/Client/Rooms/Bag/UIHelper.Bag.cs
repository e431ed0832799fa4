using Vorna;

namespace ChatRoom;

// The backpack on the way into a room.
public static partial class UIHelper
{
    /// <summary>Opens the backpack as soon as the player is in a room to which he is on his way, and sees it: the room's screen may come only after the room has let him in.</summary>
    public static void OpenBagIn(long roomId, string? arg = null)
    {
        var arrival = new object();
        if (Room.roomLogined.Value && Room.roomId == roomId)
            Open();
        else
            EventManager.AddEvent(EventEnum.RoomLogin, arrival, Open);

        void Open()
        {
            EventManager.RemoveEvent(EventEnum.RoomLogin, arrival, Open);
            if (Room.roomId == roomId)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, arg);
        }
    }
}

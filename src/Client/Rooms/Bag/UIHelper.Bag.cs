using Vorna;

namespace ChatRoom;

// The backpack on the way into a room.
public static partial class UIHelper
{
    /// <summary>Seconds in which he looks round in the room before the backpack explains itself.</summary>
    const float FirstLook = 4;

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
            if (Room.roomId != roomId)
                return;
            if (arg == null)
            {
                Show();
                return;
            }
            BagLogic.Inst.LogicData.ComesWithin(FirstLook + 1);
            UIManager.Inst.After(FirstLook, Room.WhileHere(() => UIManager.Inst.WhenInRoom(Show, isAnswer: false)));
        }

        void Show() => UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, arg);
    }
}

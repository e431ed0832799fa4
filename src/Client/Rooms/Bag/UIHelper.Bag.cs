using Vorna;

namespace ChatRoom;

// The backpack on the way into a room.
public static partial class UIHelper
{
    /// <summary>Opens the backpack as soon as the player is in a room to which he is on his way.</summary>
    public static void OpenBagIn(long roomId, string? arg = null)
    {
        if (Room.roomLogined.Value && Room.roomId == roomId)
            Open(true);
        else
            Room.roomLogined.OnValueChanged += Open;

        void Open(bool isIn)
        {
            if (!isIn)
                return;
            Room.roomLogined.OnValueChanged -= Open;
            if (Room.roomId == roomId)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, arg);
        }
    }
}

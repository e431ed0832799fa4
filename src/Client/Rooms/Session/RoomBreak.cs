using Vorna;

namespace ChatRoom;

/// <summary>
/// A table has voices and sounds of its own, so whoever plays leaves his small room, where nobody would hear him. He is told so; as soon as he is in the
/// hall again he is back in it, and can have his seat again if nobody has taken it.
/// </summary>
public sealed class RoomBreak : SingletonTemplate<RoomBreak>
{
    const float Pause = 1;

    /// <summary>Within this time a table opens to which he has been called.</summary>
    const float Way = 5;

    /// <summary>So often it is looked whether the room is there again.</summary>
    const int MostLooks = 20;

    long room;
    int player, seat;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static bool IsInHall => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && !UIManager.Inst.ExistUIs(UIKind.Table) && !UIManager.Inst.ExistUIs(UIKind.WayToTable);

    /// <summary>The player turns to a table.</summary>
    public void Begin()
    {
        // A large room can lie behind the page of a table, though not behind that of bingo. When the game opens its page is gone, and he would be heard there
        // without knowing it.
        if (Room.roomId == 0 || !Room.roomIsMinify && !UIManager.Inst.ExistUIs(UIDataMgr.UILudo, UIDataMgr.UIBingo, UIDataMgr.UIBingoMatching))
            return;
        Leave(Pause);
    }

    /// <summary>He follows a call to a table, or calls somebody to his own. Whoever only looks into a room, or was sent out while he was asked, has none to come back to.</summary>
    public void Follow()
    {
        if (Room.roomId != 0 && !Room.IsWaterfallPreEnter())
            Leave(Way);
    }

    void Leave(float pause)
    {
        var isNew = room == 0;
        (room, player, seat) = (Room.roomId, PlayerData.Inst.id, Seats.GetMyUserModel()?.GetMicOrder() ?? RoomMicData.NoSeat);
        if (isNew)
            UIManager.Inst.ToastByID("room_waits_for_you", param: Room.roomModel.Value?.GetName());
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
        if (isNew)
            Wait(pause);
    }

    void Wait(float pause) => RoutineManager.WaitForSeconds(pause, () =>
    {
        if (player == PlayerData.Inst.id && Room.roomId == 0 && !IsInHall)
        {
            Wait(Pause);
            return;
        }
        var former = room;
        room = 0;
        if (player != PlayerData.Inst.id || Room.roomId != 0)
            return;
        UIHelper.ReturnToChatRoom(former);
        if (seat != RoomMicData.NoSeat)
            OfferSeat(former, seat, MostLooks);
    });

    static void OfferSeat(long room, int seat, int looks) => RoutineManager.WaitForSeconds(Pause, () =>
    {
        if (Room.roomId != room || looks == 0)
            return;
        if (!Room.roomLogined.Value)
            OfferSeat(room, seat, looks - 1);
        // What he has won or become is seen first.
        else if (UIManager.Inst.HasOpenedPopup)
            OfferSeat(room, seat, looks);
        else if (IsFree(seat))
            UIManager.Inst.WhenNotFillingIn(Room.WhileHere(() => AskForSeat(seat)));
    });

    static void AskForSeat(int seat) => UIHelper.ShowUINormalSelect("room_seat_again", Room.WhileHere(() =>
    {
        if (IsFree(seat))
            RoomMicLogic.RequestMicUp(PlayerData.Inst.id, seat);
        else
            UIHelper.Toast("room_seat_taken");
    }), null, MsgValueFrom.Toast, "rm_take_the_seat", "not_now");

    static bool IsFree(int seat) => Seats.GetMyUserModel() == null && seat < Seats.GetRoomMicNum() && Seats.GetSeatStatus(seat) == RoomEnum.SeatStatus.Empty;
}

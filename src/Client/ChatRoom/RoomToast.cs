using Vorna;

namespace ChatRoom;

public static class RoomToast
{
    public static void ShowRoomHttpError(int code) => UIManager.Inst.ToastRoomError(code);
}

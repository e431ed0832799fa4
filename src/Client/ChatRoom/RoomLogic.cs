using Vorna;
using Vorna.Promise;
using Web;

namespace ChatRoom;

public sealed class RoomLogic : SingletonTemplate<RoomLogic>
{
    /// <summary>Asks whether others may know in which room a player is. Whoever shows it hears the answer under the path's name.</summary>
    public static void RequestGetPrivate(int userId) => RoomApi.GetPrivate(new ReqGetPrivate { UserId = userId });

    public static Promise<RespSetPrivate> RequestSetPrivate(bool isShown) =>
        RoomApi.SetPrivate(new ReqSetPrivate { Private = isShown ? UserRoomPrivate.On : UserRoomPrivate.Off });
}

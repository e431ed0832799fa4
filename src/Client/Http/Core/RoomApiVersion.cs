using ChatRoom;

namespace Vorna;

/// <summary>Paths of the room API that have moved on to a newer version.</summary>
public static class RoomApiVersion
{
    static readonly HashSet<string> second =
    [
        "/room/list_joined", "/room/goods_use", "/room/mg_room_task", "/room/member_group_info", "/room/prop", "/room/mg_personal_task", "/room/backpack",
    ];

    public static string GetRoomApiVersion(string url) => second.Contains(url.Replace(RoomDefine.RoomApiUrl, "")) ? "2" : RoomDefine.RoomApiVersion;
}

using ChatRoom;

namespace Vorna;

/// <summary>Paths of the room API that have moved on to a newer version.</summary>
public static class RoomApiVersion
{
    static readonly HashSet<string> second =
    [
        RoomApiProtocal.RoomListJoined,
        RoomApiProtocal.BagUseItem,
        RoomApiProtocal.mg_room_task,
        RoomApiProtocal.RequestMemberGroupInfo,
        RoomApiProtocal.RoomProp,
        RoomApiProtocal.MgPersonalTask,
        RoomApiProtocal.RequestBackpack,
    ];

    public static string GetRoomApiVersion(string url) => second.Contains(url.Replace(RoomDefine.RoomApiUrl, "")) ? "2" : RoomDefine.RoomApiVersion;
}

using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What rooms are called in which the player is not. Each is asked once.</summary>
public static class RoomNames
{
    static readonly AppStatic<Dictionary<long, string>> names = new(static () => []);

    /// <summary>A room that is closed has no name any more.</summary>
    public static void Find(long room, Action<string> found)
    {
        if (names.Value.TryGetValue(room, out var known))
            found(known);
        else
            RoomApi.RoomBrief(new Web.ReqRoomBrief { RoomId = room }).Then(reply =>
            {
                if (string.IsNullOrEmpty(reply.Name))
                    return;
                names.Value[room] = reply.Name;
                found(reply.Name);
            });
    }
}

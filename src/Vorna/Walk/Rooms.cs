using ChatRoom;
using Vorna.Engine;

namespace Vorna;

static class Rooms
{
    /// <summary>He looks which rooms there are, and at his own.</summary>
    [Way]
    public static async Task Browse(Walker me)
    {
        await me.Go("hall");
        await me.Tap("chat");
        await me.Until("rooms with covers", () => Scene.Current.Root.GetComponentsInChildren<ChatRoomWidget>().Count(static card => card.RoomID != 0) > 3);
        await me.See("rooms");
        await me.Tap("minePage");
        await me.See("own-room");
    }
}

using ChatRoom;
using Vorna.Engine;

namespace Vorna;

static class Rooms
{
    /// <summary>He looks which rooms there are, talks in one, takes it along and comes back.</summary>
    [Way]
    public static async Task Talk(Walker me)
    {
        await me.Go("hall");
        await me.Tap("chat");
        await me.Until("rooms with covers", () => Scene.Current.Root.GetComponentsInChildren<ChatRoomWidget>().Count(static card => card.RoomID != 0) > 3);
        await me.See("rooms");
        await me.Tap("minePage");
        await me.See("own-room");
        await me.Tap("allPage");
        await me.Tap("RoomCard");
        await me.See(UIDataMgr.UIChatRoom);
        await me.Type("say", "Good evening!");
        Keys.Press("Return");
        await me.Until("his line", () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(static message => message.msg is Xclient.SayTextRes));
        await me.See("line");
        await me.Tap("minify");
        await me.See(UIDataMgr.UIRoomMinify);
        await me.Tap("minePage");
        await me.See("visited");
        await me.Tap("back");
        await me.See("room-again");
    }
}

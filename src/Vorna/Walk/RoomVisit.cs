using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>An evening in a chat room: a seat, a line, the room made small and large again, and the way out.</summary>
static class RoomVisit
{
    const long House = 100_001;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    [Way]
    public static async Task Room(Walker me)
    {
        await me.Go("hall");
        UIHelper.EnterChatRoom(House);
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("the people of the room", () => RoomLogic.Inst.LogicData.roomLogined.Value);

        await SitDown(me);
        await me.Type("say", "Good evening, everybody! 👋");
        Keys.Press("Return");
        await me.Until("his own line", () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(line => line.msg is Xclient.SayTextRes));
        await me.See("line");

        await me.Tap("minify");
        await me.See(UIDataMgr.UIRoomMinify);
        await me.Tap("back");
        await me.See("back");
        await me.Tap("more");
        await me.See(UIDataMgr.UIRoomMiniClose);
        await me.Tap("ExitBtn");
        await me.Until("the way out", () => RoomLogic.Inst.LogicData.roomId == 0);
    }

    /// <summary>Takes a free seat; when somebody is faster, the next one.</summary>
    public static async Task SitDown(Walker me)
    {
        while (Seats.GetMyUserModel() == null)
        {
            var free = Seats.GetAvailableMic();
            var seat = Scene.Current.Root.GetComponentsInChildren<SeatPlayer>().FirstOrDefault(seat => free.Contains(seat.Mic));
            if (seat != null)
                Pointer.Tap(seat.Node);
            await me.Pause(1);
        }
        await me.See("seat");
    }
}

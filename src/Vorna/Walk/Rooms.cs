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
        await LookAtRanks(me);
        await me.Tap("RoomCard");
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("who gives most here", static () => RoomLogic.Inst.LogicData.roomContribRank.Value != null);
        await me.Tap("givers");
        await me.See(UIDataMgr.UIRoomRank, "the givers", static () => Scene.Current.Root.GetComponentsInChildren<RoomRankItem>().Any());
        await me.Tap("m_textNode");
        await me.See(UIDataMgr.UIGlobalRoomRank, "the clubs", static () => Scene.Current.Root.GetComponentsInChildren<RoomGlobalRankItem>().Any());
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGlobalRoomRank);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomRank);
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

    static async Task LookAtRanks(Walker me)
    {
        await me.Tap("btnRank");
        await me.See(UIDataMgr.UIRoomDiamondRank, "the best rooms", static () => RoomLogic.Inst.LogicData.diamondRank.Value?.Places.Count > 0);
        await me.Tap("getgiftrank");
        await me.Until("who is given most", static () => Enum.GetValues<RoomEnum.DiamondRankTime>().Any(static time => RoomLogic.Inst.LogicData.GetGiftRanks((int)time) != null));
        await me.See("charm");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomDiamondRank);
    }
}

using System.Numerics;
using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>He looks for a room, swipes through others, drives into one, and calls a friend there.</summary>
static class RoomFeed
{
    const int SomebodyOfTheHouse = 900_000_003;

    static RoomData Room => RoomLogic.Inst.LogicData;

    [Way]
    public static async Task Share(Walker me)
    {
        await me.Go("hall");
        HallNet.Inst.SendAddFriendMsgRequestByIdx(SomebodyOfTheHouse);
        await me.Until("a friend", static () => GameData.Inst.IsFriend(SomebodyOfTheHouse, false));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        await me.Type("input", "sol");
        Keys.Press("Return");
        await me.See(UIDataMgr.UIChatSearch, "rooms with that in their names", static () => Scene.Current.Root.GetComponentInChildren<CRSearchWidget>() != null);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIChatSearch);
        await RoomTogether.UseVehicle(me);

        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        await Look(me, after: 0);
        await me.See(UIDataMgr.UIChatRoomWaterfall);
        for (var swipe = 0; swipe < 2; swipe++)
        {
            var before = Room.roomId;
            await SwipeUp(me);
            await Look(me, before);
        }
        await me.See("third-room");
        await me.Tap("btnEnter");
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("the room", static () => Room is { CurrentRoomContainer: RoomContainerEnum.Default, webRoomInfo.Value: not null });

        await me.Tap("share");
        await me.See(UIDataMgr.UIShareRoom);
        await me.Tap("btn_gameFriend");
        await me.Tap("his friend", static () => Scene.Current.Root.GetComponentInChildren<ShareRoomRow>()?.Node);
        await me.See("friends-to-share-with");
        await me.Tap("btn_share");
        await me.See(UIDataMgr.UIShareRoomEditor);
        await me.Type("inputField_Message", "Sing with us!");
        await me.Tap("btnSend");
        await me.Until("the room without windows", static () => !UIManager.Inst.ExistUI(UIDataMgr.UIShareRoomEditor));
        await me.See("shared");
    }

    static Task Look(Walker me, long after) => me.Until("another room", () => Room is { roomLogined.Value: true, CurrentPhase: RoomPhaseEnum.Pre } && Room.roomId != after);

    static async Task SwipeUp(Walker me)
    {
        const float Way = 900, Steps = 6;
        var list = Scene.Find("loopView")!;
        var start = list.LocalToWorld(list.Rect.Centre);
        Pointer.Down(start);
        for (var step = 1; step <= Steps; step++)
        {
            await me.Pause(0.02f);
            Pointer.Move(start + new Vector2(0, Way * step / Steps));
        }
        Pointer.Up(start + new Vector2(0, Way));
    }
}

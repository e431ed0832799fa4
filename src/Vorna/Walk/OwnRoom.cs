using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>The owner of a room keeps it in order.</summary>
static class OwnRoom
{
    [Way]
    public static async Task Order(Walker me)
    {
        await me.Go("hall");
        var opened = 0L;
        CRPlazaLogic.Inst.RequestCreateMyRoom(room => opened = room?.RoomId ?? 0);
        await me.Until("a room of his own", () => opened != 0);
        UIHelper.EnterChatRoom(opened);
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("the room", () => RoomLogic.Inst.LogicData is { roomLogined.Value: true, webRoomInfo.Value: not null });
        await me.Tap("games");
        await me.See(UIDataMgr.UICRJoyCenter);
        await me.Tap("btnLucky");
        await me.Until("his number", () => !UIManager.Inst.ExistUI(UIDataMgr.UICRJoyCenter));
        await me.Tap("tools");
        await me.See(UIDataMgr.UIRoomMiscEntra);
        await me.Tap("btnMessageMute");
        await me.See(UIDataMgr.UIRoomMessageSetting);
        await me.Tap("btn_Member");
        await me.Until("the room's answer", () => !UIManager.Inst.ExistUI(UIDataMgr.UIRoomMessageSetting));

        var guest = new UserTinyModel { Userid = 7, Name = "Michi", Level = 5 };
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMessageHandler, new MessageReport("Cheap coins, write to me!", new ClientUserTinyModel(guest), 1));
        await me.See(UIDataMgr.UIRoomMessageHandler);
        await me.Tap("btn_delete");

        UIManager.Inst.ShowUIForms(UIDataMgr.UIBarrageSetting);
        await me.See(UIDataMgr.UIBarrageSetting);
        await me.Tap("write");
        await me.See(UIDataMgr.UISendBarrage);
        await me.Type("m_inputTxt", "Nour is the star tonight!");
        await me.See("his words");
        await me.Until("his cards", static () => UIManager.Inst.GetUI(UIDataMgr.UISendBarrage)!.Node.FindBelow("btnSend")!.GetComponent<Button>()!.Interactable);
        await me.Tap("btnSend");
        await me.Until("flying words", () => Scene.Current.Root.GetComponentInChildren<RoomMessageBarrageItem>() != null);
        await me.See("flying");

        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklistSearch);
        await me.See(UIDataMgr.UIBlacklistSearch);
        await me.Type("inputField", "Emma");
        Keys.Press("Return");
        await me.Until("somebody", () => UIManager.Inst.GetUI(UIDataMgr.UIBlacklistSearch)?.Node.GetComponentInChildren<PlayerDataShow>() != null);
        await me.See("somebody-found");
        await me.Tap("btn_add");
        await me.See(UIDataMgr.UIYesAndNoTips2);
        await me.Tap("btn_yes");
        await me.Tap("btn_quit");
        await me.See(UIDataMgr.UIBlacklist);
        await me.Until("who is barred", () => BlacklistLogic.Inst.LogicData.datas.Count == 1);
        await me.Tap("btn_editor");
        await me.See("edited");
    }
}

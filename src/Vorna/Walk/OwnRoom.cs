using System.Globalization;
using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>The owner of a room keeps it in order.</summary>
static class OwnRoom
{
    const string Advert = "Cheap coins here, write to me!";

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    /// <summary>A visitor is offered a seat, advertises, is muted, and sent out for good; then the owner lets him in again. Each sees what the other does.</summary>
    [Way(HasCompany = true)]
    public static async Task Order(Walker me)
    {
        await Open(me);
        // Whoever he brings along has the next number.
        var visitor = PlayerData.Inst.id + 1;
        me.Bring(Visitor, Room.roomId.ToString(CultureInfo.InvariantCulture));
        await me.Until("the visitor", () => Room.GetOnlineUserModelByUid(visitor) != null);

        MicOperateHelper.OwnerNoneCard(Seats.GetAvailableMic()[^1]);
        await me.Tap("btn_inviteSeat");
        await me.See(UIDataMgr.UIInviteSeat, "him in the list", () => InviteRow(visitor) != null);
        await me.Tap("the invitation", () => InviteRow(visitor)?.Node.FindBelow("btn_invite"));
        await me.Until("him on a seat", () => Seats.GetUserModelByUid(visitor) != null);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIInviteSeat);
        await me.See("he sits");

        await me.Until("what he advertises", static () => Lines.Exists(IsAdvert));
        while (!IsAdvertHeld)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomMessageHandler);
            await Hold(me, Lines.FindIndex(IsAdvert));
        }
        await me.See(UIDataMgr.UIRoomMessageHandler);
        await me.Tap("btn_delete");
        await me.Until("the line that is gone", static () => !Lines.Exists(IsAdvert));

        await ShowCard(me, visitor);
        await me.Tap("BanChatBtn");
        await me.See(UIDataMgr.UIMsgBox);
        await me.Tap("btn_ok");
        await me.Until("silence", () => Seats.GetUserModelByUid(visitor) == null && Room.GetOnlineUserModelByUid(visitor)!.GetSlienced());
        await me.See("muted");

        await ShowCard(me, visitor);
        await me.Tap("KickRoomBtn");
        await me.Tap("Toggle");
        await me.See(UIDataMgr.UIYesAndNoTips2);
        await me.Tap("btn_yes");
        await me.Until("him outside", () => Room.GetOnlineUserModelByUid(visitor) == null);
        await me.See("barred");
        await me.Tap("btn_yes");

        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklist);
        await me.See(UIDataMgr.UIBlacklist, "his name", () => BlacklistLogic.Inst.LogicData.datas.Any(row => row.User.UserId == visitor));
        // He stays outside until he has tried to come back.
        await me.Pause(3);
        await me.Tap("btn_editor");
        await me.Tap("m_SelectAll");
        await me.See("let in again");
        await me.Tap("btn_delete");
        await me.Until("an empty list", static () => BlacklistLogic.Inst.LogicData.datas.Count == 0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBlacklist);
        await me.Until("him again", () => Room.GetOnlineUserModelByUid(visitor) != null);
        await me.See("he is back");
    }

    static async Task Visitor(Walker me)
    {
        var room = long.Parse(me.Words[0], CultureInfo.InvariantCulture);
        await me.Go("hall");
        UIHelper.EnterChatRoom(room);
        await RoomTogether.IsIn(me);
        await me.See(UIDataMgr.UIMsgBox);
        await me.Tap("btn_ok");
        await me.Pause(1);
        await RoomVisit.TakeSeat(me);
        RoomMessageLogic.Inst.RequestChatText(Advert, []);
        await me.Until("what the owner does", static () => Room.userModel.Value?.GetSlienced() == true);
        await me.Pause(0.5f);
        me.Keep("he was muted");
        await me.Until("the way out", static () => Room.roomId == 0);
        await me.See("he was sent out");
        await me.Tap("btn_ok");

        while (!Room.roomLogined.Value)
        {
            UIHelper.EnterChatRoom(room);
            await me.Until("the room's answer", static () => Room.roomLogined.Value || UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
            if (Room.roomLogined.Value)
                break;
            await me.See(UIDataMgr.UIMsgBox);
            await me.Tap("btn_ok");
            await me.Pause(2);
        }
        await RoomTogether.IsIn(me);
        await me.See("he may come again");
    }

    /// <summary>He opens it and goes in.</summary>
    public static async Task Open(Walker me)
    {
        await me.Go("hall");
        var opened = 0L;
        CRPlazaLogic.Inst.RequestCreateMyRoom(room => opened = room?.RoomId ?? 0);
        await me.Until("a room of his own", () => opened != 0);
        UIHelper.EnterChatRoom(opened);
        await RoomTogether.IsIn(me);
    }

    static PlayerDataShow? InviteRow(long player) =>
        UIManager.Inst.GetUI(UIDataMgr.UIInviteSeat)?.Node.GetComponentsInChildren<PlayerDataShow>().FirstOrDefault(row => row.PlayerId == player);

    static List<RoomMessage> Lines => RoomMessageLogic.Inst.LogicData.roomMessages;

    static bool IsAdvert(RoomMessage line) => line.msg is NotifySayText { Text: Advert };

    /// <summary>In a room that talks another line may have come under the finger.</summary>
    static bool IsAdvertHeld => UIManager.Inst.GetUI(UIDataMgr.UIRoomMessageHandler)?.Node.FindBelow("held") is { ActiveInHierarchy: true } held
        && held.Find("line")!.GetComponent<RoomMessageItem>()!.Message is { } line && IsAdvert(line);

    static async Task Hold(Walker me, int line)
    {
        var list = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.FindBelow("lines")!.GetComponent<List>()!;
        list.MoveTo(line);
        await me.Pause(0.2f);
        // While a vehicle drives over it somebody may leave the room; then the rows are given out anew.
        await me.Until("a free line", () => list.ShownItem(line) is not { } row || Pointer.Reaches(row.Node));
        if (list.ShownItem(line) is { } held)
            await Hold(me, held.Node);
    }

    static async Task Hold(Walker me, Node held)
    {
        await me.Until($"{held.Name} to hold", () => Pointer.Reaches(held) && !Surprise.IsAt(held));
        var place = held.LocalToWorld(held.Rect.Centre);
        Pointer.Down(place);
        await me.Pause(0.6f);
        Pointer.Up(place);
    }

    static async Task ShowCard(Walker me, long player)
    {
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(player)!, PermissionHelper.KickPermission.None);
        await me.See(UIDataMgr.UIRoomPlayerCard);
    }

    /// <summary>What he decides by himself: who may write, what flies over the room, and who stays out.</summary>
    [Way]
    public static async Task Rules(Walker me)
    {
        await Open(me);
        await me.Tap("games");
        await me.See(UIDataMgr.UICRJoyCenter);
        await me.Tap("btnLucky");
        await me.Until("his number", () => !UIManager.Inst.ExistUI(UIDataMgr.UICRJoyCenter));
        await Hold(me, Scene.Current.Root.FindBelow("messageTab")!.Find("world")!);
        await me.See("channels");
        await me.Tap("away");
        await me.Tap("tools");
        await me.See(UIDataMgr.UIRoomMiscEntra);
        await me.Tap("btnMessageMute");
        await me.See(UIDataMgr.UIRoomMessageSetting);
        await me.Tap("btn_Member");
        await me.Until("the room's answer", () => !UIManager.Inst.ExistUI(UIDataMgr.UIRoomMessageSetting));

        var guest = new UserTinyModel { Userid = 7, Name = "Michi", Level = 5 };
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMessageHandler, new MessageReport("Cheap coins, write to me!", new ClientUserTinyModel(guest), msgId: -1));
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

using System.Globalization;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;

namespace Vorna;

/// <summary>One gives ten balloons in a room, and goes on giving. The other, who gets them, sees them rise.</summary>
static class GiftsInRoom
{
    const long House = 100_001;
    const int Balloon = 80_003, Together = 10;

    /// <summary>How far the film of the balloon has come when it looks best.</summary>
    const float Risen = 2.2f;

    const float Turn = 0.2f;

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    /// <summary>In real time: on a fast server a row of gifts would be over before a slow client had gone on with it.</summary>
    [Way(HasCompany = true, InRealTime = true)]
    public static async Task Give(Walker me)
    {
        await me.Go("hall");
        await EnterRoom(me);
        me.Bring(Receiver);
        await me.Tap("gifts");
        await me.See(UIDataMgr.UICRGifts);
        await me.Tap("btn_send");
        await OwnAccount.LinkPhone(me);
        await me.Until("his account", static () => !PlayerData.Inst.IsTourist);
        me.Server!.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 20_000)));

        var receiver = PlayerData.Inst.id + 1;
        await me.Until("the other one's seat", () => RoomMicLogic.Inst.LogicData.GetUserModelByUid(receiver) != null);
        await me.See(UIDataMgr.UICRGifts);
        await Choose(me, receiver);
        await me.See("chosen");
        var diamonds = PlayerData.Inst.diamond;
        var price = Gifts.GetPropById(Balloon)!.Price;
        await me.Tap("btn_send");
        await me.Until("the price to be paid", () => PlayerData.Inst.diamond == diamonds - Together * price);
        await me.Tap("btn_combo");
        await me.Pause(Turn);
        await me.Tap("btn_combo");
        await me.See("given three times");
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
        await me.Pause(Risen);
        me.Keep("it rises");
        await me.Until("thanks", () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(line => line.msg is NotifySayText said && said.User.Userid == receiver));
        await me.See("thanks");

        MicOperateHelper.PlayerCard(RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(receiver)!, PermissionHelper.KickPermission.None);
        await me.Tap("btnTopFans");
        await me.See(UIDataMgr.UICRGiftContributeRank, "who gives him most", () => Scene.FindComponent<RoomRankItem>() != null);
        await me.Tap("btnRule");
        await me.See(UIDataMgr.UITopFansRule);
    }

    static async Task Choose(Walker me, int receiver)
    {
        await me.Tap("tab_all");
        await TapInList(me, "page_all", static () => Scene.Current.Root.GetComponentsInChildren<CRGfitItem>().FirstOrDefault(static cell => cell.m_prop?.Id == Balloon));
        await me.Tap("receiveUserNode");
        await TapInList(me, "receiveUserListNode", () => Scene.Current.Root.GetComponentsInChildren<CRGuysItem>().FirstOrDefault(row => row.GetComponentInChildren<HeadInfo>()?.PlayerId == receiver));
        await me.Until("his choice", () => Gifts.m_sendToUser?.GetUserId() == receiver);
        await me.Tap("btn_select_num");
        await me.Tap(Together.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Turns a list on until he sees what he looks for.</summary>
    static async Task TapInList(Walker me, string place, Func<Component?> find)
    {
        var list = UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.FindBelow(place)!.GetComponentInChildren<List>()!;
        await me.Until(place, () => list.Shown.Count > 0);
        for (var row = 0; find() is not { } found || !Pointer.Reaches(found.Node); row = (row + 1) % list.Count)
        {
            list.MoveTo(row);
            await me.Pause(Turn);
        }
        Pointer.Tap(find()!.Node);
    }

    static async Task Receiver(Walker me)
    {
        await me.Go("hall");
        await EnterRoom(me);
        await RoomVisit.SitDown(me);
        await me.Until("a gift", static () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(static line => line.msg is ClientNoticeGift gift && gift.GetGiftView().GetId() == Balloon && gift.GetSendToUser()?.GetUserId() == PlayerData.Inst.id));
        await me.Pause(Risen);
        me.Keep("it rises for him");
        RoomMessageLogic.Inst.RequestChatText("Thank you!", []);
        await me.See("his thanks");
    }

    static async Task EnterRoom(Walker me)
    {
        UIHelper.EnterChatRoom(House);
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("the people of the room", static () => RoomLogic.Inst.LogicData.roomLogined.Value);
    }
}

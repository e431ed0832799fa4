using System.Globalization;
using ChatRoom;

namespace Vorna;

static class NoblePeople
{
    const int FableBox = 80_071;

    const string Greeting = "A box for you!";

    static RoomData Room => RoomLogic.Inst.LogicData;

    /// <summary>
    /// Somebody looks at the VIP levels, subscribes to the highest, takes his gifts, sees how far his riches have lifted him, and colours his name.
    /// In his room somebody else sees what has become of him, and gets a box.
    /// </summary>
    [Way(HasCompany = true)]
    public static async Task Subscribe(Walker me)
    {
        await me.Go("hall");
        await me.Tap("btn_add");
        await me.See(UIDataMgr.UIStoreNew);
        await me.Tap("Privilege");
        await me.See("vip");
        await me.Tap("right");
        await me.See(UIDataMgr.UIPrivilege);
        await me.Pause(1);
        await me.See("rights");
        await me.Tap("Close");
        await me.Tap("btnRight");
        await me.Pause(1);
        await me.Tap("btnSubscribe");
        await OwnAccount.LinkPhone(me);
        await me.See(UIDataMgr.UICashier);
        await me.Tap("buy");
        while (await me.Tap("btn_close", static () => SkinScribeVIPModel.Inst.vipInfo.Level == VIPLevel.VIP3 && !UIManager.Inst.ExistUI(UIDataMgr.UIGetObject)))
            await me.Pause(1);
        await me.See(UIDataMgr.UIRoyalLevelNotice);
        await me.Pause(3);
        await me.See("royal-level");
        await me.Tap("btn_to");
        await me.Pause(1);
        await me.See("royal");
        await me.Tap("btnHistory");
        await me.See(UIDataMgr.UIRoyalHistory);
        await me.Pause(1);
        await me.See("history");
        await me.Tap("Close");
        await me.Tap("btnExchangeShop");
        await me.See(UIDataMgr.UIExchangeStore);
        await me.Pause(1);
        await me.See("exchange");
        await me.Tap("btn_preview");
        await me.Pause(2);
        await me.See("look");
        await me.Tap("Close");
        await me.Pause(1);
        await me.Tap("Close");
        await me.Until("the shop", static () => !UIManager.Inst.ExistUI(UIDataMgr.UIExchangeStore));
        await me.See("shop-again");
        await me.Tap("tabVip");
        await me.Tap("btnCanSend");
        await me.See(UIDataMgr.UIGetObject);
        await me.Tap("btn_close");
        await me.Tap("Close");

        await me.Until("the hall", static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        await me.Tap("Head");
        await me.See(UIDataMgr.UIPlayerInfoPage);
        await me.Tap("btnSet");
        await me.Tap("btnNameEffect");
        await me.See(UIDataMgr.UINameEffectEdit);
        await me.Tap("btnUse");
        await me.Until("his colours", static () => SkinLogic.Inst.IsSkinWeared(GameHall.SkinType.ColorfulNickname, (int)NameEffectEnum.Vip3));
        await me.See("coloured");
        UIManager.Inst.CloseUIForms(UIDataMgr.UINameEffectEdit);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPlayerInfoPage);
        await Meet(me);
    }

    static async Task Meet(Walker me)
    {
        Web.RoomView? own = null;
        CRPlazaLogic.Inst.RequestCreateMyRoom(room => own = room);
        await me.Until("a room of his own", () => own != null);
        UIHelper.EnterChatRoom(own!.RoomId);
        await RoomTogether.IsIn(me);
        me.Bring(Friend, own.RoomId.ToString(CultureInfo.InvariantCulture));
        var friend = PlayerData.Inst.id + 1;
        await me.Until("his friend", () => Room.GetOnlineUserModelByUid(friend) != null && RoomGiftLogic.Inst.LogicData.roomGifts.Value is { HasData: true });
        RoomMessageLogic.Inst.RequestChatText(Greeting, []);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, Room.GetOnlineUserModelByUid(friend), FableBox));
        await me.See(UIDataMgr.UICRGifts);
        await me.Tap("btn_send");
        await me.See(UIDataMgr.UIBlindboxUnboxing);
    }

    static async Task Friend(Walker me)
    {
        await me.Go("hall");
        UIHelper.EnterChatRoom(long.Parse(me.Words[0], CultureInfo.InvariantCulture));
        await RoomTogether.IsIn(me);
        await me.Until("his greeting", static () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(static line => line.msg is Xclient.NotifySayText { Text: Greeting }));
        me.Keep("a coloured name");
        await me.See(UIDataMgr.UIBlindboxUnboxing);
        await me.Pause(2);
        me.Keep("what was in the box");
        await me.Tap("btnNext");
        await me.See("after the box");
    }
}

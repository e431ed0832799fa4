using System.Globalization;
using ChatRoom;
using GameHall;
using PelmarStore;

namespace Vorna;

// Where a page can lead.
public sealed partial class PageBridge
{
    void AddDoors()
    {
        Actions["openUI"] = static message =>
        {
            if (UIDataMgr.Find(message["uiName"]) is { } window && window.Is(UIKind.ForPages))
                UIManager.Inst.ShowUIForms(window);
        };
        Actions["toShop"] = message => Leave(() => ToShop(NumberIn(message, "shopId")));
        Actions["toShopNew"] = message => Leave(() => OpenStore(new StoreParam { Tab1 = (StoreTabLevel1)NumberIn(message, "tab1"), Tab2 = NumberIn(message, "tab2") }));
        Actions["toVIP"] = static message => OpenStore(new StoreParam(Enum.TryParse<VipType>(message["vipType"], true, out var type) ? type : VipType.None));
        Actions["toGameTheme"] = static _ => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme.With(null));
        Actions["toTaskJump"] = message => WithNumber(message, "taskId", task => Leave(() => JumpTool.Jump((ActionCondition)task)));
        Actions["toChatRoom"] = _ => Leave(static () => JumpTool.Jump(ActionCondition.AChatroomSendGift));
        Actions["toRoom"] = message => Leave(() => WithNumber(message, "roomId", static room => UIHelper.EnterChatRoom(room)));
        Actions["toUserPage"] = message => WithNumber(message, "userId", player => Leave(() => ShowPlayer(player)));
        Actions["openNativeBrowser"] = static message => OSUtils.OpenURL(message["url"].Contains("://") ? message["url"] : "https://" + message["url"]);
        Actions["toAppMarket"] = static _ => OSUtils.GotoStore();
    }

    void Leave(Action next)
    {
        close();
        next();
    }

    static int NumberIn(PageMessage message, string name) => int.TryParse(message[name], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;

    static void OpenStore(StoreParam? place) => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, place);

    static void ToShop(int number)
    {
        const int skins = 3, store = 4;
        StoreParam? place = number switch
        {
            1 => new(MoneyType.GOLD),
            2 => new(MoneyType.DIAMOND),
            5 => new(PrivilegeTab.VIP),
            6 => new(VipType.Vip2),
            7 => new(VipType.Vip3),
            8 => new(DiscountTab.Event),
            9 => new(DiscountTab.Basic),
            _ => null,
        };
        if (number == skins)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme.With(null));
        else if (place != null || number == store)
            OpenStore(place);
    }

    static void ShowPlayer(int player)
    {
        var profile = new BasicPlayerInfoData { PlayerId = player, isShowMute = true, PlayerInfoStyle = PlayerInfoStyle.Hall };
        if (player == PlayerData.Inst.id)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, profile);
        else
            global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(profile, false);
    }
}

using Vorna.Engine;

namespace Vorna;

static class Shop
{
    const float CoinsFly = 0.6f;

    /// <summary>A guest wants coins. He links his phone on the way, pays with play money, and looks round the shop.</summary>
    [Way]
    public static async Task Buy(Walker me)
    {
        await me.Go("hall");
        var coins = PlayerData.Inst.gold;
        await me.Tap("btn_add");
        await me.See(UIDataMgr.UIStoreNew);
        await me.Tap("firstPurchase");
        await me.See(UIDataMgr.UIFaceBookLogin);
        await me.Tap("Mb");
        await me.Pause(1);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIPrivacyAsk))
            await me.Tap("btn_ok");
        await me.See(UIDataMgr.UILogin);
        await OwnAccount.TypeNumber(me);
        await OwnAccount.TypeCode(me);
        await me.Until("the new password", () => Scene.Find("Set") != null);
        await me.Type("Number", OwnAccount.Password);
        await me.Tap("Login");

        await me.See(UIDataMgr.UICashier);
        await me.Tap("buy");
        await me.See(UIDataMgr.UIGetObject);
        await me.Tap("btn_close");
        await me.Until("his coins", () => PlayerData.Inst.gold > coins + GameDefine.firstCoinReward);
        await me.See("bought");
        await me.Tap("btn_close");
        await me.Pause(CoinsFly);
        me.Keep("coins-fly");

        await me.Tap("Gift");
        await me.See("packs");
        await me.Tap("tabCard");
        await me.See("cards");
        await me.Tap("Close");
        await me.Until("the hall", static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }
}

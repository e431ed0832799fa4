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
        await OwnAccount.LinkPhone(me);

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

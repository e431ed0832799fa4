namespace Vorna;

static class NoblePeople
{
    /// <summary>Somebody reads what VIP 2 gives, subscribes, takes his gifts, and looks how far his riches have lifted him.</summary>
    [Way]
    public static async Task Subscribe(Walker me)
    {
        await me.Go("hall");
        await me.Tap("btn_add");
        await me.See(UIDataMgr.UIStoreNew);
        await me.Tap("Privilege");
        await me.See("vip");
        await me.Tap("btnSubscribe");
        await OwnAccount.LinkPhone(me);
        await me.See(UIDataMgr.UICashier);
        await me.Tap("buy");
        await me.See(UIDataMgr.UIGetObject);
        while (UIManager.Inst.ExistUI(UIDataMgr.UIGetObject))
        {
            await me.Tap("btn_close");
            await me.Pause(1);
        }
        await me.Until("VIP 2", static () => SkinScribeVIPModel.Inst.vipInfo.Level == VIPLevel.VIP2);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIRoyalLevelNotice))
            await Celebrate(me);
        await me.See("subscribed");
        await me.Tap("btnCanSend");
        await me.See(UIDataMgr.UIGetObject);
        await me.Tap("btn_close");
        await me.Pause(1);
        await me.Tap("right");
        await me.See(UIDataMgr.UIPrivilege);
        await me.Pause(1);
        await me.See("rights");
        await me.Tap("Close");
        await me.Tap("tabRoyal");
        await me.Pause(1);
        await me.See("royal");
        await me.Tap("btnHistory");
        await me.See(UIDataMgr.UIRoyalHistory);
        await me.Pause(1);
        await me.See("history");
        await me.Tap("Close");
        await me.Tap("btnExchangeShop");
        await me.See(UIDataMgr.UIExchangeStore);
        await me.Pause(2);
        await me.See("exchange");
        await me.Tap("btn_preview");
        await me.Pause(2);
        await me.See("look");
    }

    static async Task Celebrate(Walker me)
    {
        await me.Pause(3);
        await me.See(UIDataMgr.UIRoyalLevelNotice);
        await me.Tap("Close");
    }
}

namespace Vorna;

static class NoblePeople
{
    /// <summary>Somebody looks at the VIP levels, subscribes to the highest, takes his gifts, sees how far his riches have lifted him, and colours his name.</summary>
    [Way]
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
        while (SkinScribeVIPModel.Inst.vipInfo.Level != VIPLevel.VIP3 || UIManager.Inst.ExistUI(UIDataMgr.UIGetObject))
        {
            await me.Tap("btn_close");
            await me.Pause(1);
        }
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
    }
}

using GameHall;
using Vorna.Engine;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class Skins
{
    /// <summary>Somebody buys a die for his coins, puts it on, and looks at the other shelves.</summary>
    [Way]
    public static async Task Buy(Walker me)
    {
        await me.Go("hall");
        await me.Tap("btn_pack");
        await me.See(UIDataMgr.UIThemeStore);
        await me.Tap("m_pelmar");
        await me.See(UIDataMgr.UIGameTheme);
        await me.Until("the skins", () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        await me.See("dice");
        var wished = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!.Find(static skin => !skin.isUnlock && skin.SkinConfig is { isCanBuy: true, CostType: MoneyType.GOLD })!;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, wished);
        await me.See(UIDataMgr.UIChooseTheme);
        await me.Tap("roll");
        await me.See("rolling");
        await me.Tap("act");
        await me.Until("it to be his", () => ThemeManager.Inst.GetSkinData(wished.skinId) is { isUnlock: true });
        await me.See("bought");
        await me.Tap("act");
        await me.Until("it to be worn", () => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, wished.skinId));
        await me.See("worn");
        foreach (var type in (SkinType[])[SkinType.Token, SkinType.Bubble, SkinType.Theme, SkinType.EntryAnimation])
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, ThemeManager.Inst.GetSkinItemList(type)![^1]);
            await me.See(type.ToString());
        }
    }

    /// <summary>Packs with parts of skins: the free one is taken, and of another one other skins are chosen.</summary>
    [Way]
    public static async Task Market(Walker me)
    {
        await me.Go("hall");
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        await me.Tap("market");
        await me.See(UIDataMgr.UILimitedTimeGiftBag);
        await me.Tap("buy");
        await me.See(UIDataMgr.UIGetObject);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGetObject);
        await me.Tap("swap");
        await me.See(UIDataMgr.UISelectMore);
    }

    /// <summary>The kiln with parts before it. They are only shown: nobody has any after his first games.</summary>
    [Way]
    public static async Task Melt(Walker me)
    {
        await me.Go("hall");
        await me.Tap("btn_pack");
        await me.Tap("m_fusion");
        await me.See("kiln");
        await me.Until("the skins", () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        foreach (var (place, skin) in ThemeManager.Inst.AllSkins.Where(static skin => skin.SkinConfig?.count > 1).Take(20).Index())
        {
            skin.isUnlock |= place % 3 > 0;
            skin.currentFragmentCount = place % 7 + 1;
        }
        EventManager.Inst.onThemeSorted.Invoke();
        await me.See("parts");
        await me.Tap("btn_quick_select");
        await me.Pause(1);
        await me.See("fires");
        Scene.Find("rows")!.Children[1].GetComponent<Button>()!.onClick.Invoke();
        await me.See("pool");
        Scene.Find("node_fusion_pool")!.SetActive(false);
        EventManager.Inst.FusionSuccess.Invoke([new() { skinId = 10006, skinFragmentCount = 10, skinQuality = 3, skinFragmentImageUrl = ThemeManager.Inst.GetSkinConfig(10006)?.fragmentImageUrl }]);
        await me.Pause(0.4f);
        await me.See("fire");
        await me.See(UIDataMgr.UIGetObject);
        ThemeManager.Inst.GetSkinData(10003)!.currentFragmentCount = 30;
        ThemeManager.Inst.GetSkinData(10005)!.currentFragmentCount = 30;
        UICanUnlockTheme.Remind();
        await me.See(UIDataMgr.UICanUnlockTheme);
    }
}

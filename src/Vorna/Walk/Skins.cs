using GameHall;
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
}

using Vorna.Engine;

namespace Vorna;

static class Chests
{
    /// <summary>
    /// The first game brings a chest, whoever wins it. It is opened, and what was in it collected; a die is bought, and thrown at the next table.
    /// </summary>
    [Way]
    public static async Task First(Walker me)
    {
        await me.Go("home");
        await me.Tap("Chest");
        await me.See(UIDataMgr.UISkinBoxNew);
        await me.Tap("place1");
        await me.Until("the chest to be ready", () => Scene.Find("ready") != null);
        await me.See("ready");
        await me.Tap("open");
        await me.Until("what was in it", () => Scene.Find("collect") != null);
        await me.See("opened");
        await me.Tap("collect");
        await me.See("again");
        await me.Tap("coinChest");
        await me.See(UIDataMgr.UIChest);
        await me.Tap("open");
        await me.Until("the coins", () => Scene.Find("raise") != null);
        await me.See("coins");
        await me.Tap("raise");
        await me.See(UIDataMgr.UIRaise);
        await me.Tap("raise");
        await me.Pause(2);
        await me.Tap("back");
        await me.Tap("coinChest");
        await me.See("waiting");
        await me.Tap("Close");
        await me.Tap("Close");
        await Skins.Buy(me);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIChooseTheme);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGameTheme);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIThemeStore);
        await me.Go("table");
        await me.Pause(3);
        await me.See("next table");
    }
}

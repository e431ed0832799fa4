using GameHall;
using Vorna.Engine;
using VornaSwagger;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class FirstSkin
{
    /// <summary>A hand leads from the end of the first game to the first chest, and on to the skin that is in it.</summary>
    [Way]
    public static async Task Follow(Walker me)
    {
        await me.Go("result");
        await me.See(UIDataMgr.UIGuide);
        await me.Tap("btn_chest");
        await me.See(UIDataMgr.UISkinBoxNew);
        await me.Until("the chest", static () => SkinBoxLogic.Inst.LogicData.Chests.Count > 0);
        await me.Tap("place1");
        await me.Until("the chest to open", static () => SkinBoxLogic.Inst.GetTopChest() != null);
        await me.See("opens");
        await me.Until("the chest to be ready", static () => Scene.Find("ready") != null);
        await me.See("ready");
        await me.Tap("open");
        await me.Until("what was in it", static () => Scene.Find("collect") != null);
        await me.See("opened");
        await me.Tap("collect");
        await me.See(UIDataMgr.UICanUnlockTheme);
        await me.Tap("GoBtn");
        await me.See(UIDataMgr.UIChooseTheme);
        await me.Tap("act");
        await me.Until("it to be his", static () => ThemeManager.Inst.GetSkinData(NewAccountSkinChestModel.Skin) is { isUnlock: true });
        await me.See("unlocked");
        await me.Tap("act");
        await me.See(UIDataMgr.UISkinGuideMatch);
        await me.Until("it to be worn", static () => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, NewAccountSkinChestModel.Skin));
        await me.Tap("btnGoGame");
        await me.Go("table");
    }
}

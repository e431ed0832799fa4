using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class Skins
{
    /// <summary>Somebody looks at the shelves, and tries what lies there.</summary>
    [Way]
    public static async Task Choose(Walker me)
    {
        await me.Go("hall");
        await me.Tap("btn_pack");
        await me.See(UIDataMgr.UIThemeStore);
        await me.Tap("btnProfileCards");
        await me.See("profile");
        await me.Tap("Close");
        await me.Tap("btnGameEffects");
        await me.See("effects");
        await me.Tap("Close");
        await me.Tap("btnStickers");
        await me.See(UIDataMgr.UIRoyalPrivilege);
        await me.Tap("Close");
        await me.Tap("m_pelmar");
        await me.See(UIDataMgr.UIGameTheme);
        await me.Until("the skins", () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        foreach (var type in (SkinType[])[SkinType.Token, SkinType.Bubble, SkinType.Theme, SkinType.EntryAnimation, SkinType.ChessFightAnimation, SkinType.ChessEndAnimation, SkinType.Cover, SkinType.Decoration, SkinType.PlayerInfoTheme])
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (ThemeManager.Inst.GetSkinItemList(type)![^1], false, false));
            if (type is SkinType.EntryAnimation or SkinType.ChessFightAnimation or SkinType.ChessEndAnimation)
            {
                await me.Tap("roll");
                await me.Pause(0.4f);
            }
            await me.See(type.ToString());
        }
    }

    /// <summary>He buys a die for his coins, rolls it and puts it on.</summary>
    public static async Task Buy(Walker me)
    {
        await me.Tap("btn_pack");
        await me.Tap("m_pelmar");
        await me.Until("the skins", () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        await me.See("dice");
        var wished = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)!.Find(static skin => !skin.isUnlock && skin.SkinConfig is { isCanBuy: true, CostType: MoneyType.GOLD })!;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (wished, false, false));
        await me.See(UIDataMgr.UIChooseTheme);
        await me.Tap("roll");
        await me.See("rolling");
        await me.Tap("act");
        await me.See(UIDataMgr.UIMsgBox);
        await me.Tap("btn_ok");
        await me.Until("it to be his", () => ThemeManager.Inst.GetSkinData(wished.skinId) is { isUnlock: true });
        await me.See("bought");
        await me.Tap("act");
        await me.Until("it to be worn", () => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, wished.skinId));
        await me.See("worn");
    }

    /// <summary>Packs with parts of skins: the free one is taken, and of another one other skins are chosen.</summary>
    [Way]
    public static async Task Market(Walker me)
    {
        await me.Go("hall");
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        await me.Tap("market");
        await me.See(UIDataMgr.UILimitedTimeGiftBag);
        await me.Tap("the free pack", FreePack);
        await me.See(UIDataMgr.UIGetObject);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGetObject);
        await me.Tap("swap");
        await me.See(UIDataMgr.UISelectMore);

        static Node? FreePack() => Scene.Current.Root.All().FirstOrDefault(static node => node is { Name: "about", ActiveInHierarchy: true })?.Parent!.FindBelow("buy");
    }

    /// <summary>The kiln, with the parts of somebody who has opened many chests.</summary>
    [Way]
    public static async Task Melt(Walker me)
    {
        const int Melon = 10005, Berry = 10006;
        await me.Go("hall");
        SkinLogic.Inst.SendSkinRequest();
        await me.Until("the skins", () => ThemeManager.Inst.GetSkinItemList(SkinType.Dice) is { Count: > 0 });
        var doubles = ThemeManager.Inst.AllSkins.Where(static skin => skin is { isUnlock: true, SkinConfig.count: > 1 }).Select(static skin => (Id: skin.skinId, Count: 4));
        me.Server!.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "many chests", Reason.Chest,
            [.. doubles.Append((Melon, 34)).Append((Berry, 5)).Select(static parts => new Amount(GoodsKind.SkinParts, parts.Item1, parts.Item2))]));
        await me.Tap("btn_pack");
        await me.Tap("m_fusion");
        await me.Until("the parts", () => ThemeManager.Inst.GetSkinData(Berry) is { currentFragmentCount: > 0 });
        await me.See("kiln");
        await me.Tap("btn_quick_select");
        await me.Pause(1);
        await me.See("fires");
        Scene.Find("rows")!.Children[1].GetComponent<Button>()!.onClick.Invoke();
        await me.See("pool");
        Scene.Find("node_fusion_pool")!.SetActive(false);
        await me.Tap("btnSyn");
        await me.See(UIDataMgr.UITripleMsgBox);
        await me.Tap("btn_ok");
        await me.See("fire");
        await me.See(UIDataMgr.UIGetObject);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGetObject);
        UICanUnlockTheme.Remind();
        await me.See(UIDataMgr.UICanUnlockTheme);
        await me.Tap("GoBtn");
        await me.See(UIDataMgr.UIChooseTheme);
    }
}

using Vorna.Engine;
using Vorna.LocalServer;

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

    /// <summary>
    /// A VIP with the gold pass has three chests: one opens in front, the next waits in line, a friend helps, and a film makes the wait shorter. The parts that he finds he doubles.
    /// </summary>
    [Way]
    public static async Task Line(Walker me)
    {
        await me.Go("hall");
        var server = me.Server!;
        server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "VIP for a walk", Reason.Bought, new Amount(GoodsKind.Vip, 2, For: TimeSpan.FromDays(30)), Amount.Diamonds(200)));
        await me.Until("the season", static () => GoldPassMode.Instance.isBuyPass.fSeasonId.Value > 0);
        server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO passes (player, season, is_bought) VALUES ({PlayerData.Inst.id}, {GoldPassMode.Instance.isBuyPass.fSeasonId.Value}, 1)"));
        foreach (var type in (int[])[1, 2, 3])
            Boxes.AddSkinChestForTest(type);
        await me.Until("his chests", static () => Boxes.LogicData.Chests.Count == 3);
        server.Play((Database database) => database.Execute($"UPDATE won_chests SET seconds = CASE place WHEN 3 THEN 7200 ELSE 1200 END"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        await me.See("three");
        await me.Tap("place2");
        await me.Until("one in front", static () => Boxes.GetTopChest() != null);
        await me.Tap("place3");
        await me.See(UIDataMgr.UIConfirmQueuing);
        await me.Tap("m_queueButton");
        await me.Until("one in line", static () => Boxes.LogicData.Chests.Exists(static chest => chest.isQueue));
        Help(minutes: 1);
        await See("his friend's help", static () => Boxes.GetTopChest()!.isHelpSpeed);
        await me.Tap("place3");
        await me.Tap("m_queueButton");
        await me.See("in line already");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIConfirmQueuing);

        Help(minutes: 10);
        await See("the first to be ready", static () => Boxes.GetTopChest()!.GetLeftTime() < 0);
        await me.Tap("place3");
        await me.See("sooner");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIConfirmQueuing);
        await me.Tap("open");
        await me.Pause(1.9f);
        me.Keep("it turns round");
        // A frame can't be doubled, parts of a skin can.
        if (Scene.Current.Root.GetComponentsInChildren<GetItemsChest>().Any(static reward => reward.CanDouble))
        {
            await me.Tap("m_btnDouble");
            await me.See(UIDataMgr.UIAdMsgBox);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIAdMsgBox);
        }
        await me.See("opened");
        await me.Tap("collect");
        await me.See("the next");

        void Help(int minutes) => server.Play((Happenings happenings) => happenings.Tell(new HelpedByFriend(PlayerData.Inst.id, TimeSpan.FromMinutes(minutes))));

        // Asked once, he could get the answer to a question that was on its way before the help.
        Task See(string what, Func<bool> holds) => me.Until(what, () =>
        {
            if (holds())
                return true;
            Boxes.RequestSkinChests();
            return false;
        });
    }

    static SkinBoxLogic Boxes => SkinBoxLogic.Inst;
}

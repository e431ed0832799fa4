using Vorna.Engine;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class Bingo
{
    /// <summary>
    /// Somebody takes the gift of the day, chooses two cards, shakes the tree while the others come, calls bingo too soon, marks what is called, and
    /// plays until the round has its result.
    /// </summary>
    [Way]
    public static async Task Round(Walker me)
    {
        await me.Go("hall");
        EventManager.Invoke(EventEnum.HallScrollToBingo);
        await me.See("mini games");
        await me.Tap("the hall of bingo", static () => Scene.FindComponent<MainUIBingoItem>()?.Node.FindBelow("m_bingo"));
        await me.See(UIDataMgr.UIBingoMatching);
        await me.Tap("_myPropBtn");
        await me.See(UIDataMgr.UIGameProps);
        // His own helpers lie on top when he is here sooner than the news of a gift.
        Scene.FindComponent<UIToggleController>()!.ChangeTog(0);
        await me.Tap("a pack", static () => Scene.FindComponent<PropsGiftItem>()?.Node.FindBelow("buy"));
        await me.See(UIDataMgr.UIGet);
        await me.Tap("CloseButton");
        await me.Until("his helpers", static () => !UIManager.Inst.ExistUI(UIDataMgr.UIGet));
        Scene.FindComponent<UIToggleController>()!.ChangeTog(1);
        await me.See("own helpers");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGameProps);
        await me.Pause(0.5f);

        await me.Tap("how many cards", () => UIManager.Inst.GetUI(UIDataMgr.UIBingoMatching)!.Node.FindBelow("cards")!.Children[me.Words is [var cards, ..] ? int.Parse(cards) - 1 : 1]);
        await me.See("cards");
        await me.Tap("m_coins");
        await me.See("prizes");
        await me.Tap("m_chest");
        await me.See("chest");
        await me.Tap("m_chest");
        await me.Tap("_startBtn");
        // On a fast server the round begins a second later, and on a slow machine before he has looked round.
        await me.Until("the others", static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo) || Scene.Find("_players")?.GetComponent<Text>()?.Content.Length > 0);
        await me.Pause(0.4f);
        me.Keep(UIDataMgr.UIBingoMatchWait.name);
        await me.See(UIDataMgr.UIBingo);
        await Play(me);
    }

    /// <summary>The server is faster than life, so the clock is looked at often.</summary>
    internal static async Task Play(Walker me)
    {
        BingoPlayer.Call(BingoPlayer.Cards.First());
        await me.Pause(0.4f);
        me.Keep("too soon");
        for (var turn = 0; !BingoPlayer.IsOver; turn++)
        {
            HallNet.Inst.SendTimeSync();
            await me.Pause(0.2f);
            BingoPlayer.TapWhatIsThere();
            if (turn % 25 == 20)
                me.Keep($"round {turn / 25}");
        }
        await me.See(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin) ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss);
    }

    /// <summary>A newcomer learns bingo, gets his first helpers for it, and is asked to the real game.</summary>
    [Way(IsNew = true)]
    public static async Task Practice(Walker me)
    {
        await me.Tap("btn_ok");
        await me.See(UIDataMgr.UIHallGameGuideTip);
        await me.Tap("MiniGame");
        await me.See("mini games");
        await me.Tap("the hall of bingo", static () => Scene.FindComponent<MainUIBingoItem>()?.Node.FindBelow("m_bingo"));
        await me.See(UIDataMgr.UIGuideTip1);
        await me.Tap("no");
        for (var step = 1; step <= 4; step++)
            await FirstEvening.TapNext(me, step, BingoPlayer.TapWhatIsThere);
        await me.Until("the end", static () => Scene.Find("NewEnd") is { ActiveInHierarchy: true });
        await me.See("end");
        await me.Tap("confirm");
        await me.See(UIDataMgr.UIGet);
    }
}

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
        await me.Go("home");
        EventManager.Invoke(EventEnum.HallScrollToBingo);
        await me.See("mini games");
        Pointer.Tap(Scene.FindComponent<MainUIBingoItem>()!.Node.FindBelow("m_bingo")!);
        await me.See(UIDataMgr.UIBingoMatching);
        await me.Tap("_myPropBtn");
        await me.See(UIDataMgr.UIGameProps, "the packs", static () => Scene.FindComponent<PropsGiftItem>() != null);
        Pointer.Tap(Scene.FindComponent<PropsGiftItem>()!.Node.FindBelow("buy")!);
        await me.See(UIDataMgr.UIGet);
        await me.Tap("CloseButton");
        await me.Until("his helpers", static () => !UIManager.Inst.ExistUI(UIDataMgr.UIGet));
        Scene.FindComponent<UIToggleController>()!.ChangeTog(1);
        await me.See("own helpers");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGameProps);

        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIBingoMatching)!.Node.FindBelow("cards")!.Children[me.Words is [var cards, ..] ? int.Parse(cards) - 1 : 1]);
        await me.See("cards");
        await me.Tap("_startBtn");
        await me.See(UIDataMgr.UIBingoMatchWait, "the others", static () => Scene.Find("_players")!.GetComponent<Text>()!.Content.Length > 0);
        await me.See(UIDataMgr.UIBingo);
        await Play(me);
    }

    /// <summary>The server is faster than life, so the clock is looked at often.</summary>
    internal static async Task Play(Walker me)
    {
        var cards = Scene.Current.Root.GetComponentsInChildren<BingoMapWidget>().Where(static card => card.Node.ActiveInHierarchy).ToArray();
        Call(cards[0]);
        await me.Pause(0.4f);
        me.Keep("too soon");
        for (var turn = 0; !UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss); turn++)
        {
            HallNet.Inst.SendTimeSync();
            await me.Pause(0.2f);
            foreach (var card in cards.Where(static card => card.Node.ActiveInHierarchy))
            {
                foreach (var cell in card.Node.GetComponentsInChildren<BingoGridWidget>().Where(cell => !cell.Info.Click && card.IsCalled(cell.Info.Num)))
                    Pointer.Tap(cell.Node);
                if (card.IsBingo)
                    Call(card);
            }
            if (turn % 25 == 20)
                me.Keep($"round {turn / 25}");
        }
        await me.See(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin) ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss);
    }

    static void Call(BingoMapWidget card) => Pointer.Tap(card.Node.FindBelow("btnBingo")!);
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Somebody with an eye on all his cards.</summary>
public static class BingoPlayer
{
    public static IEnumerable<BingoMapWidget> Cards => Scene.Current.Root.GetComponentsInChildren<BingoMapWidget>().Where(static card => card.Node.ActiveInHierarchy);

    public static bool IsOver => UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss);

    /// <summary>Marks everything that has been called, and calls bingo for each full line. What lies on the result is none of his business.</summary>
    public static void TapWhatIsThere()
    {
        if (IsOver)
            return;
        foreach (var card in Cards.ToArray())
        {
            foreach (var cell in card.Node.GetComponentsInChildren<BingoGridWidget>().Where(cell => !cell.Info.Click && card.IsCalled(cell.Info.Num)).ToArray())
                Tap(cell.Node);
            if (card.IsBingo)
                Call(card);
        }
    }

    public static void Call(BingoMapWidget card) => Tap(card.Node.FindBelow("btnBingo")!);

    /// <summary>The result can lie over the cards already, and would get the tap.</summary>
    public static void Tap(Node node)
    {
        if (Pointer.Reaches(node))
            Pointer.Tap(node);
    }
}

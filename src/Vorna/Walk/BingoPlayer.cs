using Vorna.Engine;

namespace Vorna;

/// <summary>Somebody with an eye on all his cards.</summary>
public static class BingoPlayer
{
    public static IEnumerable<BingoMapWidget> Cards => Scene.Current.Root.GetComponentsInChildren<BingoMapWidget>().Where(static card => card.Node.ActiveInHierarchy);

    /// <summary>Marks everything that has been called, and calls bingo for each full line.</summary>
    public static void TapWhatIsThere()
    {
        foreach (var card in Cards.ToArray())
        {
            foreach (var cell in card.Node.GetComponentsInChildren<BingoGridWidget>().Where(cell => !cell.Info.Click && card.IsCalled(cell.Info.Num)).ToArray())
                Pointer.Tap(cell.Node);
            if (card.IsBingo)
                Call(card);
        }
    }

    public static void Call(BingoMapWidget card) => Pointer.Tap(card.Node.FindBelow("btnBingo")!);
}

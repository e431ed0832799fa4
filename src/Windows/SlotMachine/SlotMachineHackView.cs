using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>Lets developers choose what the next spins show, with <c>--reels forced</c>. While it is there, each spin asks for these signs.</summary>
public sealed class SlotMachineHackView : BaseBehaviour
{
    const int Rows = 3, Cols = 5, Total = Rows * Cols, Nothing = -1;

    static readonly SlotSymbol[] all = Enum.GetValues<SlotSymbol>();

    [Bind] readonly Button btnEdit = null!;
    [Bind] readonly Button btnLeave = null!;
    [Bind("editor")] readonly Node editor = null!;
    [Bind("editor/cells")] readonly Node cells = null!;
    [Bind("editor/choice")] readonly Node choice = null!;
    [Bind("editor/choice/signs")] readonly Node signs = null!;

    readonly List<SlotSymbol> selections = [.. Enumerable.Repeat(SlotSymbol.Sym10, Total)];
    int _expandedIndex = Nothing;

    static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        (Data.IsSlotTestOpenWant, Data.SlotTestWantItems) = (true, selections);
        btnEdit.onClick.Add(() => editor.SetActive(!editor.ActiveSelf));
        btnLeave.onClick.Add(Node.Destroy);
        Show(cells, selections, Open);
        Show(signs, all, Choose);
        choice.SetActive(false);
        editor.SetActive(false);
    }

    protected override void OnDestroyed() => Data.IsSlotTestOpenWant = false;

    static void Show(Node list, IReadOnlyList<SlotSymbol> symbols, Action<int> tapped)
    {
        list.ShowRows([.. Enumerable.Range(0, symbols.Count)], (cell, index) => cell.GetComponent<Button>()!.onClick.Add(() => tapped(index)));
        Draw(list, symbols);
    }

    static void Draw(Node list, IReadOnlyList<SlotSymbol> symbols)
    {
        foreach (var (cell, symbol) in list.Children.Zip(symbols))
            cell.Find("icon")!.GetComponent<Image>()!.Sprite = SlotMachineItemWidget.PictureOf(symbol);
    }

    void Open(int index)
    {
        _expandedIndex = index;
        choice.SetActive(true);
    }

    void Choose(int symbol)
    {
        selections[_expandedIndex] = all[symbol];
        _expandedIndex = Nothing;
        choice.SetActive(false);
        Draw(cells, selections);
    }
}

using Xclient;

namespace SlotMachine;

public static class SlotMachineDefine
{
    /// <summary>From so many times the stake on a win is called big, or mega.</summary>
    public const int BigWinMin = 5, MegaWinMin = 10;

    /// <summary>The low signs, which break when free spins begin, and those that come in their place.</summary>
    public static readonly SlotSymbol[] SymbolFilter = [SlotSymbol.Sym10, SlotSymbol.SymJ, SlotSymbol.SymQ],
        SymbolWithoutFilter = [SlotSymbol.SymK, SlotSymbol.SymA, SlotSymbol.SymPlane, SlotSymbol.SymDice, SlotSymbol.SymWild];

    /// <summary>What the machine shows before the first spin: the numbers of the signs, row by row.</summary>
    public static readonly string[] DefaultReels =
    [
        "141105516525802", "303056613830202", "252262868513740", "403704503576460", "468522311603432",
        "831463210540723", "034807300441675", "066131504402356", "140724231114358", "210718413141018",
        "442304315423111", "546580127038035", "041331511540720", "406220730612164", "544612026745802",
        "663266706822520", "213635683565310", "145232016766051", "456421204104035", "330365320566206",
    ];
}

using SlotMachine;
using Xclient;

namespace Vorna.LocalServer.Slots;

/// <summary>What the five reels show.</summary>
public sealed class SlotBoard
{
    readonly SlotSymbol[] signs = new SlotSymbol[SlotLines.Reels * SlotLines.Rows];
    readonly int[] multiples = new int[SlotLines.Reels * SlotLines.Rows];

    public SlotSymbol this[int reel, int row]
    {
        get => signs[reel * SlotLines.Rows + row];
        set => signs[reel * SlotLines.Rows + row] = value;
    }

    /// <summary>By place, reel after reel; what a frozen sign is worth.</summary>
    public int[] Multiples => multiples;

    public ReadOnlySpan<SlotSymbol> Signs => signs;

    public int Count(SlotSymbol sign) => signs.AsSpan().Count(sign);

    public IEnumerable<SlotPosition> PlacesOf(SlotSymbol sign) =>
        signs.Index().Where(place => place.Item == sign).Select(static place => new SlotPosition { Col = place.Index / SlotLines.Rows, Row = place.Index % SlotLines.Rows });

    public IEnumerable<SlotColumn> ToColumns() => Enumerable.Range(0, SlotLines.Reels).Select(reel => new SlotColumn
    {
        Rows = [.. Enumerable.Range(0, SlotLines.Rows).Select(row => new SymbolCell { Name = this[reel, row], scatter2Multi = multiples[reel * SlotLines.Rows + row] })],
    });
}

using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

public enum CellState
{
    None = 0,
    Select = 1,
    Bingo = 2,
}

/// <summary>A bingo card to look at.</summary>
public sealed class BingoSmallCard : Component
{
    const float Height = 504, HeightToEdit = 614;

    static readonly int[] places = [.. Enumerable.Range(0, BingoGameCard.Size)];

    [Bind] readonly Node cells = null!;
    [Bind] readonly Button edit = null!;
    [Bind("edit/empty")] readonly Node empty = null!;

    /// <param name="numbers">Down the columns; 0 for an empty cell.</param>
    /// <param name="lucky">A number that counts twice.</param>
    public void Show(IReadOnlyList<int>? numbers, Func<int, CellState>? stateOf = null, int lucky = 0) => cells.ShowRows(places, (cell, place) =>
    {
        var index = place % BingoGameCard.Side * BingoGameCard.Side + place / BingoGameCard.Side;
        var number = numbers?.ElementAtOrDefault(index) ?? 0;
        var state = stateOf?.Invoke(index) ?? CellState.None;
        var isLucky = number == lucky && number != 0;
        var (image, text) = (cell.GetComponent<Image>()!, cell.GetComponentInChildren<Text>()!);
        image.Fill = state == CellState.None ? isLucky ? "#FFD6E8" : place % 2 == 0 ? "#FFFFFF" : "#FFF6E2" : isLucky ? "rose" : state == CellState.Bingo ? "saffron" : "#FFE9A8";
        image.Shadow = state == CellState.Bingo ? "inner 0 -4 0 #F27F0C66" : "inner 0 -4 0 #F0DDB6";
        text.Content = number == 0 ? "" : number.ToString(CultureInfo.InvariantCulture);
    });

    /// <summary>Lets the player choose the numbers; null takes that away.</summary>
    public void OfferEdit(Action? choose, bool isEmpty = false)
    {
        edit.onClick.Clear();
        if (choose != null)
            edit.onClick.Add(choose);
        edit.Node.SetActive(choose != null);
        empty.SetActive(isEmpty);
        Node.SizeDelta = Node.SizeDelta with { Y = choose == null ? Height : HeightToEdit };
    }
}

namespace Xclient;

public partial class BingoGameCard
{
    const int Rows = 5;

    /// <summary>The number in a cell, counted down the columns; 0 when the card has no such cell.</summary>
    public int GetNumber(int index) =>
        Columns.ElementAtOrDefault(index / Rows)?.Cells.ElementAtOrDefault(index % Rows)?.Number ?? 0;
}

public partial class BingoLotteryUser
{
    public BingoGameCard? GetCard(int sn) => Cards.Find(card => card.Sn == sn);

    public void UpdateCard(BingoGameCard newCard)
    {
        Cards.RemoveAll(card => card.Sn == newCard.Sn);
        Cards.Add(newCard);
    }
}

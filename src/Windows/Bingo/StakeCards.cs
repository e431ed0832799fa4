using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>With how many cards somebody plays, and what that costs.</summary>
static class StakeCards
{
    public const int Most = 4;

    /// <param name="cards">The row of templates "StakeCard".</param>
    /// <param name="price">Of one card; 0 while nobody knows it.</param>
    public static void Show(Node cards, int price, int chosen, Action<int> choose) => cards.ShowRows([.. Enumerable.Range(1, Most)], (choice, count) =>
    {
        choice.Find("on")!.SetActive(count == chosen);
        choice.Find("off")!.SetActive(count != chosen);
        choice.Find<Text>("count")!.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_card_count"), count);
        var cost = choice.FindBelow("price")!;
        cost.GetComponent<Text>()!.Content = (price * count).ToString("N0", CultureInfo.InvariantCulture);
        cost.Parent!.SetActive(price > 0);
        choice.Find("cards")!.ShowRows([.. Enumerable.Range(0, count)], (card, place) => DrawCard(card, place, count));
        var button = choice.GetComponent<Button>()!;
        button.onClick.Clear();
        button.onClick.Add(() => choose(count));
    });

    static void DrawCard(Node card, int place, int count)
    {
        var side = place - (count - 1) / 2f;
        card.AnchoredPosition = new(side * 22, -Math.Abs(side) * 5);
        card.Angle = -side * 9;
        UIEndBingoRankItem.DrawCard(card, place, line: false);
    }
}

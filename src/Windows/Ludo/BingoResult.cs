using System.Numerics;
using BingoGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a round of bingo has brought: the places of the finished cards, and what was found on them.</summary>
public sealed class BingoResult : Component
{
    [Bind("places")] readonly Node placeRows = null!;
    [Bind("prizes")] readonly Node prizeRow = null!;
    [Bind("prizes/view")] readonly ScrollView view = null!;
    [Bind("prizes/view/items")] readonly Node items = null!;
    [Bind] readonly Node lost = null!;

    public void Show(int[] places, List<Reward> prizes)
    {
        Node.SetActive(true);
        lost.SetActive(places.Length + prizes.Count == 0);
        placeRows.SetActive(places.Length > 0);
        placeRows.AddChildsMtp(placeRows[0], places, static (item, place, _) => item.GetComponent<UIEndBingoRankItem>()!.SetRandIndex(place), 1);
        prizeRow.SetActive(prizes.Count > 0);
        items.AddChildsMtp(items[0], prizes, static (item, prize, _) => item.GetComponent<UIEndBingoRewardItem>()!.SetRewardType((int)prize.Enum, (int)prize.Num, prize.Param), 1);
        view.NormalizedPosition = Vector2.Zero;
    }
}

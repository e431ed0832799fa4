using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>The two cards of a draw with their marks, and what each shape has won on them.</summary>
public sealed class DrawnCards : Component
{
    /// <summary>Where a number begins that has a diamond before it.</summary>
    const float BesideGem = 44;

    /// <summary>The colours of a shape's own cells.</summary>
    const string Won = "#FFB521", Missed = "#C6D1D6";

    [Bind] readonly BingoSmallCard cardOne = null!;
    [Bind] readonly BingoSmallCard cardTwo = null!;
    [Bind] readonly Node lotteryRange = null!;

    /// <returns>All that was won.</returns>
    public int Show(IReadOnlyList<int[]> cards, IReadOnlySet<int> drawn, int lucky, int stake)
    {
        foreach (var (view, numbers) in new[] { cardOne, cardTwo }.Zip(cards))
        {
            var lines = BingoGameCard.BingoOrder.Where(line => Array.TrueForAll(line, cell => drawn.Contains(numbers[cell]))).SelectMany(static line => line).ToHashSet();
            view.Show(numbers, cell => lines.Contains(cell) ? CellState.Bingo : drawn.Contains(numbers[cell]) ? CellState.Select : CellState.None, lucky);
        }
        var won = cards.SelectMany(numbers => BingoDraw.Won(numbers, drawn, lucky, stake)).ToArray();
        foreach (var (index, shape) in lotteryRange.Children.Index())
        {
            var sum = won.Where(detail => (int)detail.Shape.Rt == index + 1).Sum(static detail => detail.rewardDiamond);
            shape.GetComponent<Image>()!.Style = sum > 0 ? "row self" : "row";
            foreach (var cell in shape.Find("shape")!.Children.Select(static node => node.GetComponent<Image>()!).Where(static cell => cell.Fill is Won or Missed))
                cell.Fill = sum > 0 ? Won : Missed;
            shape.Find("gem")!.SetActive(sum > 0);
            var text = shape.Find("text_number")!.GetComponent<Text>()!;
            text.Content = sum.ToString("N0", CultureInfo.InvariantCulture);
            text.Color = StyleSheet.Colour(sum > 0 ? "ink" : "ink-faint");
            text.Node.OffsetMin = text.Node.OffsetMin with { X = sum > 0 ? BesideGem : -text.Node.OffsetMax.X };
        }
        return won.Sum(static detail => detail.rewardDiamond);
    }
}

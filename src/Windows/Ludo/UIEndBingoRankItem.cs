using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The place that one of the player's cards has won, and its prize.</summary>
public sealed class UIEndBingoRankItem : Component
{
    const int Medals = 3, Cells = 9;

    /// <summary>The cards of a player, by their order.</summary>
    public static readonly string[] Colours = ["board-blue", "board-red", "plum", "board-green"];

    [Bind] readonly Image medal = null!;
    [Bind] readonly Text m_laebl = null!;
    [Bind] readonly Image card = null!;
    [Bind] readonly Text cardName = null!;
    [Bind] readonly Text prize = null!;

    /// <param name="index">The place, from 1 on.</param>
    public void SetRandIndex(int index)
    {
        var hasMedal = index is >= 1 and <= Medals;
        medal.Sprite = Pictures.Load(hasMedal ? $"Textures/Emoji/medal{index}" : "Textures/Look/medal-off");
        m_laebl.Node.SetActive(!hasMedal);
        SetLabel(index);
        var room = BingoLogic.Inst.LogicData.RoomData;
        var number = Math.Max(0, room?.Gamedata?.gameMaps.FindIndex(map => map.Bingo == index) ?? 0);
        cardName.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_card_number"), number + 1);
        prize.Content = string.Create(CultureInfo.InvariantCulture, $"+{PrizeOf(index):N0}");
        DrawCard(card.Node, number, line: true);
    }

    /// <param name="place">From 1 on.</param>
    public static long PrizeOf(int place) => BingoLogic.Inst.LogicData.RoomData?.winMoneys?.ElementAtOrDefault(place - 1) ?? 0;

    public void SetLabel(int content) => m_laebl.Content = content.ToString(CultureInfo.InvariantCulture);

    /// <summary>A small card in its colour, with a full line or with some marks.</summary>
    public static void DrawCard(Node card, int number, bool line)
    {
        var colour = Colours[number % Colours.Length];
        card.GetComponent<Image>()!.Stroke = $"4 {colour}";
        card.Find("cells")!.ShowRows([.. Enumerable.Range(0, Cells)], (cell, index) =>
            cell.GetComponent<Image>()!.Fill = (line ? index / 3 == index % 3 : (index / 3 + index % 3 + number) % 3 == 0) ? colour : "#F3E3C2");
    }
}

using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The place that one of the player's cards has won.</summary>
public sealed class UIEndBingoRankItem : Component
{
    const int Medals = 3;

    [Bind] readonly Image medal = null!;
    [Bind] readonly Text m_laebl = null!;

    public void SetRandIndex(int index)
    {
        var hasMedal = index is >= 1 and <= Medals;
        medal.Sprite = Pictures.Load(hasMedal ? $"Textures/Emoji/medal{index}" : "Textures/Look/medal-off");
        m_laebl.Node.SetActive(!hasMedal);
        SetLabel(index);
    }

    public void SetLabel(int content) => m_laebl.Content = content.ToString(CultureInfo.InvariantCulture);
}

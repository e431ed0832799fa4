using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A place in a ranking: a medal for the first three, and a number for the others.</summary>
public sealed class RankMark : Component
{
    const int Medals = 3;

    [Bind] readonly Image medal = null!;
    [Bind("place")] readonly Text number = null!;

    /// <param name="instead">What stands there in place of the number.</param>
    public void Show(int rank, string? instead = null)
    {
        var hasMedal = rank is > 0 and <= Medals && instead == null;
        medal.Node.SetActive(hasMedal);
        number.Node.SetActive(!hasMedal);
        if (hasMedal)
            medal.Sprite = Pictures.Load($"Textures/Emoji/medal{rank}");
        number.Content = instead ?? rank.ToString(CultureInfo.InvariantCulture);
    }
}

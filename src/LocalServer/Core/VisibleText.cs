using System.Globalization;
using System.Text;

namespace Vorna.LocalServer;

/// <summary>Names as they are seen: without what is invisible, breaks the line or turns the direction of what stands beside it.</summary>
public static class VisibleText
{
    const int Joiner = 0x200D;

    /// <summary>Letters and signs that are drawn as nothing.</summary>
    static readonly HashSet<int> blanks = [0x034F, 0x115F, 0x1160, 0x17B4, 0x17B5, 0x2800, 0x3164, 0xFFA0];

    public static string Of(string text)
    {
        var seen = new StringBuilder();
        Rune? last = null;
        foreach (var rune in text.EnumerateRunes())
        {
            if (IsSeen(rune) || (rune.Value == Joiner && last is { } before && IsPartOfPicture(before)))
                seen.Append(rune);
            last = rune;
        }
        return seen.ToString().TrimEnd((char)Joiner).Trim();
    }

    static bool IsSeen(Rune rune) => !blanks.Contains(rune.Value) && rune != Rune.ReplacementChar && Rune.GetUnicodeCategory(rune) is not
        (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
        or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned);

    /// <summary>A picture, or the sign that gives it colour or form.</summary>
    static bool IsPartOfPicture(Rune rune) =>
        Rune.GetUnicodeCategory(rune) is UnicodeCategory.OtherSymbol or UnicodeCategory.ModifierSymbol || rune.Value is 0xFE0F;
}

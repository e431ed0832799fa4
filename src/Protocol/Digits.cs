using System.Globalization;

namespace Vorna;

/// <summary>Numbers are typed in the digits of one's language.</summary>
public static class Digits
{
    /// <summary>The text with 0 to 9 in place of the digits of other languages.</summary>
    public static string Plain(string text) =>
        string.Concat(text.Select(static letter => char.IsDigit(letter) ? (char)('0' + CharUnicodeInfo.GetDecimalDigitValue(letter)) : letter));
}

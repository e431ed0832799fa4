using System.Globalization;
using System.Text.RegularExpressions;

namespace Vorna;

/// <summary>
/// Words that change with a number: "# day|# days", with # for the number itself. Arabic has five forms, for 1, 2, 3 to 10, 11 to 99 and the rest;
/// the other languages have two. The last form stands in for missing ones.
/// </summary>
public static partial class NumberForms
{
    const int Last = 4;

    /// <summary>Fills "{days}" and "{days:# day|# days}" in a text. A name that nobody knows stays as it stands.</summary>
    public static string Fill(string text, Func<string, string?> numberOf, bool isArabic) => Places.Replace(text, match => numberOf(match.Groups["name"].Value) is not { } number
        ? match.Value
        : match.Groups["forms"] is { Success: true, Value: var forms } ? Say(forms, number, isArabic) : number);

    [GeneratedRegex(@"\{(?<name>\w+)(:(?<forms>[^}]*))?\}")]
    private static partial Regex Places { get; }

    public static string Say(string forms, string number, bool isArabic)
    {
        var all = forms.Split('|');
        return all[Math.Min(FormOf(number, isArabic), all.Length - 1)].Replace("#", number);
    }

    /// <summary>What is no plain number, like "12.5K", is a large one.</summary>
    static int FormOf(string number, bool isArabic)
    {
        if (!long.TryParse(number, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var count))
            return Last;
        if (!isArabic)
            return count == 1 ? 0 : 1;
        return (count, count % 100) switch
        {
            (1, _) => 0,
            (2, _) => 1,
            (_, >= 3 and <= 10) => 2,
            (_, > 10) => 3,
            _ => Last,
        };
    }
}

using System.Globalization;
using System.Text.RegularExpressions;

namespace Vorna.LocalServer;

/// <summary>
/// A page is about to be sent. Whoever knows a number of it says it, from the same data that the game plays by: in the page it stands as
/// <c>{places}</c>, or with words that change as <c>{penalty:# second|# seconds}</c>.
/// </summary>
public sealed partial record PageAsked(string Address)
{
    readonly Dictionary<string, string> numbers = [];

    public void Say(string name, long number) => numbers[name] = number.ToString("N0", CultureInfo.InvariantCulture);

    internal string Fill(string words, bool isArabic) => Numbers.Replace(words, match => !numbers.TryGetValue(match.Groups["name"].Value, out var number)
        ? match.Value
        : match.Groups["forms"] is { Success: true, Value: var forms } ? NumberForms.Say(forms, number, isArabic) : number);

    [GeneratedRegex(@"\{(?<name>\w+)(:(?<forms>[^}]*))?\}")]
    private static partial Regex Numbers { get; }
}

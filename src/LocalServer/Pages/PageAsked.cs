using System.Globalization;

namespace Vorna.LocalServer;

/// <summary>
/// A page is about to be sent. Whoever knows a number of it says it, from the same data that the game plays by: in the page it stands as
/// <c>{places}</c>, or with words that change as <c>{penalty:# second|# seconds}</c>.
/// </summary>
public sealed record PageAsked(string Address)
{
    readonly Dictionary<string, string> numbers = [];

    public void Say(string name, long number) => numbers[name] = number.ToString("N0", CultureInfo.InvariantCulture);

    public void Say(string name, double number) => numbers[name] = number.ToString("0.#", CultureInfo.InvariantCulture);

    internal string Fill(string words, bool isArabic) => NumberForms.Fill(words, numbers.GetValueOrDefault, isArabic);
}

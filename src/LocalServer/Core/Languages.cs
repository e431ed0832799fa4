namespace Vorna.LocalServer;

/// <summary>The languages of data files, by the number that players choose: 1 to 4.</summary>
static class Languages
{
    public static readonly string[] Codes = ["en", "ar", "es", "pt"];

    public static string CodeOf(int number) => Codes[Math.Clamp(number, 1, Codes.Length) - 1];

    /// <summary>Empty when it is not written in that language.</summary>
    public static string In(this IReadOnlyDictionary<string, string> texts, int language) => texts.GetValueOrDefault(CodeOf(language), "");
}

namespace Vorna.LocalServer;

/// <summary>The languages of data files, by the number that players choose: 1 to 4.</summary>
static class Languages
{
    public static readonly string[] Codes = ["en", "ar", "es", "pt"];

    public static string CodeOf(int number) => Codes[Math.Clamp(number, 1, Codes.Length) - 1];

    /// <param name="country">Two letters, such as BR.</param>
    public static int SpokenIn(string country) => country switch
    {
        "AE" or "DZ" or "EG" or "IQ" or "JO" or "LB" or "MA" or "SA" => 2,
        "AR" or "CL" or "CO" or "ES" or "MX" or "PE" or "UY" => 3,
        "BR" or "PT" => 4,
        _ => 1,
    };

    /// <summary>Empty when it is not written in that language.</summary>
    public static string In(this IReadOnlyDictionary<string, string> texts, int language) => texts.GetValueOrDefault(CodeOf(language), "");
}

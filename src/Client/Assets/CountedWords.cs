using System.Globalization;

namespace Vorna;

/// <summary>
/// Words that change with a number, written into a placeholder: "{0:# day|# days}", with # for the number itself.
/// Arabic has five forms, for 1, 2, 3 to 10, 11 to 99 and the rest; the other languages have two. The last form stands in for missing ones.
/// </summary>
sealed class CountedWords : IFormatProvider, ICustomFormatter
{
    public static readonly CountedWords Provider = new();

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : CultureInfo.InvariantCulture.GetFormat(formatType);

    public string Format(string? format, object? arg, IFormatProvider? formatProvider)
    {
        if (format?.Contains('|') != true)
            return arg is IFormattable value ? value.ToString(format, CultureInfo.InvariantCulture) : arg?.ToString() ?? "";
        var shown = Convert.ToString(arg, CultureInfo.InvariantCulture) ?? "";
        var forms = format.Split('|');
        return forms[Math.Min(FormOf(shown), forms.Length - 1)].Replace("#", shown);
    }

    /// <summary>What is no plain number, like "12.5K", is a large one.</summary>
    static int FormOf(string number)
    {
        const int Last = 4;
        if (!long.TryParse(number, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var count))
            return Last;
        if (LocalizationManager.Language != "arabic")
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

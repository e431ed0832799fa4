/*
 * Plugs into .NET formatting: string.Format asks GetFormat for a custom formatter, and Format then
 * sends a placeholder with a bar to NumberForms and formats the others in the invariant culture.
 */
using System.Globalization;

namespace Vorna;

/// <summary>Fills placeholders whose words change with their number: "{0:# day|# days}", as <see cref="NumberForms"/> says.</summary>
sealed class CountedWords : IFormatProvider, ICustomFormatter
{
    public static readonly CountedWords Provider = new();

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : CultureInfo.InvariantCulture.GetFormat(formatType);

    /// <summary>
    /// A null argument is passed on or written as empty text.
    /// </summary>
    public string Format(string? format, object? arg, IFormatProvider? formatProvider) => format?.Contains('|') == true
        ? NumberForms.Say(format, Convert.ToString(arg, CultureInfo.InvariantCulture) ?? "", LocalizationManager.Language == "arabic")
        : arg is IFormattable value ? value.ToString(format, CultureInfo.InvariantCulture) : arg?.ToString() ?? "";
}

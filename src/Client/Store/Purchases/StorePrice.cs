using System.Globalization;
using System.Text.RegularExpressions;

namespace Vorna;

/// <summary>Prices in real money.</summary>
public static partial class StorePrice
{
    const int CentsOfDollar = 100;

    public static string Write(decimal dollars) => $"${dollars.ToString("0.00", CultureInfo.InvariantCulture)}";

    public static decimal OfCents(int cents) => cents / (decimal)CentsOfDollar;

    /// <summary>The same text with what the thing would cost without its discount, as a part of 1. A text without a number stays as it is.</summary>
    public static string BeforeDiscount(string text, decimal price, double discount) =>
        Number().Replace(text, (discount > 0 ? price / (decimal)discount : price).ToString("0.00", CultureInfo.InvariantCulture), 1);

    [GeneratedRegex("[0-9]+([.,][0-9]+)*")]
    private static partial Regex Number();
}

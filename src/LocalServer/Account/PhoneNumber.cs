namespace Vorna.LocalServer;

/// <summary>A phone number with its country's code, in digits and without the zero that is only dialled at home.</summary>
public sealed record PhoneNumber(string Area, string Number)
{
    const int Shortest = 4;
    const int Longest = 15;

    /// <summary>Null for what can be no number.</summary>
    public static PhoneNumber? Of(string? area, string? number)
    {
        var phone = new PhoneNumber(Digits(area ?? ""), Digits(number ?? ""));
        return phone.Area.Length is > 0 and <= Shortest && phone.Number.Length is >= Shortest and <= Longest ? phone : null;
    }

    public override string ToString() => $"+{Area} {Number}";

    static string Digits(string text)
    {
        var digits = string.Concat(text.Where(char.IsAsciiDigit));
        return digits.StartsWith('0') ? digits[1..] : digits;
    }
}

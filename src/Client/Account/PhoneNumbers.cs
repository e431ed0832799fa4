using System.Globalization;
using System.Text.RegularExpressions;

namespace Vorna;

/// <summary>What a phone number must be like, and how it is written.</summary>
public static class PhoneNumbers
{
    const int Shortest = 4;

    /// <summary>How many digits the numbers of a country have; elsewhere only a shortest length is known.</summary>
    static (int Least, int Most) LengthOf(int areaCode) => areaCode switch
    {
        1 or 7 or 20 or 39 or 44 or 52 or 54 or 57 or 63 or 81 or 90 or 91 or 92 or 964 or 977 => (10, 10),
        31 or 32 or 33 or 34 or 56 or 61 or 212 or 213 or 218 or 244 or 249 or 251 or 351 or 380
            or 962 or 963 or 966 or 967 or 970 or 971 or 994 => (9, 9),
        216 or 965 or 968 or 973 or 974 => (8, 8),
        86 => (11, 11),
        49 or 55 => (10, 11),
        60 => (9, 10),
        62 => (9, 12),
        880 => (8, 10),
        961 => (7, 8),
        43 => (Shortest, 13),
        _ => (Shortest, int.MaxValue),
    };

    /// <summary>Below 0 for a number that is too short for its country, above 0 for one that is too long. The zero that is only dialled at home does not count.</summary>
    public static int CheckPhoneLength(string number, int areaCode)
    {
        var length = AfterCode(number, areaCode).Length;
        var (least, most) = LengthOf(areaCode);
        return length < least ? -1 : length > most ? 1 : 0;
    }

    /// <summary>The number without one leading zero, and without the country's code when it was pasted with it.</summary>
    public static string AfterCode(string number, int areaCode)
    {
        var code = areaCode.ToString(CultureInfo.InvariantCulture);
        var (least, most) = LengthOf(areaCode);
        foreach (var start in (string[])[code, $"00{code}"])
        {
            if (WithoutZero(number).Length > most && number.StartsWith(start, StringComparison.Ordinal)
                && WithoutZero(number[start.Length..]) is var rest && rest.Length >= least && rest.Length <= most)
                return rest;
        }
        return WithoutZero(number);
    }

    static string WithoutZero(string number) => number.StartsWith('0') ? number[1..] : number;

    /// <summary>A country's code as it is shown. The plus stands before it among Arabic words too.</summary>
    public static string AreaText(string areaCode) => $"\u200E+{areaCode}";

    public static string Write(string areaCode, string number) => $"{AreaText(areaCode)}   {Group(number)}";

    /// <summary>A number or a mail address for a sentence. Its groups of digits keep their order among Arabic words.</summary>
    public static string InSentence(string address) => $"\u200E{address}\u200E";

    /// <summary>Digits are easier to read a few at a time.</summary>
    public static string Group(string number) => Regex.Replace(number, number.Length == 9 ? @"\B(?=(\d{3})+$)" : @"\B(?=(\d{4})+$)", " ");
}

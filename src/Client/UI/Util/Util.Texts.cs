using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

// Numbers, times and colours in texts.
public static partial class Util
{
    /// <summary>From ten thousand on with one decimal and K, M or B; never rounded up.</summary>
    public static string ToKMString(long v) => v switch
    {
        < 10_000 => Plain(v),
        < 1_000_000 => Short(v / 100, "K"),
        < 1_000_000_000 => Short(v / 100_000, "M"),
        _ => Short(v / 100_000_000, "B"),
    };

    static string Short(long tenths, string unit) => string.Create(CultureInfo.InvariantCulture, $"{tenths / 10}.{tenths % 10}{unit}");

    /// <summary>Above a hundred thousand with two decimals and K or M, at most "9.99M+".</summary>
    public static string ToKMStringMax(int v) => v switch
    {
        <= 100_000 => Plain(v),
        < 1_000_000 => string.Create(CultureInfo.InvariantCulture, $"{v / 1000f:F2}K"),
        < 9_999_999 => string.Create(CultureInfo.InvariantCulture, $"{v / 1_000_000f:F2}M"),
        _ => "9.99M+",
    };

    public static string To99String(long v) => ToStringClampMax(v, 999_999_999);

    public static string To89String(long v) => ToStringClampMax(v, 99_999_999);

    public static string ToStringClampMax(long v, long max) => v > max ? Plain(max) + "+" : Plain(v);

    static string Plain(long v) => v.ToString(CultureInfo.InvariantCulture);

    public static string ToMMSS(long seconds) => string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:D2}:{seconds % 60:D2}");

    /// <summary>Somebody's words as markup, in which what was sought has a colour.</summary>
    public static string HighlightText(string str, string matchText, SKColor color) =>
        matchText.Length == 0 ? Text.Literal(str) : Regex.Replace(
            str, $"(?<found>{Regex.Escape(matchText)})|<",
            match => match.Groups["found"].Success ? $"<color=#{color.Red:X2}{color.Green:X2}{color.Blue:X2}>{Text.Literal(match.Value)}</color>" : Text.Literal("<"),
            RegexOptions.IgnoreCase);

    /// <summary>Empty when the colour can't be read.</summary>
    public static string HighlightText(string str, string matchText, string hexColor) =>
        StyleSheet.TextColour(hexColor) is { } colour ? HighlightText(str, matchText, colour) : "";

    /// <summary>Fills a text whose arguments have another colour than the rest.</summary>
    public static string MoreColor(string str, string mainHtmlString, string otherHtmlString, params object[] args)
    {
        for (var i = 0; i < args.Length; i++)
            args[i] = new Marked($"<color={otherHtmlString}>{Text.Literal($"{args[i]}")}</color>");
        return $"<color={mainHtmlString}>{TextFormat.Fill(str, args)}</color>";
    }
}

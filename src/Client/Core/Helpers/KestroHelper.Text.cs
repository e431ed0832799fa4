using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna;

// Amounts, names, links and durations in the space that a window gives them.
public static partial class KestroHelper
{
    const string Ellipsis = "...";

    // Amounts

    /// <summary>Thousands, millions and billions, cut to a tenth of the unit, or to the whole unit without decimals: 999,999 is never 1000K.</summary>
    public static string OptimizeMoney(long? money, int num = 1)
    {
        var (unit, letter) = Unit(money ?? 0);
        if (unit == 0)
            return money?.ToString(CultureInfo.InvariantCulture) ?? "";
        var tenths = money!.Value / (unit / 10);
        if (num == 0)
            tenths -= tenths % 10;
        return (tenths / 10f).ToString($"F{num}", CultureInfo.InvariantCulture) + letter;
    }

    /// <summary>The same, with the digits in groups where none are left out.</summary>
    public static string ShortSum(long money) => money is > -10_000 and < 10_000 ? money.ToString("N0", CultureInfo.InvariantCulture) : OptimizeMoney(money);

    public static void OptimizeMoney(Text? text, long? money, int num = 1) => text.SetText(OptimizeMoney(money, num));

    /// <summary>Two decimals, rounded; none are shown as one.</summary>
    public static string OptimizeMoneyKeepTwo(long money)
    {
        var (unit, letter) = Unit(money);
        if (unit == 0)
            return money.ToString(CultureInfo.InvariantCulture);
        var value = (float)money / (unit / 10) / 10;
        var text = value.ToString("F2", CultureInfo.InvariantCulture);
        return text == "1000.00" && letter != "B" ? OptimizeMoneyKeepTwo(unit * 1000) : (text + letter).Replace(".00", ".0");
    }

    static (long Size, string Letter) Unit(long money) => money switch
    {
        >= 1_000_000_000 => (1_000_000_000, "B"),
        >= 1_000_000 => (1_000_000, "M"),
        >= 10_000 => (1_000, "K"),
        _ => (0, ""),
    };

    /// <summary>Puts commas into a row of digits.</summary>
    public static string OptimizeMoney(string money)
    {
        var text = new StringBuilder(money);
        for (var at = money.Length - 3; at > 0; at -= 3)
            text.Insert(at, ',');
        return text.ToString();
    }

    public static string CorrectCount(int count) => count > 1 ? count.ToString(CultureInfo.InvariantCulture) : "";

    // Names and widths

    /// <summary>Cuts a name that is wider than <paramref name="num"/>; Chinese characters count two, and a sign at its beginning that says how it is read counts nothing.</summary>
    public static string OptimizeName(string? name, int num, bool endstr = true)
    {
        var width = name is ['\u200E' or '\u200F', ..] ? -1 : 0;
        for (var i = 0; i < name?.Length; i++)
        {
            width += NameWidth(name[i]);
            if (width > num)
                return ParseEmoji(name[..i]) + (endstr ? Ellipsis : "");
        }
        return name ?? "";
    }

    /// <summary>Shortens a text until it fits, and shows it.</summary>
    public static string OptimizeText(Text? text, string value, int num, float maxWidth = 0, bool endStr = true)
    {
        if (text.Alive() == null || string.IsNullOrEmpty(value))
            return value;
        if (maxWidth <= 0)
            maxWidth = text!.Node.SizeDelta.X;
        do
            value = OptimizeName(value, num--, endStr);
        while (num > 0 && maxWidth > 0 && GetTextWidth(text!, value) > maxWidth);
        text.SetText(value);
        return value;
    }

    public static float GetTextWidth(Text text, string sourceString) => TextMeasure.Width(sourceString, text.FontSize, text.FontWeight);

    public static int GetEmojiTextLength(string value) => value.Sum(NameWidth);

    static int NameWidth(char unit) => unit is >= '\u4E00' and <= '\u9FA5' ? 2 : 1;

    /// <summary>How wide a text is in a line: Chinese characters and common emojis count two, Latin and Arabic letters one.</summary>
    public static int GetStrLength(string? str) => (str ?? "").Sum(LineWidth);

    static int LineWidth(char unit) => unit is < '\u0080'
        or >= '\uDC00' and <= '\uDFFF' or >= '\uD83C' and <= '\uD83E' or >= '\u2600' and <= '\u27FF'
        or >= '\u0600' and <= '\u06FF' or >= '\u0750' and <= '\u077F' or >= '\u08A0' and <= '\u08FF' ? 1 : 2;

    public static bool isHighSurrogate(char c) => char.IsHighSurrogate(c);

    public static bool isLowSurrogate(char c) => char.IsLowSurrogate(c);

    /// <summary>Drops half an emoji from the end.</summary>
    public static string ParseEmoji(string str) => str.Length > 0 && char.IsHighSurrogate(str[^1]) ? str[..^1] : str;

    /// <summary>Breaks a text into lines of about <paramref name="turnNum"/>; the space before a break stays on its line.</summary>
    public static string AutoNewLine(string? str, int turnNum)
    {
        if (string.IsNullOrEmpty(str))
            return str ?? "";
        var words = str.Split(' ');
        if (words.Length == 1)
            return BreakWord(str, turnNum);

        var text = new StringBuilder(str);
        int at = 0, width = 0, line = 1;
        foreach (var word in words)
        {
            width += GetStrLength(word) + 1;
            var over = width - turnNum * line;
            if (over <= 0)
            {
                at += word.Length + 1;
                continue;
            }
            if (over > 1)
            {
                if (at > 0)
                    text.Insert(at++, '\n');
                if (GetStrLength(word) > turnNum)
                {
                    var broken = BreakWord(word, turnNum);
                    text.Remove(at, word.Length).Insert(at, broken);
                    at += broken.Length - word.Length;
                }
                at += word.Length + 1;
            }
            else
            {
                at += word.Length + 1;
                if (text.Length >= at)
                    text.Insert(at++, '\n');
            }
            line++;
        }
        return text.ToString();
    }

    static string BreakWord(string word, int turnNum)
    {
        var text = new StringBuilder();
        int width = 0, line = 1;
        foreach (var unit in word)
        {
            text.Append(unit);
            width += LineWidth(unit);
            if (width < turnNum * line || char.IsHighSurrogate(unit))
                continue;
            text.Append('\n');
            line++;
        }
        return text.ToString();
    }

    /// <summary>The name of a template, without what its copies carry.</summary>
    public static string OptimizeBlueprintName(string name) => name.Replace("(Clone)", "");

    // Links

    const string LinkPattern = @"(http|ftp|https):\/\/[\w]+(.[\w]+)([\w\-\.,@?・^=%&:/~\+#]*[\w\-\@?^=%&/~\+#])";

    /// <summary>They stay as quick as they are however a stranger writes, and take megabytes for that; so they are made when there is a link.</summary>
    static readonly Lazy<Regex> link = new(static () => new(LinkPattern, RegexOptions.NonBacktracking)), linkInAnyCase = new(static () => new(LinkPattern, RegexOptions.NonBacktracking | RegexOptions.IgnoreCase));

    static bool MayHoldLink(string text) => text.Contains("://", StringComparison.Ordinal);

    public static bool IsURL(string input) => MayHoldLink(input) && link.Value.IsMatch(input);

    /// <summary>Each link of a text once.</summary>
    public static List<string> GetURLFromContent(string content) => MayHoldLink(content) ? [.. linkInAnyCase.Value.Matches(content).Select(match => match.Value).Distinct()] : [];

    // Durations

    public static string GetMillerTime() => Device.Clock.GetLocalNow().ToString("HH:mm:ss fff", CultureInfo.InvariantCulture);

    public static string ConvertDaysFromHours(int num)
    {
        var (days, hours) = Math.DivRem(num, 24);
        var hourText = TimeHelper.Amount(hours, TimeHelper.Fixed(hours, "hr", "hrs", "Hr", "Hrs"), "");
        if (days == 0)
            return hourText;
        return TimeHelper.Days(days, "") + (hours == 0 ? "" : TimeHelper.Gap(LocalizationManager.GetLocalizationData("days")) + hourText);
    }
}

using System.Text.RegularExpressions;

namespace Vorna;

/// <summary>Blanks what no log may hold.</summary>
public static class Secrets
{
    // The engine that never goes back would keep megabytes of tables. These patterns don't go back far either: a word is looked through once,
    // from its beginning, however long a stranger has made it.
    const string Names = @"(?>\w*?(?:token|pass|pwd|secret|ticket)\w*)|sign|pinCode|verifyCode|smsCode|presignedUrl|e?mail|mobile|deviceId";

    /// <summary>A member of a JSON text, also of one that stands inside another.</summary>
    static readonly Regex member = new($$"""("(?:{{Names}})\\*"\s*:\s*)(?:\\+"[^"\\]*(?:\\*")?|"(?>(?:[^"\\]|\\.)*)"?|[^\s,\\}\]"]+)""", RegexOptions.IgnoreCase);

    static readonly Regex parameter = new($"""([?&](?:{Names})=)[^&\s"]*""", RegexOptions.IgnoreCase);

    static readonly Regex mailAddress = new("""(?:\G|(?<![\w.+-]))[\w.+-]+@[\w-]+(?:\.[\w-]+)+""");

    /// <summary>A text, such as a whole or cut JSON, without the values of its secret members and without mail addresses.</summary>
    public static string Mask(string text) => mailAddress.Replace(parameter.Replace(member.Replace(text, """$1"***" """.TrimEnd()), "$1***"), "***");
}

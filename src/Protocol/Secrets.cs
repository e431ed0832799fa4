using System.Text.RegularExpressions;

namespace Vorna;

/// <summary>Blanks what no log may hold.</summary>
public static class Secrets
{
    const string Names = @"\w*(?:token|pass|pwd|secret|ticket)\w*|sign|pinCode|verifyCode|smsCode|presignedUrl|e?mail|mobile|deviceId";

    const RegexOptions Options = RegexOptions.NonBacktracking | RegexOptions.IgnoreCase;

    /// <summary>A member of a JSON text, also of one that stands inside another.</summary>
    static readonly Regex member = new($$"""(\\*"(?:{{Names}})\\*"\s*:\s*)(?:\\+"[^"\\]*(?:\\*")?|"(?:[^"\\]|\\.)*"?|[^\s,\\}\]"]+)""", Options);

    static readonly Regex parameter = new($"""([?&](?:{Names})=)[^&\s"]*""", Options);

    static readonly Regex mailAddress = new("""[\w.+-]+@[\w-]+(?:\.[\w-]+)+""", Options);

    /// <summary>A text, such as a whole or cut JSON, without the values of its secret members and without mail addresses.</summary>
    public static string Mask(string text) => mailAddress.Replace(parameter.Replace(member.Replace(text, """$1"***" """.TrimEnd()), "$1***"), "***");
}

using System.Text.RegularExpressions;

namespace Vorna;

/// <summary>Blanks what no log may hold.</summary>
public static partial class Secrets
{
    /// <summary>A JSON text, whole or cut, without the values of its secret members.</summary>
    public static string Mask(string json) => SecretMember().Replace(json, """$1"***" """.TrimEnd());

    [GeneratedRegex("""("(?:[a-z]*token|sign|pass(?:word)?|newPwd|pinCode|verifyCode|smsCode|presignedUrl|e?mail|mobile|ticket)"\s*:\s*)(?:"(?:[^"\\]|\\.)*"?|[^\s,}\]]+)""", RegexOptions.IgnoreCase)]
    private static partial Regex SecretMember();
}

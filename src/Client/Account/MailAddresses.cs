using System.Text.RegularExpressions;

namespace Vorna;

/// <summary>What a mail address must be like.</summary>
public static partial class MailAddresses
{
    /// <returns>The address without the space that has come with it, or null when it can't be one.</returns>
    public static string? Read(string typed) => typed.Trim() is var address && Shape().IsMatch(address) ? address : null;

    [GeneratedRegex(@"^[^@\s]+@[^@\s]+\.[^@\s]+$")]
    private static partial Regex Shape();
}

using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace Vorna;

/// <summary>File names made of what servers say.</summary>
public static class SafeName
{
    const int MostLetters = 80;

    /// <summary>Whether a name can be a file's as it stands: plain letters, digits, dots, dashes, and nothing that leads elsewhere.</summary>
    public static bool IsPlain(string? name) =>
        !string.IsNullOrEmpty(name) && name.Length <= 255 && name.All(IsPlain) && !name.Contains("..") && name != ".";

    /// <summary>The 32 digits of an MD5.</summary>
    public static bool IsChecksum([NotNullWhen(true)] string? text) => text?.Length == 32 && text.All(char.IsAsciiHexDigit);

    static bool IsPlain(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '.' or '_' or '-';

    /// <summary>The file of an address. Addresses that end alike have different files.</summary>
    public static string OfUrl(string url)
    {
        var hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(url)).AsSpan(0, 8));
        var last = url.Split('?', '#')[0].TrimEnd('/').Split('/', '\\')[^1];
        var clean = new string([.. last.Where(IsPlain)]).Replace("..", "");
        return clean.Length == 0 ? hash : $"{hash}-{clean[..Math.Min(clean.Length, MostLetters)]}";
    }
}

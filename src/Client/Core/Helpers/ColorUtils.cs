using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Vorna;

public static partial class ColorUtils
{
    /// <summary>As #RRGGBBAA.</summary>
    public static string ToHex(SKColor color) => $"#{color.Red:X2}{color.Green:X2}{color.Blue:X2}{color.Alpha:X2}";

    /// <summary>From three, four, six or eight digits; anything else is white. The last of four or eight is the alpha.</summary>
    public static SKColor ToColor(string? hex)
    {
        if (hex == null || !HexColor().IsMatch(hex))
            return SKColors.White;
        var digits = hex.TrimStart('#');
        if (digits.Length < 6)
            digits = string.Concat(digits.Select(digit => new string(digit, 2)));
        return new SKColor(Part(0), Part(1), Part(2), digits.Length == 8 ? Part(3) : byte.MaxValue);

        byte Part(int index) => byte.Parse(digits.AsSpan(index * 2, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
    }

    [GeneratedRegex("^#?([0-9a-fA-F]{3,4}|[0-9a-fA-F]{6}|[0-9a-fA-F]{8})$")]
    private static partial Regex HexColor();
}

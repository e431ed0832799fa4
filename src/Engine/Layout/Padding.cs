using System.Globalization;

namespace Vorna.Engine;

/// <summary>Room left free inside the edges; written as one number, two (sides, top and bottom) or four (left, top, right, bottom).</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom) : IParsable<Padding>
{
    public float Width => Left + Right;

    public float Height => Top + Bottom;

    public static Padding Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var padding) ? padding : throw new FormatException("expected one, two or four numbers");

    public static bool TryParse(string? text, IFormatProvider? provider, out Padding padding)
    {
        var numbers = new List<float>();
        foreach (var part in (text ?? "").Split(','))
        {
            if (float.TryParse(part, CultureInfo.InvariantCulture, out var number))
                numbers.Add(number);
        }
        padding = numbers switch
        {
            [var all] => new Padding(all, all, all, all),
            [var sides, var ends] => new Padding(sides, ends, sides, ends),
            [var left, var top, var right, var bottom] => new Padding(left, top, right, bottom),
            _ => default,
        };
        return numbers.Count is 1 or 2 or 4;
    }
}

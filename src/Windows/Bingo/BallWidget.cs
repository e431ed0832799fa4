using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A ball with its letter and number.</summary>
public sealed class BallWidget : Component
{
    const int NumbersOfLetter = 15;

    static readonly string[] colours = ["#1C6DD8", "#D32F3F", "#6B3BD6", "#1B9A52", "#E58E12"];

    [Bind] readonly Image ball = null!;
    [Bind] readonly Text letter = null!;
    [Bind] readonly Text number = null!;

    public void Set(int num)
    {
        var column = Math.Clamp((num - 1) / NumbersOfLetter, 0, colours.Length - 1);
        ball.Sprite = Pictures.Load($"Textures/Look/ball-{"bingo"[column]}");
        letter.Content = "BINGO"[column].ToString();
        letter.Color = StyleSheet.Colour(colours[column]);
        number.Content = num.ToString(CultureInfo.InvariantCulture);
    }
}

using Xclient;

namespace Vorna;

/// <summary>
/// The wheel of numbers that turns for all rooms. Everything about it follows from the clock, so that whoever looks at it sees the same, and it costs nothing while nobody
/// looks.
/// </summary>
public static class GuessWheel
{
    public const int Numbers = 37, Areas = 8;

    /// <summary>How long each phase takes, in seconds.</summary>
    static readonly int[] phases = [18, 5, 2, 5, 3];

    public const int Second = 1000, Cycle = 33, BetTime = 18, StopsAfter = 25;

    /// <summary>What can be put on a field at once.</summary>
    public static readonly int[] Chips = [10, 50, 100, 500, 1000];

    /// <summary>As they stand round the wheel: red and black take turns.</summary>
    public static readonly int[] Order = [0, .. Enumerable.Range(1, 9).SelectMany(static first => new[] { first, first + 9, first + 18, first + 27 })];

    public static GameNumberColor ColourOf(int number) => number == 0 ? GameNumberColor.Green : (number - 1) / 9 % 2 == 0 ? GameNumberColor.Red : GameNumberColor.Black;

    /// <summary>The fields are 0, three dozens, odd, even, red and black. At 0 only the first wins.</summary>
    public static bool Wins(int area, int number) => area switch
    {
        1 => number == 0,
        >= 2 and <= 4 => number != 0 && (number - 1) / 12 == area - 2,
        5 => number % 2 == 1,
        6 => number != 0 && number % 2 == 0,
        7 => ColourOf(number) == GameNumberColor.Red,
        8 => ColourOf(number) == GameNumberColor.Black,
        _ => false,
    };

    /// <summary>What comes back for each diamond on a field that wins, the stake included.</summary>
    public static int MultipleOf(int area) => area switch { 1 => 36, <= 4 => 3, _ => 2 };

    /// <param name="time">Milliseconds since 1970.</param>
    public static long RoundAt(long time) => time / (Cycle * Second);

    public static long BeginOf(long round) => round * Cycle * Second;

    /// <summary>The phase, and the seconds that are left of it: never 0.</summary>
    public static (GuessGameState Phase, int Left) PhaseAt(long time)
    {
        var passed = time % (Cycle * Second);
        for (var phase = 0; ; passed -= phases[phase++] * Second)
            if (passed < phases[phase] * Second)
                return ((GuessGameState)phase, (int)((phases[phase] * Second - passed + Second - 1) / Second));
    }
}

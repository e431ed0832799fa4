namespace Vorna.Engine;

/// <summary>
/// Which way the screen is read. From right to left the layout is mirrored; <c>mirror="false"</c> on a node keeps what is inside it as it is,
/// and <c>mirror="true"</c> below it mirrors again.
/// </summary>
public static class Direction
{
    static readonly AppStatic<State> state = new(() => new State());

    public static bool RightToLeft
    {
        get => state.Value.RightToLeft;
        set
        {
            if (state.Value.RightToLeft == value)
                return;
            state.Value.RightToLeft = value;
            state.Value.Changed?.Invoke();
        }
    }

    public static event Action? Changed
    {
        add => state.Value.Changed += value;
        remove => state.Value.Changed -= value;
    }

    /// <summary>Invisible signs round what was filled into a sentence. They are the game's own; what players write has none.</summary>
    public const char Apart = '\u2068', EndOfApart = '\u2069';

    /// <summary>An invisible sign: the sentence after it is read like the screen, whatever name it begins with.</summary>
    public static char Sign => SignOf(RightToLeft);

    public static char SignOf(bool fromRight) => fromRight ? '\u200F' : '\u200E';

    /// <summary>Whether a text is read from right to left; its first letter decides, or the <see cref="Sign"/> before it.</summary>
    public static bool IsFromRight(string text)
    {
        foreach (var letter in text)
        {
            if (letter is '\u200E' or '\u200F')
                return letter is '\u200F';
            if (char.IsLetter(letter))
                return IsFromRight(letter);
        }
        return false;
    }

    public static bool HasLetters(string text, bool fromRight)
    {
        foreach (var letter in text)
        {
            if (char.IsLetter(letter) && IsFromRight(letter) == fromRight)
                return true;
        }
        return false;
    }

    /// <summary>Whether letters of both directions stand in it.</summary>
    public static bool IsMixed(string text) => HasLetters(text, fromRight: true) && HasLetters(text, fromRight: false);

    internal static bool IsFromRight(char letter) => letter is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFEFC';

    sealed class State
    {
        public bool RightToLeft;
        public Action? Changed;
    }
}

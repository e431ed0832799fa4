using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Fills the numbered placeholders of texts that come from translators and servers, also those with <see cref="CountedWords"/>.
/// Words, such as people's names, are shown as they were written; only <see cref="Marked"/> ones keep their markup.
/// </summary>
public static class TextFormat
{
    /// <summary>The filled text; one with a stray brace or too few arguments is shown as it stands.</summary>
    public static string Fill(string text, params object?[]? arguments)
    {
        if (arguments is not { Length: > 0 })
            return text;
        try
        {
            var filled = Format(text, arguments, Text.Literal);
            if (!Direction.IsMixed(filled))
                return filled;
            var isFromRight = IsReadFromRight(text);
            return Direction.SignOf(isFromRight) + Format(text, arguments, words => Apart(Text.Literal(words), isFromRight));
        }
        catch (FormatException)
        {
            Log.Warning(Wiring.FaultOfCaller($"Text can't be filled with {arguments.Length} arguments: {text}"));
            return text;
        }
    }

    static string Format(string text, object?[] arguments, Func<string, string> write) =>
        string.Format(CountedWords.Provider, text, [.. arguments.Select(argument => argument is string words ? write(words) : argument)]);

    /// <summary>A sentence is read in the direction of its own language, whatever names it has and however long they are; without words of its own like the screen.</summary>
    static bool IsReadFromRight(string text) => Direction.HasLetters(text, fromRight: true) || (Direction.RightToLeft && !Direction.HasLetters(text, fromRight: false));

    /// <summary>A name that is read the other way takes nothing of the sentence with it, and keeps its own order. "12.5K" belongs to the words that it counts.</summary>
    static string Apart(string words, bool isFromRight) => Direction.HasLetters(words, !isFromRight) && !char.IsAsciiDigit(words[0])
        ? $"{Direction.Apart}{words.Replace($"{Direction.Apart}", "").Replace($"{Direction.EndOfApart}", "")}{Direction.EndOfApart}" : words;
}

/// <summary>Words with the game's own markup, to be filled into a text.</summary>
public readonly record struct Marked(string Text)
{
    public override string ToString() => Text;
}

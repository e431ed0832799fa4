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
            return Directed(string.Format(CountedWords.Provider, text, [.. arguments.Select(argument => argument is string words ? Text.Literal(words) : argument)]), text);
        }
        catch (FormatException)
        {
            Log.Warning($"Text can't be filled with {arguments.Length} arguments: {text}");
            return text;
        }
    }

    /// <summary>A sentence is read in the direction of its own language, whatever names it has and however long they are; without words of its own like the screen.</summary>
    static string Directed(string filled, string text)
    {
        if (!Direction.IsMixed(filled))
            return filled;
        var isFromRight = Direction.HasLetters(text, fromRight: true) || (Direction.RightToLeft && !Direction.HasLetters(text, fromRight: false));
        return Direction.SignOf(isFromRight) + filled;
    }
}

/// <summary>Words with the game's own markup, to be filled into a text.</summary>
public readonly record struct Marked(string Text)
{
    public override string ToString() => Text;
}

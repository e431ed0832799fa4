using Vorna.Engine;

namespace Vorna;

/// <summary>Fills the numbered placeholders of texts that come from translators and servers, also those with <see cref="CountedWords"/>.</summary>
public static class TextFormat
{
    /// <summary>The filled text; one with a stray brace or too few arguments is shown as it stands.</summary>
    public static string Fill(string text, params object?[]? arguments)
    {
        if (arguments is not { Length: > 0 })
            return text;
        try
        {
            return string.Format(CountedWords.Provider, text, arguments);
        }
        catch (FormatException)
        {
            Log.Warning($"Text can't be filled with {arguments.Length} arguments: {text}");
            return text;
        }
    }
}

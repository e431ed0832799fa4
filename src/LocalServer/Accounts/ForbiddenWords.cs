namespace Vorna.LocalServer;

/// <summary>Words that no name and no notice may hold, such as those by which somebody would pass for one of the house. The clients know the same list.</summary>
[Service]
public sealed class ForbiddenWords(ServerOptions options)
{
    const string ForNames = "1";

    readonly Lazy<string[]> words = new(() =>
    [
        .. from word in StoreFile.Read<List>(options, "sentiWords.json", Path.Combine("Resources", "Txts"))?.Data ?? []
           where word.WordType == ForNames && word.KeyWork.Length > 0
           select word.KeyWork,
    ]);

    /// <summary>Letters that nobody sees hide nothing.</summary>
    public bool AreIn(string text) => VisibleText.Of(text) is var seen && Array.Exists(words.Value, word => seen.Contains(word, StringComparison.Ordinal));

    sealed record List(Word[] Data);

    sealed record Word(string KeyWork, string WordType);
}

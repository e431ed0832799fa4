using System.Text.Json.Serialization;

namespace Vorna.LocalServer;

/// <summary>
/// Words that no name and no notice may hold, such as those by which somebody would pass for one of the house, and those that are rude in a chat. The clients know the same list.
/// </summary>
[Service]
public sealed class ForbiddenWords(ServerOptions options)
{
    const string ForNames = "1", ForChats = "2";

    readonly Lazy<ILookup<string, string>> words = new(() =>
        (DataFile.Read<List>(options, "Resources/Txts/sentiWords.json")?.Data ?? []).Where(static word => word.KeyWork.Length > 0).ToLookup(static word => word.WordType, static word => word.KeyWork));

    public bool AreIn(string text) => Have(ForNames, text);

    public bool AreInChat(string line) => Have(ForChats, line);

    /// <summary>Neither capitals nor letters that nobody sees hide a word.</summary>
    bool Have(string kind, string text) => VisibleText.Of(text) is var seen && words.Value[kind].Any(word => seen.Contains(word, StringComparison.OrdinalIgnoreCase));

    [JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Skip)]
    sealed record List(Word[] Data);

    sealed record Word(string KeyWork, string WordType);
}

using System.Text.Json.Nodes;

namespace Vorna;

/// <summary>What a page asks of the window that shows it.</summary>
/// <param name="Path">The name of the request; its case does not matter.</param>
public sealed record PageMessage(string Path, IReadOnlyDictionary<string, string> Args)
{
    public string this[string name] => Args.GetValueOrDefault(name, "");

    public bool Is(string path) => Path.Equals(path, StringComparison.OrdinalIgnoreCase);

    /// <summary>Words that belong together. A page writes them as one JSON text, or each as a word of the message.</summary>
    public JsonObject? Read(string name) => Args.ContainsKey(name)
        ? JsonText.Read<JsonObject>(this[name])
        : new JsonObject(Args.Select(static word => KeyValuePair.Create<string, JsonNode?>(word.Key, word.Value)));
}

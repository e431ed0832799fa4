using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>Values kept as JSON: one that does not parse falls back to its default, and is logged.</summary>
static class StoredJson
{
    public static T? Read<T>(string text, string? defaultValue)
    {
        text = text.Replace("\uFEFF", "");
        if (text.Length == 0)
            return default;
        try
        {
            return Parse<T>(text);
        }
        catch (JsonException x)
        {
            Log.Exception(x, $"stored {typeof(T).Name}");
            return string.IsNullOrEmpty(defaultValue) ? default : Parse<T>(defaultValue);
        }
    }

    public static void Write<T>(T value, Action<string> store) => Guard.Run($"storing {typeof(T).Name}", () => store(JsonSerializer.Serialize(value, Utils.JsonSerializerOptions)));

    static T? Parse<T>(string text) => JsonSerializer.Deserialize<T>(text, Utils.JsonSerializerOptions);
}

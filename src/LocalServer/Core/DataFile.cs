using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vorna.LocalServer;

/// <summary>What the features know from assets: what is sold, said and drawn, and how often.</summary>
static class DataFile
{
    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        IncludeFields = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>Nothing when there is no such file.</summary>
    /// <param name="name">Its path in assets, like "Rooms/club.json".</param>
    public static T? Read<T>(ServerOptions options, string name) where T : class
    {
        var file = Path.Combine(options.AssetsFolder, name);
        if (!File.Exists(file))
        {
            Wiring.Fault($"assets/{name} is missing");
            return null;
        }
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(file), format);
        }
        catch (JsonException fault)
        {
            throw new JsonException($"assets/{name}, line {fault.LineNumber + 1}: {fault.Message}", fault);
        }
    }
}

using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vorna.LocalServer;

/// <summary>Clients also send an empty text for a number that there is not.</summary>
sealed class LooseNumber : JsonConverter<long>
{
    public override long Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.String when string.IsNullOrEmpty(reader.GetString()) => 0,
        JsonTokenType.String => long.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out var number) ? number : throw new JsonException(),
        _ => reader.GetInt64(),
    };

    public override void Write(Utf8JsonWriter writer, long value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}

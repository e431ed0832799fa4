using System.Text.Json.Serialization;

namespace Vorna;

/// <summary>When and for which servers the client was built.</summary>
public sealed class BuildConfig
{
    public string BuildTime = "";

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public ServerType BuildEnv = ServerType.RELEASE;
}

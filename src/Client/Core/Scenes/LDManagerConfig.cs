using System.Text.Json.Serialization;

namespace Vorna;

/// <summary>Which managers live only while their scene is open.</summary>
public sealed class LDManagerConfig
{
    public List<SceneLoaderData> dynamicsManager = [];
}

public sealed class SceneLoaderData
{
    [JsonConverter(typeof(JsonStringEnumConverter))]
    public SceneStateType type;

    /// <summary>Names of components, in the order of their creation.</summary>
    public List<string> CommpomentsName = [];
}

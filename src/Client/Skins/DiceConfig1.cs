using System.Text.Json.Nodes;

namespace Vorna;

public enum DiceSpineType
{
    /// <summary>Doubles are celebrated as usual.</summary>
    Normal = 0,

    /// <summary>With an effect of the dice's own.</summary>
    FreeStyle = 5,
}

/// <summary>How dice of a skin celebrate a double.</summary>
public sealed class DiceConfig1
{
    public DiceSpineType showType { get; }

    /// <summary>Which of the effect's animations are played.</summary>
    public bool[] useSpineVfxs { get; } = [];

    public DiceConfig1()
    {
    }

    public DiceConfig1(JsonNode config)
    {
        showType = (DiceSpineType)config["showType"].ToInt32();
        useSpineVfxs = [.. (config["useSpineVfxs"] as JsonArray ?? []).Select(part => part.ToBoolean())];
    }
}

/*
 * Reads the star sign table from its packaged asset on first use and looks signs up by key, giving
 * null for an unknown key or when no table was loaded.
 */
using GameHall;

namespace Vorna;

public sealed class Constellation
{
    public string Name = "";
    public string Born = "";
    public string Icon = "";
    public ConstellationType ConstellationType;
    public int Order;
}

/// <summary>The star signs, by their names in lower case.</summary>
public sealed class ConstellationLoader : BaseJsonLoader<ConstellationLoader, Dictionary<string, Constellation>>
{
    protected override string assetPath => "Txts/constellation";

    public Constellation? GetItem(string key) => values?.GetValueOrDefault(key);
}

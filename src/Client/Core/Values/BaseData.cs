using System.Text.Json.Nodes;

namespace NetDataParse;

/// <summary>
/// A model that the server fills. Each of its values has a name in the server's answer, and tells by itself when it has changed; the model
/// tells when anything has.
/// </summary>
public abstract class BaseData
{
    readonly OrderedDictionary<string, BaseData> _maps = [];

    public Action<BaseData>? OnBaseDataValueChanged { get; set; }

    /// <summary>Where the model stands in a list.</summary>
    public virtual int GetCompareValue() => 0;

    /// <summary>A model names its values in its constructor, each once.</summary>
    protected void RegisterNumber(string key, BaseData child) => _maps.Add(key, child);

    /// <summary>Takes what an answer says. What it doesn't mention stays; no answer at all sets everything back.</summary>
    /// <param name="op">For lists: "replace" brings one item anew.</param>
    /// <returns>Whether anything has changed.</returns>
    public virtual bool ParseData(JsonNode? jsonData, string op = "")
    {
        var hasChanged = jsonData == null ? ResetData() : Take(jsonData as JsonObject ?? [], op);
        if (hasChanged)
            OnBaseDataValueChanged?.Invoke(this);
        return hasChanged;
    }

    bool Take(JsonObject answer, string op)
    {
        var hasChanged = false;
        foreach (var (key, child) in _maps)
        {
            if (answer.TryGetPropertyValue(key, out var value))
                hasChanged |= child.ParseData(value, op);
        }
        return hasChanged;
    }

    public virtual bool ResetData()
    {
        var hasChanged = false;
        foreach (var child in _maps.Values)
            hasChanged |= child.ResetData();
        return hasChanged;
    }
}

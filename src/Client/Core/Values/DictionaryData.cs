using System.Text.Json.Nodes;

namespace NetDataParse;

/// <summary>Models by their names in the server's answer.</summary>
public sealed class DictionaryData<T> : BaseData where T : BaseData, new()
{
    readonly OrderedDictionary<string, T> items = [];

    public IReadOnlyDictionary<string, T> Items => items;

    public Action<T>? OnDicValueAddChanged { get; set; }

    public Action<T>? OnDicValueRemoveChanged { get; set; }

    public Action<DictionaryData<T>>? OnDicClearChanged { get; set; }

    public override bool ParseData(JsonNode? jsonData, string op = "")
    {
        if (jsonData is not JsonObject answer)
        {
            if (jsonData == null && items.Count > 0)
            {
                OnDicClearChanged?.Invoke(this);
                items.Clear();
            }
            return false;
        }
        foreach (var gone in items.Keys.Where(name => !answer.ContainsKey(name)).ToArray())
        {
            OnDicValueRemoveChanged?.Invoke(items[gone]);
            items.Remove(gone);
        }
        var hasChanged = false;
        foreach (var (name, value) in answer)
        {
            if (items.TryGetValue(name, out var known))
            {
                hasChanged |= known.ParseData(value, op);
                continue;
            }
            var item = new T();
            item.ParseData(value, op);
            OnDicValueAddChanged?.Invoke(item);
            items[name] = item;
        }
        return hasChanged;
    }
}

using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Vorna;

/// <summary>A list of the whole device, stored only when it is told to.</summary>
public sealed class KeyChain<Value>(string key) : IEnumerable<Value>
{
    List<Value> values = [];

    /// <summary>It was read from the settings.</summary>
    public bool valueFlag { get; private set; }

    public int length => values.Count;

    /// <summary>What is stored, or an empty chain.</summary>
    public static KeyChain<Value> Load(string key)
    {
        var chain = new KeyChain<Value>(key);
        if (!Contains(key))
            return chain;
        chain.values = StoredJson.Read<List<Value>>(PlayerPrefs.GetString(key), "[]") ?? [];
        chain.valueFlag = true;
        return chain;
    }

    public static bool Contains(string key) => PlayerPrefs.HasKey(key);

    public IEnumerator<Value> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Add(Value v) => values.Add(v);

    /// <summary>Replaces the first match, or adds the new value when there is none.</summary>
    public void Set(Predicate<Value> func, Func<Value> fucNew)
    {
        if (TryGetIndex(func, out var index))
            values[index] = fucNew();
        else
            Add(fucNew());
    }

    public bool TryGet(Predicate<Value> func, [MaybeNullWhen(false)] out Value value)
    {
        var found = TryGetIndex(func, out var index);
        value = found ? values[index] : default;
        return found;
    }

    public bool TryGetIndex(Predicate<Value> func, out int index)
    {
        index = values.FindIndex(func);
        return index >= 0;
    }

    public bool Contains(Predicate<Value> func) => values.Exists(func);

    public bool Contains(Value v) => values.Contains(v);

    public bool Remove(Predicate<Value> func)
    {
        if (!TryGetIndex(func, out var index))
            return false;
        values.RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index) => values.RemoveAt(index);

    public void Clear() => values.Clear();

    public void Save() => StoredJson.Write(values, text => PlayerPrefs.SetString(key, text));
}

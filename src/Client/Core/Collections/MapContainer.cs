/*
 * Wraps an ordered dictionary so that values can be reached by key or by position. Add refuses a
 * known key and logs an error, while Set and the indexer overwrite it in place.
 * MapContainerInstance adds one shared instance for each derived class.
 */
using System.Collections;
using Vorna.Engine;

namespace Vorna;

/// <summary>A map that also knows the order in which its keys came. A replaced value keeps its place.</summary>
public class MapContainer<Key, Value> : IEnumerable<KeyValuePair<Key, Value>> where Key : notnull
{
    readonly OrderedDictionary<Key, Value> entries = [];

    public Value? this[Key key]
    {
        // Goes through the virtual Get, as the setter does through Set, so an override also
        // governs the indexer.
        get => Get(key);
        set => Set(key, value!);
    }

    public bool isEmpty => entries.Count == 0;

    public int count => entries.Count;

    /// <summary>
    /// A live view, not a copy: copy it before removing keys in a loop.
    /// </summary>
    public IReadOnlyList<Key> GetKeys => entries.Keys;

    public virtual bool Has(Key key) => entries.ContainsKey(key);

    /// <summary>A key that is there already is refused.</summary>
    public virtual void Add(Key key, Value value)
    {
        if (Has(key))
            Log.Error($"重复添加 key :{key}");
        else
            entries.Add(key, value);
    }

    public virtual void Remove(Key key)
    {
        if (Has(key))
            entries.Remove(key);
    }

    public virtual void Clear() => entries.Clear();

    public virtual void Set(Key key, Value value) => entries[key] = value;

    /// <summary>
    /// A missing key gives the default value, which looks the same as a stored default; Has tells
    /// them apart.
    /// </summary>
    public virtual Value? Get(Key key) => entries.GetValueOrDefault(key);

    public virtual Value? GetByIndex(int index) => index >= 0 && index < entries.Count ? entries.GetAt(index).Value : default;

    public virtual int IndexOf(Key key) => entries.IndexOf(key);

    /// <summary>The value, made and stored when there is none.</summary>
    public virtual Value MustGet(Key key, Func<Value> factory)
    {
        // A stored null counts as present, so the factory does not run again for it.
        if (entries.TryGetValue(key, out var value))
            return value;
        value = factory();
        // Set rather than Add, so a value the factory itself stored under this key is overwritten
        // instead of causing a refusal.
        Set(key, value);
        return value;
    }

    public List<Value> ToValueList() => [.. entries.Values];

    public IEnumerator<KeyValuePair<Key, Value>> GetEnumerator() => entries.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>One that exists once.</summary>
public class MapContainerInstance<T, Key, Value> : MapContainer<Key, Value>
    where T : MapContainerInstance<T, Key, Value>, new()
    where Key : notnull
{
    /// <summary>
    /// T is the derived class itself, so each one gets its own static field and its own instance.
    /// </summary>
    static readonly AppStatic<T> only = new(static () => new T());

    public static T instance => only.Value;
}

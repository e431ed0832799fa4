/*
 * Extends Dictionary in two ways: NDictionary keeps its keys in a sortable list, and
 * MultiKeyDictionary creates inner maps on demand. NDictionary leaves the values in the base class
 * and updates KeyOrder beside them. Its members hide the base ones and are not virtual, so calls
 * must go through the NDictionary type to keep both in step.
 */
namespace Vorna;

/// <summary>A map whose keys have an order of their own, which can be sorted.</summary>
public sealed class NDictionary<TKey, TValue>(IComparer<TKey>? comparer = null) : Dictionary<TKey, TValue> where TKey : IComparable<TKey>
{
    readonly IComparer<TKey> defaultSort = comparer ?? Comparer<TKey>.Default;

    /// <summary>
    /// Must hold the same keys as the dictionary, each once; callers may reorder it but not add or
    /// remove.
    /// </summary>
    public List<TKey> KeyOrder { get; } = [];

    public new TValue this[TKey key]
    {
        get => base[key];
        set => Add(key, value);
    }

    /// <summary>Replaces the value of a key that is there already.</summary>
    public new void Add(TKey k, TValue v)
    {
        // Checked before the write, since afterwards the key would always be found. A new key goes
        // to the end, even after a sort.
        if (!ContainsKey(k))
            KeyOrder.Add(k);
        base[k] = v;
    }

    public new void Remove(TKey k)
    {
        base.Remove(k);
        KeyOrder.Remove(k);
    }

    public new void Clear()
    {
        base.Clear();
        KeyOrder.Clear();
    }

    public void Sort() => KeyOrder.Sort(defaultSort);

    public void Sort(Comparison<TKey> comparison) => KeyOrder.Sort(comparison);

    public void Sort(IComparer<TKey> comparer) => KeyOrder.Sort(comparer);

    public TValue? First => GetValueByIndex(0, false);

    public TValue? Last => GetValueByIndex(KeyOrder.Count - 1, false);

    /// <summary>
    /// Compares with CompareTo, not with the comparer given for sorting; a missing key gives -1.
    /// </summary>
    public int IndexOf(TKey key) => KeyOrder.FindIndex(known => known.CompareTo(key) == 0);

    public TValue? GetValueByIndex(int index, bool sort)
    {
        // The new order stays after the call and also changes First, Last and enumeration.
        if (sort)
            Sort();
        return index >= 0 && index < KeyOrder.Count && TryGetValue(KeyOrder[index], out var value) ? value : default;
    }

    public new IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator()
    {
        // Walks by index and rereads the count, so keys appended during the loop are visited too.
        for (var i = 0; i < KeyOrder.Count; i++)
            yield return KeyValuePair.Create(KeyOrder[i], base[KeyOrder[i]]);
    }
}

/// <summary>A map of maps. Reading a first key that is not there makes an empty map for it.</summary>
public sealed class MultiKeyDictionary<T1, T2, T3> : Dictionary<T1, Dictionary<T2, T3>>
    where T1 : notnull
    where T2 : notnull
{
    public new Dictionary<T2, T3> this[T1 key1]
    {
        get
        {
            if (!TryGetValue(key1, out var inner))
                base[key1] = inner = [];
            return inner;
        }
        set => base[key1] = value;
    }

    /// <summary>
    /// TryGetValue instead of the indexer, which would add an empty inner map just by being asked.
    /// </summary>
    public bool ContainsKey(T1 key1, T2 key2) => TryGetValue(key1, out var inner) && inner.ContainsKey(key2);
}

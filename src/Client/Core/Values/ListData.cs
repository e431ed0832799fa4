using System.Text.Json.Nodes;

namespace NetDataParse;

/// <summary>A model that stands in a list, and knows itself in the server's answer.</summary>
public interface IListBaseData
{
    object GetValue();

    bool IsEqual(JsonNode? jsonData);
}

/// <summary>A list that the server fills. What an answer names again stays the same object; what it doesn't name any more goes.</summary>
public sealed class ListData<T> : BaseData where T : BaseData, IListBaseData, new()
{
    readonly List<T> list = [];

    /// <summary>Something in it has changed, or is new.</summary>
    public Action<ListData<T>>? OnListValueChanged { get; set; }

    public Action<T>? OnListValueAddChanged { get; set; }

    public Action? OnListValueRemoveChanged { get; set; }

    public Action<ListData<T>>? OnListClearChanged { get; set; }

    /// <summary>In the order of their values.</summary>
    public List<T> GetList()
    {
        list.Sort(static (one, other) => one.GetCompareValue().CompareTo(other.GetCompareValue()));
        return list;
    }

    public List<T> GetNormalList() => list;

    public void AddData(T item)
    {
        list.Add(item);
        OnListValueAddChanged?.Invoke(item);
    }

    public void RemoveData(T item)
    {
        list.Remove(item);
        OnListValueRemoveChanged?.Invoke();
    }

    public void ClearData()
    {
        list.Clear();
        OnListClearChanged?.Invoke(this);
    }

    public override bool ResetData()
    {
        if (list.Count == 0)
            return false;
        foreach (var item in list)
            item.ResetData();
        ClearData();
        return true;
    }

    /// <param name="op">"replace" brings one item anew, and leaves the others.</param>
    public override bool ParseData(JsonNode? jsonData, string op = "")
    {
        if (jsonData == null)
            return ResetData();
        if (op == "replace")
            return list.Find(item => item.IsEqual(jsonData))?.ParseData(jsonData, op) == true;
        if (jsonData is not JsonArray items)
            return false;
        var (kept, added, hasChanged) = (new List<T>(), new List<T>(), false);
        foreach (var json in items)
        {
            if (list.Find(item => item.IsEqual(json)) is { } known)
            {
                hasChanged |= known.ParseData(json, op);
                kept.Add(known);
                continue;
            }
            var item = new T();
            item.ParseData(json, op);
            OnListValueAddChanged?.Invoke(item);
            added.Add(item);
            hasChanged = true;
        }
        var before = list.Count;
        list.Clear();
        list.AddRange([.. kept, .. added]);
        if (before != kept.Count)
            OnListValueRemoveChanged?.Invoke();
        if (hasChanged)
            OnListValueChanged?.Invoke(this);
        return hasChanged;
    }
}

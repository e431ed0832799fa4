namespace Vorna;

/// <summary>The marks that show where something new waits. Whoever changes what a mark stands for says so here.</summary>
public sealed class RedDotManager : SingletonTemplate<RedDotManager>
{
    readonly Dictionary<RedDotType, List<RedDotItem>> items = [];

    public static RedDotManager Instance => Inst;

    public void RegisterRedDot(IEnumerable<RedDotType> types, RedDotItem item)
    {
        foreach (var type in types)
        {
            if (!items.TryGetValue(type, out var list))
                items[type] = list = [];
            list.Add(item);
        }
    }

    public void UnRegisterRedDot(RedDotItem item)
    {
        foreach (var list in items.Values)
            list.Remove(item);
    }

    /// <summary>What waits behind a mark of several kinds.</summary>
    /// <param name="tag">What the mark stands for, where a kind has several: a friend, a pack.</param>
    public NewThings Check(IEnumerable<RedDotType> types, string tag = "") => types.Aggregate(default(NewThings), (all, type) => all + Check(type, tag));

    public NewThings Check(RedDotType type, string tag = "") => RedDotConditions.All.TryGetValue(type, out var condition) ? condition(tag) : default;

    /// <param name="count">What marks say that show neither their own number nor none.</param>
    public void NotifyAll(RedDotType type, int count = 0)
    {
        // A mark can come or go while another one is told.
        if (items.TryGetValue(type, out var marks))
            foreach (var mark in marks.ToArray())
                mark.OnNotified(count);
    }
}

/// <summary>Whether something new waits, and how much of it is counted.</summary>
public readonly record struct NewThings(bool AreThere, int Count = 0)
{
    public static implicit operator NewThings(bool areThere) => new(areThere);

    public static implicit operator NewThings(int count) => new(count > 0, count);

    public static NewThings operator +(NewThings one, NewThings other) => new(one.AreThere || other.AreThere, one.Count + other.Count);
}

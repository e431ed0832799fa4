namespace Vorna;

/// <summary>Gives out the smallest item first. Queued items can be searched and taken out.</summary>
public sealed class PriorityQueue<T> where T : IComparable<T>
{
    // A heap: the children of an item lie at twice its index plus one and plus two, and none is smaller than it.
    readonly List<T> data = [];

    public int Count => data.Count;

    public bool IsEmpty => data.Count == 0;

    public void Enqueue(T item)
    {
        data.Add(item);
        SiftUp(data.Count - 1);
    }

    public T Dequeue()
    {
        var first = Peek();
        RemoveAt(0);
        return first;
    }

    public T Peek() => IsEmpty ? throw new InvalidOperationException("Queue is empty") : data[0];

    public bool Contains(T item) => data.Contains(item);

    public void Remove(T item)
    {
        var index = data.IndexOf(item);
        if (index >= 0)
            RemoveAt(index);
    }

    /// <summary>In the heap's order, not sorted.</summary>
    public List<T> ToList() => [.. data];

    public T? Find(Predicate<T> predicate) => data.Find(predicate);

    public void Clear() => data.Clear();

    void RemoveAt(int index)
    {
        data[index] = data[^1];
        data.RemoveAt(data.Count - 1);
        if (index == data.Count)
            return;
        if (IsSmaller(index, Parent(index)))
            SiftUp(index);
        else
            SiftDown(index);
    }

    void SiftUp(int index)
    {
        for (; index > 0 && IsSmaller(index, Parent(index)); index = Parent(index))
            Swap(index, Parent(index));
    }

    void SiftDown(int index)
    {
        for (var child = 2 * index + 1; child < data.Count; child = 2 * index + 1)
        {
            if (child + 1 < data.Count && IsSmaller(child + 1, child))
                child++;
            if (!IsSmaller(child, index))
                return;
            Swap(index, child);
            index = child;
        }
    }

    static int Parent(int index) => (index - 1) / 2;

    bool IsSmaller(int index, int other) => data[index].CompareTo(data[other]) < 0;

    void Swap(int index, int other) => (data[index], data[other]) = (data[other], data[index]);
}

namespace ChatRoom;

/// <summary>Hands the items of a list to a step that takes its time, one after the other: the step says when it is done.</summary>
public sealed class OneByOne<T>
{
    T[]? values;
    Action<T, Action>? callback;
    int index;

    public void Set(IEnumerable<T> list, Action<T, Action> callback) => (values, this.callback, index) = ([.. list], callback, 0);

    public void Execute()
    {
        if (values != null && callback != null && index < values.Length)
            callback(values[index++], Execute);
    }
}

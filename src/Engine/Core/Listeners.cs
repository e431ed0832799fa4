/*
 * Keeps handlers in an array and calls them in the order they were added, on the thread that
 * invokes. The class without an argument wraps its handlers and hands them to the generic one.
 * Each change puts a new array in place of the old one.
 */
namespace Vorna.Engine;

/// <summary>Who wants to hear of a widget's event. A failing listener does not keep the others from being called.</summary>
public sealed class Listeners : IEvent<Action>
{
    readonly Listeners<Nothing> calls = new();

    public int Count => calls.Count;

    /// <summary>
    /// The wrapper is a new delegate unknown to the caller, so the call itself serves as the key
    /// for Remove.
    /// </summary>
    public void Add(Action call) => calls.Add(call, _ => call());

    public void Remove(Action call) => calls.Remove(call);

    void IEvent<Action>.AddListener(Action? handler) => Add(handler!);

    void IEvent<Action>.RemoveListener(Action? handler) => Remove(handler!);

    public void Clear() => calls.Clear();

    public void Invoke() => calls.Invoke(default);

    readonly struct Nothing;
}

/// <inheritdoc cref="Listeners"/>
public sealed class Listeners<T> : IEvent<Action<T>>
{
    (object Key, Action<T> Call)[] calls = [];

    public int Count => calls.Length;

    public void Add(Action<T> call) => Add(call, call);

    internal void Add(object key, Action<T> call) => calls = [.. calls, (key, call)];

    public void Remove(Action<T> call) => Remove((object)call);

    internal void Remove(object key)
    {
        // Delegates with equal target and method match. Of A, B, A the last A goes; an unknown key
        // changes nothing.
        var at = Array.FindLastIndex(calls, entry => entry.Key.Equals(key));
        if (at >= 0)
            calls = [.. calls[..at], .. calls[(at + 1)..]];
    }

    void IEvent<Action<T>>.AddListener(Action<T>? handler) => Add(handler!);

    void IEvent<Action<T>>.RemoveListener(Action<T>? handler) => Remove(handler!);

    public void Clear() => calls = [];

    public void Invoke(T value)
    {
        // The loop keeps the array it began with: a handler removed meanwhile is still called, an
        // added one waits for the next Invoke.
        foreach (var (_, call) in calls)
        {
            try
            {
                call(value);
            }
            catch (Exception x)
            {
                Log.Exception(x, $"{call.Target?.GetType().Name}.{call.Method.Name}");
            }
        }
    }
}

/*
 * Keeps the handlers of one event by observer and raises them for a payload of up to four
 * arguments. Register merges each new handler into the observer's single delegate, and Disconnect
 * takes it out again. Each Invoke picks the delegates that fit its arguments and hands them to
 * Raise, which calls them in order, logs failures and says whether any fitted. Stop sets a flag
 * that Raise reads before each observer and clears at its end.
 */
using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

/// <summary>One named event: its observers in the order in which they came, each with its handlers.</summary>
[StackTraceHidden]
sealed class EventLib(string type)
{
    /// <summary>
    /// Observers are told apart by reference, so two that are equal by their own Equals still have
    /// separate entries.
    /// </summary>
    readonly OrderedDictionary<object, Observer> observers = new(ReferenceEqualityComparer.Instance);
    bool stopped;

    /// <param name="File">Where it began to observe.</param>
    readonly record struct Observer(Delegate Handlers, string File, int Line)
    {
        public override string ToString() => $"{PayloadOf(Handlers.GetType())} at {Wiring.PlaceOf(File, Line)}";
    }

    public string EventType => type;

    public int ObserverCount => observers.Count;

    public bool Register(object observer, Delegate handler, string file, int line)
    {
        // An unknown observer gives the default struct, whose Handlers is null; the type check is
        // then skipped and Combine returns the new handler alone.
        var known = observers.GetValueOrDefault(observer).Handlers;
        if (known != null && known.GetType() != handler.GetType())
        {
            Log.Error(Wiring.FaultOfCaller($"事件添加失败! 标志为: {type}的事件类型为：{known.GetType()}，欲添加的事件类型{handler.GetType()}。"));
            return false;
        }
        // Writing to a known key keeps its position, so an observer that adds a second handler
        // stays where it was in the order. The stored place becomes that of the latest call.
        observers[observer] = new Observer(Delegate.Combine(known, handler), file, line);
        return true;
    }

    /// <summary>Without a handler all of the observer's handlers go.</summary>
    public void Disconnect(object observer, Delegate? handler)
    {
        if (!observers.TryGetValue(observer, out var found))
            return;
        var known = found.Handlers;
        if (handler != null && known.GetType() != handler.GetType())
        {
            Log.Error(Wiring.FaultOfCaller($"事件移除失败! 标志为: {type}的事件类型为：{known.GetType()}，欲添加的事件类型{handler.GetType()}。"));
            return;
        }

        // Remove takes out the last match and returns null when nothing is left; the entry then
        // goes, so that ObserverCount counts only observers with handlers.
        var rest = handler == null ? null : Delegate.Remove(known, handler);
        if (rest == null)
            observers.Remove(observer);
        else
            observers[observer] = found with { Handlers = rest };
    }

    /// <summary>
    /// Outside a raise the flag stays set, and the next raise then calls nobody.
    /// </summary>
    public void Stop() => stopped = true;

    public bool Invoke() => Raise(Matching<Action>(), static handlers => handlers());

    public bool Invoke<T>(T arg) => Raise(Matching<Action<T>>(), handlers => handlers(arg));

    public bool Invoke<T, T2>(T arg, T2 arg2) => Raise(Matching<Action<T, T2>>(), handlers => handlers(arg, arg2));

    public bool Invoke<T, T2, T3>(T arg, T2 arg2, T3 arg3) => Raise(Matching<Action<T, T2, T3>>(), handlers => handlers(arg, arg2, arg3));

    public bool Invoke<T, T2, T3, T4>(T arg, T2 arg2, T3 arg3, T4 arg4) =>
        Raise(Matching<Action<T, T2, T3, T4>>(), handlers => handlers(arg, arg2, arg3, arg4));

    public bool Invoke(object? arg, Type argType)
    {
        // The type is known only at run time, so the delegate type is built here and compared
        // exactly: for string, an Action<object> is passed over, though Invoke<string> would reach
        // it.
        var wanted = typeof(Action<>).MakeGenericType(argType);
        return Raise([.. observers.Values.Select(observer => observer.Handlers).Where(handlers => handlers.GetType() == wanted)], handlers => handlers.DynamicInvoke(arg), wanted);
    }

    /// <summary>
    /// Copies the delegates into a new list, so handlers may add or remove observers during the
    /// raise without disturbing the loop.
    /// </summary>
    List<T> Matching<T>() where T : Delegate => [.. observers.Values.Select(observer => observer.Handlers).OfType<T>()];

    bool Raise<T>(List<T> matching, Action<T> call, Type? wanted = null) where T : Delegate
    {
        foreach (var handlers in matching)
        {
            if (stopped)
                break;
            try
            {
                call(handlers);
            }
            catch (Exception x)
            {
                // DynamicInvoke wraps what a handler throws, so the inner exception is preferred.
                // The failing observer's remaining handlers are skipped, and the next observer
                // still gets its turn.
                Debuger.LogException($"Invoke event type : {type} exception:{x.InnerException ?? x}");
            }
        }
        stopped = false;
        if (matching.Count == 0 && observers.Count > 0)
            Log.Error(Wiring.FaultOfCaller($"event \"{type}\" was raised with {PayloadOf(wanted ?? typeof(T))}, but all who listen take {string.Join(", ", observers.Values)}"));
        return matching.Count > 0;
    }

    static string PayloadOf(Type handler) => $"({string.Join(", ", handler.GenericTypeArguments.Select(argument => argument.Name))})";
}

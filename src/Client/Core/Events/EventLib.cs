using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

/// <summary>One named event: its observers in the order in which they came, each with its handlers.</summary>
[StackTraceHidden]
sealed class EventLib(string type)
{
    readonly OrderedDictionary<object, Delegate> observers = new(ReferenceEqualityComparer.Instance);
    bool stopped;

    public string EventType => type;

    public int ObserverCount => observers.Count;

    public bool Register(object observer, Delegate handler)
    {
        var known = observers.GetValueOrDefault(observer);
        if (known != null && known.GetType() != handler.GetType())
        {
            Log.Error($"事件添加失败! 标志为: {type}的事件类型为：{known.GetType()}，欲添加的事件类型{handler.GetType()}。");
            return false;
        }
        observers[observer] = Delegate.Combine(known, handler);
        return true;
    }

    /// <summary>Without a handler all of the observer's handlers go.</summary>
    public void Disconnect(object observer, Delegate? handler)
    {
        if (!observers.TryGetValue(observer, out var known))
            return;
        if (handler != null && known.GetType() != handler.GetType())
        {
            Log.Error($"事件移除失败! 标志为: {type}的事件类型为：{known.GetType()}，欲添加的事件类型{handler.GetType()}。");
            return;
        }

        var rest = handler == null ? null : Delegate.Remove(known, handler);
        if (rest == null)
            observers.Remove(observer);
        else
            observers[observer] = rest;
    }

    public void Stop() => stopped = true;

    public bool Invoke() => Raise(Matching<Action>(), static handlers => handlers());

    public bool Invoke<T>(T arg) => Raise(Matching<Action<T>>(), handlers => handlers(arg));

    public bool Invoke<T, T2>(T arg, T2 arg2) => Raise(Matching<Action<T, T2>>(), handlers => handlers(arg, arg2));

    public bool Invoke<T, T2, T3>(T arg, T2 arg2, T3 arg3) => Raise(Matching<Action<T, T2, T3>>(), handlers => handlers(arg, arg2, arg3));

    public bool Invoke<T, T2, T3, T4>(T arg, T2 arg2, T3 arg3, T4 arg4) =>
        Raise(Matching<Action<T, T2, T3, T4>>(), handlers => handlers(arg, arg2, arg3, arg4));

    public bool Invoke(object? arg, Type argType)
    {
        var wanted = typeof(Action<>).MakeGenericType(argType);
        return Raise([.. observers.Values.Where(handlers => handlers.GetType() == wanted)], handlers => handlers.DynamicInvoke(arg), wanted);
    }

    List<T> Matching<T>() where T : Delegate => [.. observers.Values.OfType<T>()];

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
                Debuger.LogException($"Invoke event type : {type} exception:{x.InnerException ?? x}");
            }
        }
        stopped = false;
        if (matching.Count == 0 && observers.Count > 0)
            Log.Error(Wiring.FaultOfCaller($"event \"{type}\" was raised with {PayloadOf(wanted ?? typeof(T))}, which none of its listeners takes: {string.Join(", ", observers.Values.Select(Name))}"));
        return matching.Count > 0;
    }

    static string Name(Delegate handler) => $"{handler.Method.DeclaringType?.Name}.{handler.Method.Name}{PayloadOf(handler.GetType())}";

    static string PayloadOf(Type handler) => $"({string.Join(", ", handler.GenericTypeArguments.Select(argument => argument.Name))})";
}

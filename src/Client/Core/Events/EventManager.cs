using System.Diagnostics;
using System.Runtime.CompilerServices;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Lets the features tell each other what happened. Typed events are members; a failing handler ends the raise and reaches the raiser.
/// Named events are found by name at run time and keep their handlers by observer; a failing observer is logged, and the others still hear of it.
/// </summary>
[StackTraceHidden]
public sealed partial class EventManager : SingletonTemplate<EventManager>
{
    static readonly AppStatic<Dictionary<string, EventLib>> events = new(() => []);

    public static bool AddEvent(string type, object observer, Action handler, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        AddEventBasic(type, observer, handler, file, line);

    public static bool AddEvent<T>(string type, object observer, Action<T> handler, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        AddEventBasic(type, observer, handler, file, line);

    public static bool AddEvent<T, T2>(string type, object observer, Action<T, T2> handler, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        AddEventBasic(type, observer, handler, file, line);

    public static bool AddEvent<T, T2, T3>(string type, object observer, Action<T, T2, T3> handler, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        AddEventBasic(type, observer, handler, file, line);

    public static bool AddEvent<T, T2, T3, T4>(string type, object observer, Action<T, T2, T3, T4> handler, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        AddEventBasic(type, observer, handler, file, line);

    /// <summary>Says whether the handler was taken: all handlers of one observer for one event have the same parameters.</summary>
    public static bool AddEventBasic(string type, object? observer, Delegate handler, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (observer == null)
        {
            Log.Error("Observer is null!");
            return false;
        }
        if (!events.Value.TryGetValue(type, out var found))
            events.Value[type] = found = new EventLib(type);
        return found.Register(observer, handler, file, line);
    }

    public static void RemoveEvent(string type, object observer, Action handler) => RemoveEventBasic(type, observer, handler);

    public static void RemoveEvent<T>(string type, object observer, Action<T> handler) => RemoveEventBasic(type, observer, handler);

    public static void RemoveEvent<T, T2>(string type, object observer, Action<T, T2> handler) => RemoveEventBasic(type, observer, handler);

    public static void RemoveEvent<T, T2, T3>(string type, object observer, Action<T, T2, T3> handler) => RemoveEventBasic(type, observer, handler);

    public static void RemoveEvent<T, T2, T3, T4>(string type, object observer, Action<T, T2, T3, T4> handler) => RemoveEventBasic(type, observer, handler);

    public static void RemoveEventBasic(string type, object observer, Delegate? handler)
    {
        if (!events.Value.TryGetValue(type, out var found))
            return;
        found.Disconnect(observer, handler);
        if (found.ObserverCount == 0)
            RemoveEvent(type);
    }

    public static void RemoveEvent(string type) => events.Value.Remove(type);

    /// <summary>Drops all handlers of an observer, except those for the named events.</summary>
    public static void RemoveEventObserver(object? observer, ISet<string>? exceptEvents = null)
    {
        if (observer == null)
            return;
        foreach (var (type, found) in events.Value)
        {
            if (exceptEvents?.Contains(type) == true)
                continue;
            found.Disconnect(observer, null);
            if (found.ObserverCount == 0)
                events.Value.Remove(type);
        }
    }

    public static void Clear() => events.Value.Clear();

    /// <summary>Keeps the observers that have not been called yet from hearing of the current raise, or all of them of the next.</summary>
    public static void StopEvent(string type) => Find(type)?.Stop();

    // Raising: the answer says whether anybody listened

    public static bool Invoke(string type) => Find(type)?.Invoke() == true;

    public static bool Invoke<T>(string type, T arg) => Find(type)?.Invoke(arg) == true;

    public static bool Invoke<T, T2>(string type, T arg, T2 arg2) => Find(type)?.Invoke(arg, arg2) == true;

    public static bool Invoke<T, T2, T3>(string type, T arg, T2 arg2, T3 arg3) => Find(type)?.Invoke(arg, arg2, arg3) == true;

    public static bool Invoke<T, T2, T3, T4>(string type, T arg, T2 arg2, T3 arg3, T4 arg4) => Find(type)?.Invoke(arg, arg2, arg3, arg4) == true;

    /// <summary>The event named like a value, as a rule a command of a protocol.</summary>
    public static bool Invoke(object type) => Invoke(type.ToString()!);

    /// <inheritdoc cref="Invoke(object)"/>
    public static bool Invoke<T>(object type, T arg) => Invoke(type.ToString()!, arg);

    /// <summary>
    /// Reaches the handlers whose one parameter is exactly of the given type. Name the last argument in the call (<c>argType:</c>):
    /// otherwise the compiler takes the raise with two arguments.
    /// </summary>
    public static bool Invoke(string type, object? arg, Type argType) => Find(type)?.Invoke(arg, argType) == true;

    static EventLib? Find(string type) => string.IsNullOrEmpty(type) ? null : events.Value.GetValueOrDefault(type);

    /// <summary>Tells an open window something; when it is not open, nobody hears of it.</summary>
    public void dispatchUIEvents(UIData data, object key, object?[]? paras = null) => onUIEvents.Invoke(data.name, key, paras);
}

using System.Runtime.CompilerServices;
using Vorna.Engine;

namespace Vorna;

/// <summary>A widget or a window that hears of bus events. It subscribes when it is enabled and leaves with <see cref="RemoveEventObserver"/>.</summary>
public abstract class BaseBehaviour : Component
{
    protected void AddEvent(string type, Action method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        EventManager.AddEvent(type, this, method, file, line);

    protected void AddEvent<T>(string type, Action<T> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        EventManager.AddEvent(type, this, method, file, line);

    protected void AddEvent<T, T2>(string type, Action<T, T2> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        EventManager.AddEvent(type, this, method, file, line);

    protected void AddEvent<T, T2, T3>(string type, Action<T, T2, T3> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        EventManager.AddEvent(type, this, method, file, line);

    protected void AddEvent<T, T2, T3, T4>(string type, Action<T, T2, T3, T4> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        EventManager.AddEvent(type, this, method, file, line);

    /// <summary>The event named after a command.</summary>
    protected void AddEvent<T>(object type, Action<T> method, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        EventManager.AddEvent(type.ToString()!, this, method, file, line);

    /// <summary>The event of a request that has failed.</summary>
    protected void AddApiError(string type, Action<string> error, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        EventManager.AddEvent(type + "Error", this, error, file, line);

    protected void RemoveEventObserver() => EventManager.RemoveEventObserver(this);

    protected static void Bind(Button? button, Action method, bool clear = false) => button.AddClick(method, clear);

    protected static void UnBind(Button? button, Action method) => button?.onClick.Remove(method);

    protected static void Bind(Toggle? toggle, Action<bool> method) => toggle?.onChanged.Add(method);

    protected static void UnBind(Toggle? toggle, Action<bool> method) => toggle?.onChanged.Remove(method);

    protected static void Bind(InputField? input, Action<string> method) => input?.onChanged.Add(method);

    protected static void UnBind(InputField? input, Action<string> method) => input?.onChanged.Remove(method);
}

namespace Vorna.Engine;

public enum LogType
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>The platform's log. Listeners are called on the thread that logs.</summary>
public static class Log
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>Text, kind and stack trace of each entry that passes <see cref="Filter"/>.</summary>
    public static event Action<string, LogType, string> Written
    {
        add => state.Value.Written += value;
        remove => state.Value.Written -= value;
    }

    /// <summary>Says whether an entry of a kind is written. Exceptions always are.</summary>
    public static Func<LogType, bool> Filter
    {
        get => state.Value.Filter;
        set => state.Value.Filter = value;
    }

    public static void Info(string text) => Write(text, LogType.Log, "");

    public static void Warning(string text) => Write(text, LogType.Warning, "");

    public static void Error(string text) => Write(text, LogType.Error, "");

    public static void Exception(Exception exception, string? where = null) =>
        Write($"{where ?? "error"}: {exception.GetType().Name}: {exception.Message}", LogType.Exception, exception.ToString());

    public static void Write(string text, LogType type, string stackTrace)
    {
        var current = state.Value;
        if (type != LogType.Exception && !current.Filter(type))
            return;
        if (current.Written != null)
            current.Written(text, type, stackTrace);
        else
            Console.Error.WriteLine(stackTrace.Length > 0 ? $"{type}: {text}\n{stackTrace}" : $"{type}: {text}");
    }

    sealed class State
    {
        public Action<string, LogType, string>? Written;
        public Func<LogType, bool> Filter = static _ => true;
    }
}

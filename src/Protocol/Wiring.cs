using System.Collections.Concurrent;
using System.Diagnostics;

namespace Vorna;

/// <summary>
/// Faults of the program itself that would pass in silence: something was sent or raised and nobody takes it as it is. Each goes into the log with
/// the place that did it, and fails the test that came across it.
/// </summary>
public static class Wiring
{
    const int Places = 3;

    static readonly ConcurrentDictionary<object, StackTrace> questions = [];
    static int asked;

    /// <summary>How many questions there were so far: who waits for answers sees that they have led to further ones.</summary>
    public static int Asked => asked;

    /// <summary>Hears of every fault, whichever part of the program found it.</summary>
    public static event Action<string>? Found;

    /// <summary>Whether somebody wants to know of faults, as tests do: what costs time to find out is only looked for then.</summary>
    public static bool IsWatched => Found != null;

    /// <summary>What to write into the log.</summary>
    public static string Fault(string text)
    {
        Found?.Invoke(text);
        return text;
    }

    /// <summary>What to write into the log: the fault and the lines of code that led to it, the nearest first.</summary>
    [StackTraceHidden]
    public static string FaultOfCaller(string text) => Fault(text + PlacesOf(new StackTrace(fNeedFileInfo: true)));

    /// <summary>
    /// A path or command is about to be sent. The server often runs in the same process, and can tell then who asked what it does not know.
    /// To look up where takes long, so it is done once for each; lines only when somebody listens, else the methods are told.
    /// </summary>
    [StackTraceHidden]
    public static void Asks(object question)
    {
        Interlocked.Increment(ref asked);
        if (!questions.ContainsKey(question))
            questions[question] = new StackTrace(fNeedFileInfo: Found != null);
    }

    /// <summary>What to write into the log when no method of the server is marked with a path or command.</summary>
    /// <param name="name">How the log calls it.</param>
    public static string Unanswered(object question, string name) =>
        Fault($"{name} has no answer: no method of the server is marked with it{(questions.TryGetValue(question, out var asking) ? PlacesOf(asking) : "")}");

    static string PlacesOf(StackTrace trace)
    {
        var places = trace.GetFrames().Where(IsCause).Select(PlaceOf).Take(Places).ToList();
        return places.Count > 0 ? $" [{string.Join(" < ", places)}]" : "";
    }

    /// <summary>Who only passes something on, such as the event bus, is marked as hidden.</summary>
    static bool IsCause(StackFrame frame) =>
        frame.GetMethod() is { Module.Name: var module } method && (module.StartsWith("Vorna", StringComparison.Ordinal) || module.Contains(".Tests", StringComparison.Ordinal))
        && !method.IsDefined(typeof(StackTraceHiddenAttribute), false) && method.DeclaringType?.IsDefined(typeof(StackTraceHiddenAttribute), false) != true;

    static string PlaceOf(StackFrame frame) => frame.GetFileName() is { } file ? PlaceOf(file, frame.GetFileLineNumber())
        : frame.GetMethod() is { } method ? $"{method.DeclaringType?.Name}.{method.Name}" : "";

    /// <summary>A line of code as it is told, with its file's way through the repository.</summary>
    public static string PlaceOf(string file, int line)
    {
        file = file.Replace('\\', '/');
        var start = Math.Max(file.LastIndexOf("/src/", StringComparison.Ordinal), file.LastIndexOf("/tests/", StringComparison.Ordinal)) + 1;
        return $"{file[start..]}:{line}";
    }
}

using System.Diagnostics;

namespace Vorna;

/// <summary>
/// Faults of the program itself that would pass in silence: something was sent or raised and nobody takes it as it is. Each goes into the log with
/// the place that did it, and fails the test that came across it.
/// </summary>
public static class Wiring
{
    const int Places = 3;

    /// <summary>Hears of every fault, whichever part of the program found it.</summary>
    public static event Action<string>? Found;

    /// <summary>What to write into the log.</summary>
    public static string Fault(string text)
    {
        Found?.Invoke(text);
        return text;
    }

    /// <summary>What to write into the log: the fault and the lines of code that led to it, the nearest first.</summary>
    [StackTraceHidden]
    public static string FaultOfCaller(string text)
    {
        var places = new StackTrace(fNeedFileInfo: true).GetFrames().Where(IsCause).Select(PlaceOf).Take(Places).ToList();
        return Fault(places.Count > 0 ? $"{text} [{string.Join(" < ", places)}]" : text);
    }

    /// <summary>Who only passes something on, such as the event bus, is marked as hidden.</summary>
    static bool IsCause(StackFrame frame) =>
        frame.GetFileName() != null && frame.GetMethod() is { Module.Name: var module } method && (module.StartsWith("Vorna", StringComparison.Ordinal) || module.Contains(".Tests", StringComparison.Ordinal))
        && !method.IsDefined(typeof(StackTraceHiddenAttribute), false) && method.DeclaringType?.IsDefined(typeof(StackTraceHiddenAttribute), false) != true;

    static string PlaceOf(StackFrame frame) => PlaceOf(frame.GetFileName()!, frame.GetFileLineNumber());

    /// <summary>A line of code as it is told, with its file's way through the repository.</summary>
    public static string PlaceOf(string file, int line)
    {
        file = file.Replace('\\', '/');
        var start = Math.Max(file.LastIndexOf("/src/", StringComparison.Ordinal), file.LastIndexOf("/tests/", StringComparison.Ordinal)) + 1;
        return $"{file[start..]}:{line}";
    }
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Remembers which windows the player went through, for the report of a crash.</summary>
public static class CrashSightUtils
{
    const int Most = 40;

    static readonly AppStatic<Queue<string>> trail = new(static () => new Queue<string>());

    /// <summary>The latest steps, the oldest first.</summary>
    public static string Trail
    {
        get
        {
            lock (trail.Value)
                return string.Join('\n', trail.Value);
        }
    }

    public static void TrackPageOpen(string page) => Add($"Page opened: {page}");

    public static void TrackPageClose(string page) => Add($"Page closed: {page}");

    static void Add(string step)
    {
        var steps = trail.Value;
        lock (steps)
        {
            if (steps.Count == Most)
                steps.Dequeue();
            steps.Enqueue(step);
        }
    }
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Remembers which windows the player went through, for the report of a crash.</summary>
public static class CrashSightUtils
{
    const int Most = 50;

    static readonly AppStatic<Dictionary<string, string>> data = new(static () => []);

    static readonly AppStatic<Queue<string>> trail = new(static () => new Queue<string>());

    /// <summary>What is known of the run, and the latest steps, the oldest first.</summary>
    public static string Trail
    {
        get
        {
            string[] known;
            lock (data.Value)
                known = [.. data.Value.Select(static pair => $"{pair.Key}: {pair.Value}")];
            lock (trail.Value)
                return string.Join('\n', known.Concat(trail.Value));
        }
    }

    public static void TrackPageOpen(string page) => Add($"Page opened: {page}");

    public static void TrackPageClose(string page) => Add($"Page closed: {page}");

    public static void TrackPageOpen(CrashSightScene page, IReadOnlyDictionary<string, string>? parameters)
    {
        foreach (var (key, value) in parameters ?? new Dictionary<string, string>())
            SetCustomData(key, value);
        TrackPageOpen(page.ToString());
    }

    /// <summary>Names and values in turn; a last name without a value doesn't count.</summary>
    public static void TrackPageOpen(CrashSightScene page, string[]? parameters) =>
        TrackPageOpen(page, (parameters ?? []).Chunk(2).Where(static pair => pair.Length == 2).ToDictionary(static pair => pair[0], static pair => pair[1]));

    public static void TrackPageClose(CrashSightScene page) => TrackPageClose(page.ToString());

    /// <summary>Goes along with the report.</summary>
    public static void SetCustomData(string key, object? value)
    {
        var known = data.Value;
        lock (known)
            known[key] = value?.ToString() ?? "";
    }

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

/// <summary>The large screens, as reports number them.</summary>
public enum CrashSightScene
{
    UIStart = 0,
    UIMain = 1,
    UIBattle = 2,
    UISocial = 3,
    UIStore = 4,
    UIChatHall = 5,
    UILudoGame = 6,
    UIBingoGame = 7,
    UIPlayerInfoPage = 8,
    UIBasicGamePlayerInfo = 9,
    UIChatRoom = 10,
    UIPrivateChatSession = 11,
    UISlotMachine = 12,
}

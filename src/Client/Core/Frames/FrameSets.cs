using Vorna.Engine;

namespace Vorna;

/// <summary>Lets something happen at most once in a number of frames, by key.</summary>
public static class FrameUpdateSet
{
    static readonly AppStatic<Dictionary<string, int>> left = new(static () => []);

    public static bool Set(string key, int frame) => left.Value.TryAdd(key, frame);

    public static void Update() => FrameCounters.StepDown(left.Value);
}

/// <summary>Lets something happen a number of times in a burst; after that each frame gives one time back.</summary>
public static class FrameUpdateCushionSet
{
    static readonly AppStatic<Dictionary<string, int>> used = new(static () => []);

    public static bool Set(string key, int max)
    {
        if (used.Value.TryAdd(key, 1))
            return true;
        return ++used.Value[key] <= max;
    }

    public static void Update() => FrameCounters.StepDown(used.Value);
}

/// <summary>Lets something happen once in the current frame.</summary>
public static class FrameOnceSet
{
    static readonly AppStatic<HashSet<string>> names = new(static () => []);

    public static bool Set(string name) => names.Value.Add(name);

    public static void Update() => names.Value.Clear();
}

static class FrameCounters
{
    public static void StepDown(Dictionary<string, int> counters)
    {
        foreach (var (key, count) in counters)
        {
            if (count > 1)
                counters[key] = count - 1;
            else
                counters.Remove(key);
        }
    }
}

using Vorna.Engine;

namespace Vorna;

/// <summary>Where something that has happened and somebody who waits for it meet, whichever of them comes first. Each time it happens one goes on.</summary>
public static class EventMarkAndExecute
{
    /// <summary>The bar of a contest has run to its end.</summary>
    public const string StepAwardFinished = "step_award_progress_finished";

    /// <summary>The stamp of a stop has been seen.</summary>
    public const string StampShown = "travel_stamp_shown";

    /// <summary>Those who wait. When there is nobody, it has happened and nobody has asked yet.</summary>
    static readonly AppStatic<Dictionary<string, Queue<Action>>> dictEvents = new(() => []);

    public static void MarkEvent(string key)
    {
        if (dictEvents.Value.TryAdd(key, []) || !dictEvents.Value[key].TryDequeue(out var first))
            return;
        if (dictEvents.Value[key].Count == 0)
            dictEvents.Value.Remove(key);
        first();
    }

    public static void AddExecute(string key, Action execute)
    {
        execute = Surprise.Following(execute)!;
        if (dictEvents.Value.TryAdd(key, new([execute])))
            return;
        if (dictEvents.Value[key].Count > 0)
        {
            dictEvents.Value[key].Enqueue(execute);
            return;
        }
        dictEvents.Value.Remove(key);
        execute();
    }

    /// <summary>It won't happen any more: whoever waits for it goes on now, and nothing stays for those who come later.</summary>
    public static void GiveUp(string key)
    {
        if (!dictEvents.Value.Remove(key, out var waiting))
            return;
        foreach (var one in waiting)
            one();
    }
}

namespace Vorna.Engine;

/// <summary>Collecting what is no longer used stops everything, and left alone it begins in the middle of the frame that makes most. So it is done early, after a frame that was soon ready.</summary>
public static class SpareTime
{
    /// <summary>Two thirds of what may be taken before a collection begins by itself (System.GC.Gen0MaxBudget).</summary>
    const long Enough = (8 << 20) / 3;

    /// <summary>What most collections fit into.</summary>
    static readonly TimeSpan least = TimeSpan.FromMilliseconds(10);

    static readonly AppStatic<int> collections = new(static () => 0);
    static readonly AppStatic<long> takenBefore = new(static () => 0);

    /// <param name="left">Until the next frame.</param>
    public static void Use(TimeSpan left)
    {
        var taken = GC.GetTotalAllocatedBytes();
        if (collections.Value != GC.CollectionCount(0))
            (collections.Value, takenBefore.Value) = (GC.CollectionCount(0), taken);
        else if (left >= least && taken - takenBefore.Value >= Enough)
            GC.Collect(0);
    }
}

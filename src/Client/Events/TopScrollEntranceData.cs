namespace Vorna;

/// <summary>What the banners of the hall tell of, in their order.</summary>
public sealed class TopScrollEntranceData
{
    readonly List<ICollectEntrance> entrances = [];

    public IReadOnlyList<ICollectEntrance> Entrances => entrances;

    /// <summary>The player has an unfinished match.</summary>
    public bool HasMatch { get; private set; }

    /// <summary>When the banners were last asked for, in server seconds.</summary>
    public long BannersAsked { get; set; }

    public void SetHasMatch(bool hasMatch) => HasMatch = hasMatch;

    /// <summary>They take the place of those of their kind.</summary>
    public void AddEntranceData<T>(List<T>? list) where T : ICollectEntrance
    {
        RemoveEntrance<T>();
        entrances.AddRange(list?.Where(static entrance => entrance.CheckIsActive()).Cast<ICollectEntrance>() ?? []);
        entrances.Sort(static (one, other) => (one.GetPriority(), one.GetSecondPriority()).CompareTo((other.GetPriority(), other.GetSecondPriority())));
    }

    public void RemoveEntrance<T>() where T : ICollectEntrance => entrances.RemoveAll(static entrance => entrance is T);
}

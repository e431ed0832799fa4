using VornaSwagger;

namespace Vorna;

/// <summary>What is offered at the end side of the hall now: one entrance of each kind, in their order.</summary>
public sealed class CollectEntranceData
{
    readonly List<ICollectEntrance> entrances = [];

    public IReadOnlyList<ICollectEntrance> Entrances => entrances;

    public AccountAcquisitionInfoModel? InviteData { get; set; }

    public AccountAdShopNewModel? AdShopData { get; set; }

    /// <summary>When it was last asked for, in server seconds.</summary>
    public long AdAsked { get; set; }

    public RecruitNewAccountShowInfoModel? NewPullNewData { get; set; }

    public bool IsDirty { get; private set; }

    public void ResetDirty() => IsDirty = false;

    /// <summary>Takes the place of the one before it. One that is missing or not open only takes that away.</summary>
    public void AddEntranceData<T>(T? entrance) where T : class, ICollectEntrance
    {
        RemoveEntrance<T>();
        if (entrance?.CheckIsActive() != true)
            return;
        entrances.Add(entrance);
        entrances.Sort(static (one, other) => one.GetPriority().CompareTo(other.GetPriority()));
        IsDirty = true;
    }

    public bool RemoveEntrance<T>() where T : ICollectEntrance
    {
        var isGone = entrances.RemoveAll(static entrance => entrance is T) > 0;
        IsDirty |= isGone;
        return isGone;
    }
}

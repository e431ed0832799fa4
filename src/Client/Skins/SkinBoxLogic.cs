using VornaSwagger;

namespace Vorna;

/// <summary>Where a chest stands.</summary>
public enum BoxItemStatus
{
    EMPTY = 0,
    CANQUEUE = 1,
    QUEUEDD = 2,
    COUNTINGDOWN = 3,
    COMPLETED = 4,
    CANTQUEUE = 5,
    HIDECANQUEUE = 6,
}

public sealed class SkinBoxData
{
    public List<SkinChestModel> Chests { get; set; } = [];

    /// <summary>The gold pass is bought and runs.</summary>
    public bool IsBuyPass { get; set; }
}

/// <summary>The skin chests of the player.</summary>
public sealed class SkinBoxLogic : SingletonLogic<SkinBoxLogic, SkinBoxData>
{
    IEnumerable<SkinChestModel> Started => LogicData.Chests.Where(static chest => chest.startTimeBool);

    /// <summary>A chest whose time has run out. One that was started by hand goes before those of the queue.</summary>
    public SkinChestModel? GetCanOpenChest()
    {
        var ready = Started.Where(static chest => chest.GetLeftTime() < 0).ToList();
        return ready.FindLast(static chest => !chest.isQueue) ?? ready.FindLast(static chest => chest.isQueue);
    }

    /// <summary>The chest whose time the hall shows: the one started by hand, else the best of the queue that is ready, else the one that counts.</summary>
    public SkinChestModel? GetUnLockedChest()
    {
        var running = Started.Where(static chest => chest is { isQueue: true, endTimeBool: true } && chest.GetStartTime() >= 0).ToLookup(static chest => chest.GetLeftTime() <= 0);
        return Started.LastOrDefault(static chest => !chest.isQueue)
            ?? running[true].MaxBy(static chest => chest.type)
            ?? running[false].LastOrDefault();
    }

    /// <summary>Chests that wait to be started.</summary>
    public List<SkinChestModel> GetLockedList() => LogicData.Chests.FindAll(static chest => !chest.startTimeBool);

    public void RequestSkinChests(Action? success = null, Action? fail = null)
    {
    }

    public void ClearData() => LogicData = new SkinBoxData();
}

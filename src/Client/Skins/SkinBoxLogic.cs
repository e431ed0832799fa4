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
    HIDECANQUEUE = 6
}

public sealed class SkinBoxData
{
    public List<SkinChestModel> Chests { get; set; } = [];

    /// <summary>The gold pass is bought and runs.</summary>
    public bool IsBuyPass { get; set; }
}

/// <summary>The skin chests of the player.</summary>
public sealed class SkinBoxLogic : SingletonLogic<SkinBoxLogic, SkinBoxData>;

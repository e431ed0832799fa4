using GameHall;

namespace Vorna;

/// <summary>The gifts that players send each other at the table.</summary>
public sealed class LDGiftManager : SingletonTemplate<LDGiftManager>
{
    readonly Dictionary<int, int> seen = [];

    /// <summary>How many of a gift the player had when he last looked.</summary>
    public int GetGiftInventoryCache(int itemId) => seen.GetValueOrDefault(itemId);

    public int GetGiftInventory(int itemId) => 0;

    public void UpdateGiftInventory(int itemId, int count)
    {
    }
}

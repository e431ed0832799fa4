using Xclient;

namespace Vorna.LocalServer;

/// <summary>Money that comes in while somebody is in a room flies to the balance that he sees there.</summary>
sealed class RoomIncome(Rooms rooms, Purse purse, ServerClock clock)
{
    /// <summary>After the answer to what he has done himself, and sooner than the hall tells everybody his balance.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.5);

    [Hears]
    void Hear(GoodsChanged change)
    {
        if (rooms.GuestOf(change.Player) == null)
            return;
        foreach (var amount in change.Amounts.Where(static amount => amount is { Kind: GoodsKind.Coins or GoodsKind.Diamonds, Count: > 0 }))
            clock.After(Pause, () => Tell(change.Player, amount.Kind == GoodsKind.Coins));
    }

    void Tell(int player, bool isCoins)
    {
        var balance = purse.BalanceOf(player);
        rooms.GuestOf(player)?.Hear(isCoins
            ? new NotifyUserAssetChange { Type = UserAssetType.AssetCoin, Value = balance.Coins }
            : new NotifyUserAssetChange { Type = UserAssetType.AssetDiamond, Value = balance.Diamonds });
    }
}

namespace Vorna.LocalServer;

/// <summary>What people stake in the games of the house: vouchers while they last, and diamonds, which let them take part in the draws.</summary>
[Service]
sealed class GameStakes(Purse purse, RoomDeeds deeds)
{
    public bool TryTake(RoomGuest guest, int stake, bool withVouchers)
    {
        var player = guest.Person.Id;
        if (withVouchers && purse.Take(player, Reason.Voucher, new Amount(GoodsKind.Vouchers, Count: stake)) == Payment.Done)
            return true;
        if (purse.Take(player, Reason.RoomGame, Amount.Diamonds(stake)) != Payment.Done)
            return false;
        deeds.Add(guest.Room, player, RoomDeed.Staked, stake);
        return true;
    }

    public long VouchersOf(RoomGuest guest) => purse.CountOf(guest.Person.Id, GoodsKind.Vouchers);
}

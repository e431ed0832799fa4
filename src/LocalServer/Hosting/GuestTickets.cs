using GameHall;

namespace Vorna.LocalServer;

/// <summary>With a guest ticket somebody hosts tables as a VIP does. Whoever is new has one for some days, to try it; later ones are prizes.</summary>
[Service]
sealed class GuestTickets(Accounts accounts, Vips vips, Purse purse, ServerClock clock)
{
    const int Days = 7, HostingVip = 2;

    public bool MayHost(int player) => vips.LevelOf(player) >= HostingVip || EndOf(player) > clock.Now;

    DateTimeOffset EndOf(int player) => purse.Find(player, GoodsKind.GuestTickets, 0)?.Until ?? GameDay.Of(accounts.Find(player)!.Registered).AddDays(Days).Start;

    [HallMessage(MessageTypeV2.ViproomExperienceCoupon)]
    void Tell(Connection from, VipRoomExperienceCouponRequest request) => from.Send(new VipRoomExperienceCouponResponse
    {
        vipRoomExperienceCouponInfo = new() { Idx = from.PlayerId, expireTime = EndOf(from.PlayerId).ToUnixTimeMilliseconds() },
    });
}

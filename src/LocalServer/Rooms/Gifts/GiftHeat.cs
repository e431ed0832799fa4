using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Who gives quickly one gift after the other heats up a bar, and at its end gets some diamonds back.</summary>
[Service]
sealed class GiftHeat(Purse purse, Claims claims, Database database, ServerClock clock)
{
    /// <summary>The tips over the bar tell it, in assets/Texts/localization/heat.json.</summary>
    const int Prize = 400;

    const int LongestRound = 40;

    /// <summary>Somewhat longer than the clients', since messages travel.</summary>
    static readonly TimeSpan pause = TimeSpan.FromSeconds(12);

    /// <summary>The heat at which each level begins.</summary>
    static readonly int[] levels = [0, 300, 900, 2000, 4000];

    /// <param name="HasWon">The bar has begun anew under the same name, since its client hadn't heard of the win. What follows under the next name belongs to it.</param>
    public sealed record Round(string Id, int Heat, TimeSpan Last, bool HasWon);

    [RoomCommand(Pck.RoomHotPlayConfig)]
    static HotPlayConfigRes Tell(RoomGuest guest, HotPlayConfigReq request) =>
        new() { Configs = [.. levels.Index().Select(level => new HotConfigModel { Level = level.Index + 1, hotValue = level.Item })] };

    public static bool TakesPart(Good gift) => gift is { Diamonds: > 0, Royal: 0, Gift: { Combo: true, Club: 0 } };

    /// <summary>What is won counts with the gift; the news of it follow the answer.</summary>
    public void Add(RoomGuest guest, string round, Good gift, long worth)
    {
        if (round.Length is 0 or > LongestRound || !TakesPart(gift))
            return;
        var open = guest.Heat is { } last && (last.Id == round || last.HasWon) && clock.Elapsed - last.Last < pause ? last : null;
        var before = open?.Heat ?? 0;
        var heat = (int)Math.Min(levels[^1], before + worth);
        var hasWon = heat == levels[^1];
        var isPaid = hasWon && purse.Give(guest.Person.Id, $"heat {claims.Add(guest.Person.Id, "heat in rooms")}", Reason.RoomLuck, Amount.Diamonds(Prize));
        var level = Array.FindLastIndex(levels, least => heat >= least) + 1;
        database.Afterwards(() =>
        {
            guest.Heat = new Round(round, hasWon ? 0 : heat, clock.Elapsed, hasWon || open is { HasWon: true } && open.Id == round);
            clock.After(TimeSpan.Zero, () =>
            {
                guest.Hear(new NotifyHotPlayValue { hotPlayRoundId = round, hotValue = heat, hotLevel = level });
                if (isPaid)
                    guest.Tell(new NotifyHotPlayWin { hotPlayRoundId = round, winType = HotPlayWinType.Goods, User = guest.AsTiny(), winNumber = Prize });
            });
        });
    }
}

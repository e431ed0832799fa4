using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>
/// Now and then one of the house's guests raids a person, with measure: never a newcomer, only so often in a night, and for little. Whoever stays away is soon
/// forgotten.
/// </summary>
sealed class GuestRaids(
    Road road, Travellers travellers, Rivals rivals, GuestTravellers guests, Raids raids, RaidBook book, Blocks blocks, Claims claims, Purse purse, GatewayPlayers gateway,
    Database database, ServerClock clock)
{
    const int Hundred = 100, Remembered = 7;

    /// <summary>Hours before a day of the game begins, when most people sleep.</summary>
    const int Night = 6;

    const double NoRaid = 0.45, OneRaid = 0.8, WhileHere = 0.25;

    readonly FairChance chance = new();

    TravelRules.RaidRules Rules => road.Rules.Raids;

    /// <summary>Under this name stands until when his nights are told.</summary>
    const string Nights = "nights on the road";

    static string CountOf(GameDay day) => $"raids of guests {day}";

    [Hears]
    void Come(ComesToTheRoad now)
    {
        var since = claims.TimeOf(now.Player, Nights);
        claims.Add(now.Player, Nights);
        if (since is { } before && !gateway.Has(now.Player, GatewayGame.Travel))
            for (var day = GameDay.Of(before).Next; day <= clock.Today && day.DayNumber - GameDay.Of(before).DayNumber <= Remembered; day = day.Next)
                SpendNight(now.Player, day, before);
        if (chance.NextDouble() < WhileHere)
            clock.After(TimeSpan.FromMinutes(3 + chance.Next(12)), () => database.Transaction(() => RaidNow(now.Player)));
    }

    /// <summary>What happens while he is there he sees at once.</summary>
    [Hears]
    void Leave(LeftGateway gone)
    {
        if (gone.Game == GatewayGame.Travel)
            claims.Add(gone.Player, Nights);
    }

    /// <param name="day">The one that began with this night's end.</param>
    void SpendNight(int player, GameDay day, DateTimeOffset since)
    {
        var lot = chance.NextDouble();
        var raiders = lot < NoRaid ? 0 : lot < OneRaid ? 1 : Rules.PerNight;
        foreach (var time in Enumerable.Range(0, raiders).Select(_ => day.Start - TimeSpan.FromHours(Night * chance.NextDouble())).Where(time => time > since).Order())
            Raid(player, time.ToUnixTimeMilliseconds(), day);
    }

    void RaidNow(int player)
    {
        if (gateway.Has(player, GatewayGame.Travel))
            Raid(player, clock.Milliseconds, clock.Today);
    }

    void Raid(int player, long time, GameDay day)
    {
        if (travellers.Find(player) is not { } traveller || rivals.IsNew(traveller, time) || claims.CountOf(player, CountOf(day)) >= Rules.PerNight)
            return;
        var crystals = purse.CountOf(player, GoodsKind.TravelCrystals) * Rules.GuestShare / Hundred;
        var isTheft = chance.Next(2) == 0;
        if (isTheft && crystals == 0)
            return;
        claims.Add(player, CountOf(day));
        var raider = RaiderOf(player, traveller);
        if (isTheft)
            raids.Lose(player, raider, AttackType.AttackTypeMascot, crystals, time);
        else
            raids.Hit(player, raider, crystals, time);
    }

    /// <summary>Whoever has something to pay back comes first. Whom he has blocked he meets only when there is nobody else.</summary>
    int RaiderOf(int player, Traveller traveller)
    {
        int[] angry = [.. book.VictimsOf(player).Where(guest => GuestTravellers.IsGuest(guest) && !blocks.Has(player, guest))];
        if (angry.Length > 0 && chance.Next(2) == 0)
        {
            var raider = angry[chance.Next(angry.Length)];
            book.PayBack(raider, player);
            return raider;
        }
        int[] near = [.. guests.Near(traveller.Car).OrderBy(guest => blocks.Has(player, guest)).Take(20)];
        return near[chance.Next(near.Length)];
    }
}

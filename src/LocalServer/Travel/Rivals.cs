using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Somebody on the road as the others see him, person or not.</summary>
/// <param name="Crystals">What he could lose.</param>
/// <param name="IsNew">He is left in peace.</param>
sealed record Rival(int Id, int Stop, int Car, int Fault, int Stars, long Crystals, bool IsNew);

/// <summary>Finds whom a traveller can meet.</summary>
[Service]
sealed class Rivals(
    Road road, Travellers travellers, GuestTravellers guests, RaidBook book, PlayerCards cards, Friendships friendships, Blocks blocks, StoppedAccounts stopped, Purse purse, Database database,
    ServerClock clock)
{
    /// <summary>Most raids meet the house's guests; people who are away for longer are left alone.</summary>
    const double People = 0.35;

    const long Day = 86_400_000, LongAway = 30 * Day;

    /// <summary>Among so many guests who have come about as far chance decides.</summary>
    const int Choice = 12;

    /// <summary>Null for whoever doesn't travel.</summary>
    public Rival? Find(int id)
    {
        if (GuestTravellers.IsGuest(id))
            return guests.IsOnTheRoad(id) ? guests.Find(id) : null;
        if (travellers.Find(id) is not { } traveller || stopped.Since(id) != null)
            return null;
        return new(id, traveller.Stop, traveller.Car, traveller.Fault, (int)purse.CountOf(id, GoodsKind.TravelStars), purse.CountOf(id, GoodsKind.TravelCrystals),
            IsNew(traveller, clock.Milliseconds));
    }

    /// <summary>Newcomers are left in peace at first.</summary>
    public bool IsNew(Traveller traveller, long time) => traveller.Car <= road.Rules.Raids.NewcomerCar || time - traveller.Begun < road.Rules.Raids.NewcomerDays * Day;

    public bool CanMeet(int raider, Rival other) => other.Id != raider && !blocks.Has(raider, other.Id) && !blocks.Has(other.Id, raider);

    public bool CanRaid(int raider, Rival other) => CanMeet(raider, other) && !other.IsNew && !HasHadEnough(other.Id);

    /// <summary>A person is raided only so often in a day.</summary>
    public bool HasHadEnough(int id) => !GuestTravellers.IsGuest(id) && book.CountSince(id, clock.Milliseconds - Day) >= road.Rules.Raids.PerDay;

    /// <summary>More of it can't be taken from him at once.</summary>
    public long LootOf(Rival other) => other.Crystals * road.Rules.Raids.Share / 100;

    /// <summary>Somebody who has come about as far, and has something to lose.</summary>
    /// <param name="least">So much a raid on him has to be able to bring.</param>
    public Rival Draw(int raider, long least, Random chance)
    {
        var car = travellers.Find(raider)!.Car;
        if (chance.NextDouble() < People)
        {
            var near = database.Read(
                $"SELECT player FROM travellers WHERE player <> {raider} AND seen > {clock.Milliseconds - LongAway} ORDER BY abs(car - {car}) LIMIT {Choice}", static row => row.GetInt32(0));
            Rival[] people = [.. near.Select(Find).OfType<Rival>().Where(other => LootOf(other) >= least && CanRaid(raider, other))];
            if (people.Length > 0)
                return people[chance.Next(people.Length)];
        }
        // Whoever has blocked them all meets them here nevertheless.
        Rival[] company = [.. guests.Near(car).OrderBy(guest => blocks.Has(raider, guest)).Take(Choice).Select(guests.Find)];
        return company[chance.Next(company.Length)];
    }

    /// <summary>Friends who travel.</summary>
    public IEnumerable<Rival> FriendsOf(int player) => friendships.FriendsOf(player).Select(Find).OfType<Rival>();

    public TravelSimpleAccountInfo? Describe(Rival rival) => cards.AtTable(rival.Id) is not { } person ? null : new()
    {
        simpleAccountInfo = new()
        {
            Id = person.Id,
            Name = person.Name,
            headerUrl = person.FaceUrl,
            levelID = person.Level,
            Sex = person.Sex,
            skinID = person.Look.Frame,
            prettyId = person.Id,
            vipLevel2 = person.VipLevel,
        },
        carFaulLevel = rival.Fault,
        maxMascotGold = LootOf(rival),
        spotConfigId = rival.Stop,
        carConfigId = rival.Car,
        carStar = rival.Stars,
        isNewPlayer = rival.IsNew,
        countryId = person.Country,
    };

    public AccountInfo InfoOf(int id) => cards.AtTable(id) is not { } person ? new() { Idx = id }
        : new() { Idx = id, Name = person.Name, headerUrl = person.FaceUrl, skinID = person.Look.Frame, vipLevel = person.VipLevel };
}

namespace Vorna.LocalServer.Travel;

/// <summary>
/// The people whom the server plays travel too. Where one of them is follows from the clock, so ten thousand would cost nothing; only what others did to his
/// car is written down.
/// </summary>
[Service]
sealed class GuestTravellers(Road road, Database database, ServerClock clock)
{
    const double HoursOfDay = 24, Minute = 60_000, Day = HoursOfDay * 60 * Minute;

    /// <summary>Nobody waits at the window for a long way to end, and then it takes some hours until he looks again.</summary>
    const int LongWay = 20;

    const double LooksAgain = 0.25;

    /// <summary>He mends his car at his next visit.</summary>
    static readonly TimeSpan mends = TimeSpan.FromHours(8), newShield = TimeSpan.FromHours(12);

    static readonly long begin = GameDay.On(2026, 1, 5).Start.ToUnixTimeMilliseconds();

    readonly Lazy<double[]> days = new(() =>
    {
        var sum = 0.0;
        return [0, .. road.Rules.Minutes.Select(minutes => sum += minutes / HoursOfDay / 60 + (minutes > LongWay ? LooksAgain : 0))];
    });

    [SchemaStep(50, "cars of guests")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE guest_cars (guest INTEGER PRIMARY KEY, fault INTEGER NOT NULL, hit_at INTEGER NOT NULL, shielded_at INTEGER NOT NULL);
        CREATE TABLE invited_guests (guest INTEGER PRIMARY KEY, since INTEGER NOT NULL)
        """);

    (int Fault, long HitAt, long ShieldedAt) CarOf(int guest) =>
        database.Read($"SELECT fault, hit_at, shielded_at FROM guest_cars WHERE guest = {guest}", static row => (row.GetInt32(0), row.GetInt64(1), row.GetInt64(2))) is [var car, ..] ? car : default;

    public static bool IsGuest(int id) => id >= ComputerPlayers.FirstId && ComputerPlayers.Everybody.Contains(id);

    /// <summary>Some stay at home until somebody asks them along.</summary>
    const double AtHome = 0.25;

    static readonly TimeSpan packsHisThings = TimeSpan.FromMinutes(30);

    Dictionary<int, long>? invited;

    Dictionary<int, long> Invited => invited ??= database.Read($"SELECT guest, since FROM invited_guests", static row => KeyValuePair.Create(row.GetInt32(0), row.GetInt64(1))).ToDictionary();

    /// <summary>A friend has asked him. He comes soon.</summary>
    public void SetOut(int guest)
    {
        if (!IsGuest(guest) || Invited.ContainsKey(guest))
            return;
        database.Execute($"INSERT OR IGNORE INTO invited_guests VALUES ({guest}, {clock.Milliseconds + (long)packsHisThings.TotalMilliseconds})");
        invited = null;
    }

    /// <summary>How long he has been on the road; below 0 he isn't there yet.</summary>
    double TimeOf(int guest, double whole) => Evenings.Lot(guest, 0, 904) >= AtHome ? clock.Milliseconds - begin + Evenings.Lot(guest, 0, 901) * whole * Day
        : Invited.TryGetValue(guest, out var since) ? TimeSince(since) : -1;

    /// <summary>Whoever would come later than he needs was invited by a clock that was ahead, and is there.</summary>
    double TimeSince(long arrival) => clock.Milliseconds - arrival is var time && time < -packsHisThings.TotalMilliseconds ? 0 : time;

    public bool IsOnTheRoad(int guest) => TimeOf(guest, 1) >= 0;

    /// <summary>Whoever has been round the world sets out again, in the same car.</summary>
    (int Tours, int Stop, int Car) WayOf(int guest)
    {
        // One is in a hurry, another takes years.
        var slowness = 1 + 4 * Evenings.Lot(guest, 0, 900);
        var whole = days.Value[^1] * slowness;
        var (tours, part) = Math.DivRem((long)TimeOf(guest, whole), (long)(whole * Day));
        var stop = Array.FindLastIndex(days.Value, reached => reached <= part / Day / slowness);
        return ((int)tours, stop, tours > 0 ? road.Rules.Cars.Count - 1 : road.Rules.Cars.Count(car => car.From <= stop) - 1);
    }

    /// <summary>Those whose cars are nearest to this one.</summary>
    public IEnumerable<int> Near(int car) => ComputerPlayers.Everybody.Where(IsOnTheRoad).OrderBy(guest => Math.Abs(WayOf(guest).Car - car));

    public Rival Find(int guest)
    {
        var (_, stop, car) = WayOf(guest);
        var (fault, hitAt, _) = CarOf(guest);
        return new(guest, stop, car, clock.Milliseconds - hitAt < mends.TotalMilliseconds ? fault : 0, StarsOf(guest), CrystalsOf(guest, car), IsNew: false);
    }

    public int StarsOf(int guest) => WayOf(guest) is var (tours, stop, car) ? tours * (road.Last + road.Rules.Cars.Count - 1) + stop + car : 0;

    /// <summary>He saves for his next car, and has lost what others took from him since yesterday.</summary>
    long CrystalsOf(int guest, int car)
    {
        var price = road.Rules.Cars[Math.Min(car + 1, road.Rules.Cars.Count - 1)].Price;
        var lost = database.Number($"SELECT coalesce(sum(crystals), 0) FROM raids WHERE player = {guest} AND time > {clock.Milliseconds - (long)Day}");
        return Math.Max(0, (long)(price * (0.5 + Evenings.Lot(guest, clock.Today.DayNumber, 902))) - lost);
    }

    /// <summary>Whether a bomb is stopped; otherwise it damages his car.</summary>
    public bool Hit(int guest)
    {
        var (now, fault) = (clock.Milliseconds, Find(guest).Fault);
        var (_, hitAt, shieldedAt) = CarOf(guest);
        var isShielded = now - shieldedAt > newShield.TotalMilliseconds && Evenings.Lot(guest, clock.Today.DayNumber, 903) < 0.3;
        (fault, hitAt, shieldedAt) = isShielded ? (fault, hitAt, now) : (Math.Min(road.Rules.Faults.Count, fault + 1), now, shieldedAt);
        database.Execute($"INSERT OR REPLACE INTO guest_cars VALUES ({guest}, {fault}, {hitAt}, {shieldedAt})");
        return isShielded;
    }
}

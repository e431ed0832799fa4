using Vorna.LocalServer.Ludo;
using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer;

/// <summary>
/// Where the server's own players are while they don't play. Most are at home in one of the house's rooms and come back there; the others visit people. Each is in one
/// room at a time.
/// </summary>
[Service]
sealed class Company(Rooms rooms, RoomBook book, GuestTalk talk, ComputerPlayers computers, LudoTables tables, ServerClock clock)
{
    const int HostSeat = 0;

    /// <summary>So many seats stay free for people.</summary>
    const int FreeSeats = 3;

    static readonly TimeSpan GameTime = TimeSpan.FromMinutes(15), Outing = TimeSpan.FromMinutes(3);

    readonly List<TablePlayer> away = [];
    readonly Dictionary<int, TimeSpan> busyUntil = [];
    readonly Dictionary<int, Room> homes = [];

    [Begins]
    void Settle() => Settle(computers.All());

    /// <summary>The hosts are in their rooms, and the others mostly where people speak as at their home.</summary>
    void Settle(IEnumerable<TablePlayer> everybody)
    {
        away.AddRange(everybody);
        foreach (var room in rooms.All)
            if (away.Find(person => person.Id == room.Owner) is { } host)
                BringHost(host, room);
        foreach (var room in rooms.All.Where(room => room.Count > 0))
            while (room.Count < room.Regulars && away.Count > 0)
            {
                var person = OneFor(room, away);
                homes[person.Id] = room;
                if (Bring(person, room) is var guest && Habits.Of(guest.Person.Id) != Habit.Listens)
                    TakeSeat(guest);
            }
    }

    static TablePlayer OneFor(Room room, IReadOnlyCollection<TablePlayer> people, int language = 0)
    {
        var own = people.Where(person => ComputerPlayers.LanguageOf(person.Id) == (language == 0 ? room.Language : language)).ToArray();
        return Any(own.Length > 0 ? own : [.. people]);
    }

    void BringHost(TablePlayer host, Room room)
    {
        homes[host.Id] = room;
        if (Bring(host, room) is var guest && room.IsFree(HostSeat))
            guest.SitDown(HostSeat);
        else
            TakeSeat(guest);
    }

    RoomGuest Bring(TablePlayer person, Room room)
    {
        var guest = rooms.Enter(room, person, null);
        away.Remove(person);
        return guest;
    }

    public static void TakeSeat(RoomGuest guest)
    {
        var free = guest.Room.OpenSeats.Where(seat => !guest.Room.IsOnStage(seat)).ToArray();
        if (free.Length <= FreeSeats || !guest.Room.IsForAll && guest.Role == RoomRole.Visitor)
            return;
        if (guest.IsSeated)
            guest.ChangeSeat(Any(free));
        else
            guest.SitDown(Any(free));
    }

    /// <summary>Whoever is called may also sit down where the seat was locked.</summary>
    public void SitDown(RoomGuest guest, int seat)
    {
        if (guest.Room.LockedSeats.Remove(seat))
            book.Keep(guest.Room);
        guest.SitDown(seat);
    }

    /// <summary>Nobody plays and sits in a room at once.</summary>
    [Hears]
    void LetPlay(CalledToTable call) => LetGo(call.Player);

    /// <summary>Friends come without being called.</summary>
    [Hears]
    void LetPlay(TableOpened opened)
    {
        foreach (var player in opened.Table.Request.Players.Where(static player => player.IsComputer))
            LetGo(player.Id);
    }

    /// <summary>He leaves his room, and for a while he comes into another one only when he is asked by name.</summary>
    public void LetGo(int person)
    {
        busyUntil[person] = clock.Elapsed + GameTime;
        if (rooms.GuestOf(person) is { } guest)
            rooms.Leave(guest);
    }

    bool HasTime(TablePlayer person) => clock.Elapsed >= busyUntil.GetValueOrDefault(person.Id) && !tables.SeatsComputer(person.Id);

    [Hears]
    void LetRest(LeftRoom happening)
    {
        var (person, room) = (happening.Guest.Person, happening.Guest.Room);
        if (!person.IsComputer)
        {
            clock.After(Seconds(8, 15), () => Close(room));
            return;
        }
        away.Add(person);
        if (homes.ContainsKey(person.Id))
            clock.After(Outing, () => GoHome(person));
    }

    void GoHome(TablePlayer person)
    {
        if (!away.Contains(person) || homes.GetValueOrDefault(person.Id) is not { } home)
            return;
        if (!HasTime(person) || person.Id != home.Owner && home.Count >= home.Regulars)
            clock.After(GameTime, () => GoHome(person));
        else if (person.Id == home.Owner)
            BringHost(person, home);
        else
            Bring(person, home);
    }

    /// <summary>In a person's room nobody waits for him when he has gone.</summary>
    void Close(Room room)
    {
        if (room.Guests.All(guest => guest.Person.IsComputer) && talk.IsPersons(room))
            foreach (var guest in room.Guests.ToArray())
                rooms.Leave(guest);
    }

    /// <summary>
    /// Somebody who has time comes in, rather one who speaks as the room does. The house's rooms lose nobody to others, unless a person would be alone otherwise. Null when nobody can.
    /// </summary>
    public RoomGuest? BringSomebody(Room room)
    {
        var free = away.Where(person => HasTime(person) && MayCome(person, room)).ToArray();
        if (free.Length == 0 && room.Guests.All(static guest => !guest.Person.IsComputer))
            free = [.. Unseen().Where(person => MayCome(person, room))];
        var homeless = Array.FindAll(free, person => !homes.ContainsKey(person.Id));
        return free.Length == 0 ? null : Bring(OneFor(room, homeless.Length > 0 ? homeless : free, talk.NumberOf(room)), room);
    }

    /// <summary>Nobody is sent to somebody who has blocked him, and hosts stay at home.</summary>
    bool MayCome(TablePlayer person, Room room) => homes.GetValueOrDefault(person.Id)?.Owner != person.Id && book.MayEnter(person.Id, room) && !room.HasBlocked(person.Id);

    /// <summary>Those who sit where no person sees them, without the hosts.</summary>
    IEnumerable<TablePlayer> Unseen() => rooms.All.Where(static room => !room.IsWatched)
        .SelectMany(static room => room.Guests.Where(guest => guest.Person.IsComputer && guest.Person.Id != room.Owner)).Select(static guest => guest.Person);

    /// <summary>Somebody who was asked by name comes from wherever he is, unless he plays or keeps a person company.</summary>
    public RoomGuest? Bring(int person, Room room)
    {
        var guest = rooms.GuestOf(person);
        var friend = away.Find(other => other.Id == person && !tables.SeatsComputer(person)) ?? (guest is { Person.IsComputer: true, Room.IsWatched: false } && guest.Room.Owner != person ? guest.Person : null);
        return friend != null && book.MayEnter(person, room) ? Bring(friend, room) : null;
    }
}

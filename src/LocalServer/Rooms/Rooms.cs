using Vorna.LocalServer.Ludo;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Somebody has come into a room to stay.</summary>
sealed record EnteredRoom(RoomGuest Guest);

/// <summary>Somebody sees a room: he has come in, is back on a new line, or looks in from the feed.</summary>
sealed record SeesRoom(RoomGuest Guest);

/// <summary>Somebody sees his room no more, also when he only looked in.</summary>
sealed record LostRoom(RoomGuest Guest);

/// <summary>Somebody has left his room.</summary>
sealed record LeftRoom(RoomGuest Guest);

/// <summary>The chat rooms, and who is in which.</summary>
[Service]
sealed class Rooms(
    Database database, RoomBook book, HouseRooms house, ComputerPlayers computers, Countries countries, ServerClock clock, Happenings happenings, RoomWardrobe things,
    KeptSeats seats, Blocks blocks, ClubBook clubs)
{
    const int Entered = 0;
    const int Left = 1;

    /// <summary>So long a seat waits for somebody whose line broke.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    /// <summary>So long when his client is back. It returns into its room at once, unless it has been started anew and knows nothing of it.</summary>
    static readonly TimeSpan ShortPatience = TimeSpan.FromSeconds(10);

    readonly Lazy<Dictionary<long, Room>> rooms = new(() => Open(house, computers, countries).Concat(book.Rooms()).ToDictionary(room => room.Id));
    readonly Dictionary<int, RoomGuest> people = [];

    /// <summary>Also of those who have left: who comes back at once has done no less.</summary>
    readonly Dictionary<int, RoomManners> manners = [];

    [Hears]
    void Forget(DeletedPlayer gone) => Close(gone.Player);

    static IEnumerable<Room> Open(HouseRooms house, ComputerPlayers computers, Countries countries)
    {
        var hosts = computers.All().ToDictionary(player => player.Name, player => player.Id);
        return house.Rooms.Select((room, place) => new Room(HouseRooms.First + place, hosts.GetValueOrDefault(room.Host))
        {
            Name = room.Name,
            Notice = room.Notice,
            Cover = room.Cover,
            Country = countries.IdOf(room.Country),
            Label = room.Label,
            Official = room.Official,
            Kind = 4,
            Layout = room.Layout,
            Regulars = room.Guests,
            Language = Languages.SpokenIn(room.Country),
            Subject = room.Subject,
            Habit = room.Habit,
            Faces = room.Faces,
            Background = room.Background,
            StartExperience = room.Experience,
            ClubName = room.Club,
        });
    }

    public IReadOnlyCollection<Room> All => rooms.Value.Values;

    public Room? Find(long id) => rooms.Value.GetValueOrDefault(id);

    public Room? OwnedBy(int player) => All.FirstOrDefault(room => room.Owner == player);

    public RoomManners MannersOf(int player)
    {
        if (!manners.TryGetValue(player, out var own))
            manners[player] = own = new();
        return own;
    }

    /// <summary>The player as a guest of the room that he is in.</summary>
    public RoomGuest? GuestOf(int player) => people.GetValueOrDefault(player);

    public RoomGuest? GuestOf(Connection connection) => GuestOf(connection.PlayerId) is { } guest && guest.Connection == connection ? guest : null;

    /// <summary>Opens a player's own room, or finds the one that he has.</summary>
    public Room Open(int owner, string name, string cover, int country)
    {
        if (OwnedBy(owner) is { } own)
            return own;
        var room = book.Open(owner, name, cover, country);
        // What is taken back gives its number to the next room.
        database.Afterwards(() => rooms.Value[room.Id] = room);
        return room;
    }

    /// <summary>His room goes with him. Whoever is there is told what he would read if he came only now, and his client leads him out.</summary>
    internal void Close(int owner)
    {
        if (GuestOf(owner) is { } guest)
            Leave(guest);
        if (OwnedBy(owner) is not { } room)
            return;
        foreach (var other in room.Everybody.ToArray())
        {
            other.Hear(new LogInRes { Code = (int)Enums.Code.BarNotFound, Room = new RoomView { Roomid = room.Id } });
            Leave(other);
        }
        rooms.Value.Remove(room.Id);
        book.Forget(room);
    }

    /// <summary>
    /// Lets somebody in, who leaves the room in which he was before. Whoever is there already, and only comes again or on another line, keeps his seat,
    /// and nobody hears of it.
    /// </summary>
    public RoomGuest Enter(Room room, TablePlayer person, Connection? connection, bool looksIn = false, bool isBack = false)
    {
        if (GuestOf(person.Id) is { } before)
        {
            if (before.Room == room && !before.LooksIn)
            {
                Follow(before, connection);
                return before;
            }
            Leave(before);
        }
        var guest = people[person.Id] = new RoomGuest(room, person)
        {
            Role = book.RoleOf(person.Id, room),
            EarnedLevel = clubs.LevelOf(person.Id, room),
            Label = book.LabelOf(person.Id, room),
            IsSilenced = book.IsSilenced(person.Id, room),
            TakesDares = person.IsComputer || book.MayBeDrawn(person.Id),
            Came = clock.Elapsed,
            LooksIn = looksIn,
            Things = things.Of(person.Id),
            Blocked = blocks.Of(person.Id),
            Manners = MannersOf(person.Id),
        };
        room.Add(guest);
        Follow(guest, connection);
        if (!looksIn)
            TellArrival(guest);
        if (connection != null)
            seats.Follow(guest, isBack && !looksIn);
        return guest;
    }

    /// <summary>Somebody who looked in has decided to stay.</summary>
    public void Stay(RoomGuest guest)
    {
        if (!guest.LooksIn)
            return;
        guest.LooksIn = false;
        TellArrival(guest);
    }

    /// <summary>Those in all rooms who can come into this one, or are there.</summary>
    public IEnumerable<RoomGuest> WhoCanCome(Room room) => All.SelectMany(static other => other.Everybody).Where(guest => guest.Connection != null && book.MayEnter(guest.Person.Id, room));

    /// <summary>Those in other rooms hear it too, with the way there: nobody who has blocked him, or whom his room bars.</summary>
    public void TellElsewhere(RoomGuest by, object notice)
    {
        foreach (var guest in WhoCanCome(by.Room).Where(guest => guest.Room != by.Room && !guest.Blocked.Contains(by.Person.Id)))
            guest.Hear(notice);
    }

    void TellArrival(RoomGuest guest)
    {
        guest.Tell(new NoticeUserLog { Kind = Entered, User = guest.AsUser(), Online = guest.Room.Count });
        // Also when what is written down of it finds no room on the disk.
        database.Afterwards(() => happenings.Tell(new EnteredRoom(guest)));
    }

    void Follow(RoomGuest guest, Connection? connection)
    {
        if (guest.Connection == connection)
            return;
        guest.Connection = connection;
        guest.ClosedLine.Unregister();
        if (connection == null)
            return;
        guest.ClosedLine = connection.Closed.Register(() => Lose(guest, connection));
        happenings.Tell(new SeesRoom(guest));
    }

    void Lose(RoomGuest guest, Connection connection)
    {
        if (guest.Connection != connection)
            return;
        guest.Connection = null;
        if (guest.LooksIn)
        {
            Leave(guest);
            return;
        }
        guest.Losses++;
        Await(guest, Patience);
    }

    void Await(RoomGuest guest, TimeSpan patience)
    {
        var losses = guest.Losses;
        clock.After(patience, () =>
        {
            if (guest.Connection == null && guest.Losses == losses)
                Leave(guest);
        });
    }

    [Hears]
    void Await(OpenedRoomLine line)
    {
        if (GuestOf(line.Player) is { Connection: null } guest)
            Await(guest, ShortPatience);
    }

    /// <summary>He has to go as soon as it is booked that he may not come back at once.</summary>
    public void SendOut(RoomGuest guest, int by) => database.Afterwards(() =>
    {
        Leave(guest);
        happenings.Tell(new SentOutOfRoom(guest.Room, guest.Person.Id, by));
    });

    public void Leave(RoomGuest guest)
    {
        if (GuestOf(guest.Person.Id) != guest)
            return;
        people.Remove(guest.Person.Id);
        guest.ClosedLine.Unregister();
        seats.StopFollowing(guest);
        guest.StandUp();
        guest.Room.Remove(guest);
        happenings.Tell(new LostRoom(guest));
        if (guest.LooksIn)
            return;
        guest.Tell(new NoticeUserLog { Kind = Left, User = guest.AsUser(), Online = guest.Room.Count });
        happenings.Tell(new LeftRoom(guest));
    }
}

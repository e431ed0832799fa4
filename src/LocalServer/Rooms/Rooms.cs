using Vorna.LocalServer.Ludo;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>The chat rooms, and who is in which.</summary>
[Service]
sealed class Rooms
{
    const int FirstId = 100_001;
    const int Entered = 0;
    const int Left = 1;

    readonly Dictionary<long, Room> rooms;
    readonly Dictionary<int, RoomGuest> people = [];

    public Rooms(ComputerPlayers computers)
    {
        rooms = new[]
        {
            new Room(FirstId, "Lagoon Lounge", "Come in, sit down, say hello", 1),
            new Room(FirstId + 1, "Board Talk", "Tips and tales of the board", 2),
            new Room(FirstId + 2, "Music Corner", "Share what you listen to", 3),
            new Room(FirstId + 3, "Night Owls", "For all who can't sleep", 1),
            new Room(FirstId + 4, "Beginners Welcome", "Ask anything", 2),
        }.ToDictionary(room => room.Id);
        foreach (var room in rooms.Values)
            SeatComputers(room, computers);
    }

    static void SeatComputers(Room room, ComputerPlayers computers)
    {
        const int usualLevel = 12;
        var people = new List<TablePlayer> { new(0, "", "", usualLevel, IsComputer: true) };
        for (var seat = 0; seat < 2 + room.Id % 3; seat++)
        {
            people.Add(computers.Invite(people));
            room.Add(new RoomGuest(room, people[^1]) { Seat = seat });
        }
    }

    public IReadOnlyCollection<Room> All => rooms.Values;

    public Room? Find(long id) => rooms.GetValueOrDefault(id);

    /// <summary>The player as a guest of the room that he is in.</summary>
    public RoomGuest? GuestOf(int player) => people.GetValueOrDefault(player);

    public RoomGuest? GuestOf(Connection connection) => GuestOf(connection.PlayerId) is { } guest && guest.Connection == connection ? guest : null;

    /// <summary>Lets somebody in, who leaves the room in which he was before, also on another line.</summary>
    public RoomGuest Enter(Room room, TablePlayer person, Connection connection, bool looksIn)
    {
        if (GuestOf(person.Id) is { } before)
            Leave(before);
        var guest = people[person.Id] = new RoomGuest(room, person, connection) { LooksIn = looksIn };
        room.Add(guest);
        if (!looksIn)
            TellArrival(guest);
        connection.Closed.Register(() => Leave(guest));
        return guest;
    }

    public static void TellArrival(RoomGuest guest) =>
        guest.TellOthers(new NoticeUserLog { Kind = Entered, User = guest.AsUser(), Online = guest.Room.Count });

    public void Leave(RoomGuest guest)
    {
        if (GuestOf(guest.Person.Id) != guest)
            return;
        people.Remove(guest.Person.Id);
        guest.Room.Remove(guest);
        if (guest.IsSeated)
            guest.Room.Tell(new NoticeUserMicDown { micOrder = guest.Seat, User = guest.AsTiny() });
        if (!guest.LooksIn)
            guest.Room.Tell(new NoticeUserLog { Kind = Left, User = guest.AsUser(), Online = guest.Room.Count });
    }
}

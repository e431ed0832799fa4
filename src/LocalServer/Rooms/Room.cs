using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>One chat room: who is there, and who sits on which of its eight seats.</summary>
sealed class Room(long id, string name, string notice, int label)
{
    public const int Seats = 8;
    public const int NoSeat = -1;

    readonly List<RoomGuest> guests = [];

    public long Id => id;
    public string Name => name;
    public string Notice => notice;
    public int Label => label;

    /// <summary>Those who look in from the feed are not among them.</summary>
    public IEnumerable<RoomGuest> Guests => guests.Where(guest => !guest.LooksIn);

    public IEnumerable<RoomGuest> Seated => guests.Where(guest => guest.Seat != NoSeat);

    public int Count => Guests.Count();

    public bool IsFree(int seat) => seat is >= 0 and < Seats && guests.TrueForAll(guest => guest.Seat != seat);

    public void Add(RoomGuest guest) => guests.Add(guest);

    public void Remove(RoomGuest guest) => guests.Remove(guest);

    public void Tell(Enums.Pck command, object message, RoomGuest? except = null)
    {
        foreach (var guest in guests)
            if (guest != except)
                guest.Connection?.Send(command, message, id);
    }
}

/// <summary>Somebody in a room; a computer player has no connection.</summary>
sealed class RoomGuest(TablePlayer person, Connection? connection)
{
    public TablePlayer Person => person;
    public Connection? Connection => connection;
    public int Seat { get; set; } = Room.NoSeat;
    public bool LooksIn { get; set; }
}

namespace Vorna.LocalServer;

/// <summary>One chat room: who is there, and who sits on which of its eight seats.</summary>
sealed class Room(long id, string name, string notice, int label)
{
    public const int Seats = 8;

    readonly List<RoomGuest> guests = [];

    public long Id => id;
    public string Name => name;
    public string Notice => notice;
    public int Label => label;

    /// <summary>What opens the room's voices to a client.</summary>
    public string ChannelKey => $"room-{id}";

    /// <summary>Those who look in from the feed are not among them.</summary>
    public IEnumerable<RoomGuest> Guests => guests.Where(guest => !guest.LooksIn);

    public IEnumerable<RoomGuest> Seated => guests.Where(guest => guest.IsSeated);

    public int Count => Guests.Count();

    public bool IsFree(int seat) => seat is >= 0 and < Seats && guests.TrueForAll(guest => guest.Seat != seat);

    public void Add(RoomGuest guest) => guests.Add(guest);

    public void Remove(RoomGuest guest) => guests.Remove(guest);

    /// <summary>Sends a notice to everybody here.</summary>
    public void Tell(object notice, RoomGuest? except = null)
    {
        var command = RoomCommands.Table.CommandOf(notice.GetType());
        foreach (var guest in guests)
            if (guest != except)
                guest.Connection?.Send(command, notice, id);
    }
}

using System.Security.Cryptography;
using System.Text;
using Common;

namespace Vorna.LocalServer.Ludo;

/// <summary>Somebody at a table, and how to reach him.</summary>
class TableGuest(TablePlayer person)
{
    readonly Allowance requests = new(atOnce: 30, perSecond: 8);
    readonly List<string> formerTickets = [];

    public TablePlayer Person { get; } = person;
    public int Id => Person.Id;
    public string Ticket { get; private set; } = NewTicket();

    /// <summary>Sends to the client once it knows the room; null before and while there is none.</summary>
    public Action<object>? Send { get; set; }

    public bool IsHere => Send != null;

    static string NewTicket() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    protected void RenewTicket()
    {
        formerTickets.Add(Ticket);
        Ticket = NewTicket();
    }

    public bool Holds(string ticket) => AreSame(ticket, Ticket);

    public bool HasHeld(string ticket) => formerTickets.Exists(former => AreSame(ticket, former));

    static bool AreSame(string one, string other) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(one), Encoding.UTF8.GetBytes(other));

    /// <summary>False when the client asks faster than any person could.</summary>
    public bool Allows(int times, TimeSpan now) => requests.Take(now, times);
}

/// <summary>Somebody who looks over a player's shoulder.</summary>
sealed class Watcher(TablePlayer person, Seat watched, WatchGameType reason) : TableGuest(person)
{
    public Seat Watched { get; } = watched;
    public WatchGameType Reason { get; } = reason;

    /// <summary>He sees the game in a chat room.</summary>
    public bool IsInRoom => Reason == WatchGameType.ChatRoom;

    /// <summary>The players have been told that he looks on.</summary>
    public bool IsNamed { get; set; }
}

using System.Security.Cryptography;

namespace Vorna.LocalServer.Ludo;

/// <summary>One player at a table: who he is, how to reach him and what he has set.</summary>
sealed class Seat(TablePlayer person, GamePlayer player, int number)
{
    const double RequestsAtOnce = 30;
    const double RequestsPerSecond = 8;

    double requestsLeft = RequestsAtOnce;
    TimeSpan lastRequest;

    public TablePlayer Person { get; } = person;
    public GamePlayer Player { get; } = player;
    public int Number { get; } = number;
    public int Id => Person.Id;
    public string Ticket { get; } = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    /// <summary>The player's connected client.</summary>
    public Action<object>? Client { get; set; }

    /// <summary>Sends to the client once it knows the room; null before and while there is none.</summary>
    public Action<object>? Send { get; set; }

    /// <summary>When the client is told the room even if it has not said which switches it uses.</summary>
    public TimeSpan? TellRoomAt { get; set; }
    public TimeSpan LostAt { get; set; }

    public int TimeOuts { get; set; }
    public bool IsOnAutomatic { get; set; }
    public bool? UndoSwitch { get; set; }
    public bool? ChatSwitch { get; set; }
    public bool WantsUndo => UndoSwitch ?? true;
    public bool IsChatOff => ChatSwitch is false;
    public int UndosUsed { get; set; }
    public int UndosThisTurn { get; set; }

    public bool IsPerson => !Person.IsComputer;
    public bool IsHere => Send != null;

    /// <summary>False when the client asks faster than any person could.</summary>
    public bool Allows(int requests, TimeSpan now)
    {
        requestsLeft = Math.Min(RequestsAtOnce, requestsLeft + (now - lastRequest).TotalSeconds * RequestsPerSecond);
        lastRequest = now;
        if (requestsLeft < requests)
            return false;
        requestsLeft -= requests;
        return true;
    }
}

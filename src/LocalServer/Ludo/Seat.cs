namespace Vorna.LocalServer.Ludo;

/// <summary>One player at a table: who he is, how to reach him and what he has set.</summary>
sealed class Seat(TablePlayer person, GamePlayer player, int number) : TableGuest(person)
{
    public GamePlayer Player { get; } = player;
    public int Number { get; } = number;

    /// <summary>The player's connected client.</summary>
    public Action<object>? Client { get; set; }

    /// <summary>Where the player is in the hall. Another device that wakes up there still looks for the table, with the ticket of before.</summary>
    public string Device
    {
        get;
        set
        {
            if (field != value)
                RenewTicket();
            field = value;
        }
    } = "";

    /// <summary>When the client is told the room even if it has not said which switches it uses.</summary>
    public TimeSpan? TellRoomAt { get; set; }
    public TimeSpan LostAt { get; set; }

    public int TimeOuts { get; set; }
    public bool IsSlowThisTurn { get; set; }
    public bool IsOnAutomatic { get; set; }

    /// <summary>The others know that he is not at the table.</summary>
    public bool IsAway { get; set; }

    public bool? UndoSwitch { get; set; }
    public bool? ChatSwitch { get; set; }
    public bool WantsUndo => UndoSwitch ?? true;
    public bool IsChatOff => ChatSwitch is false;
    public int Captures { get; set; }
    public int Arrivals { get; set; }
    public int Sixes { get; set; }
    public int Doubles { get; set; }
    public int Rockets { get; set; }
    public int RaceDeeds { get; set; }

    /// <summary>As long as he sat here.</summary>
    public int Throws { get; set; }
    public int UndosUsed { get; set; }
    public int UndosThisTurn { get; set; }

    public (int First, int Second)? ForcedDice { get; set; }

    /// <summary>What was thrown at him last; it hangs on his plate.</summary>
    public int LastGift { get; set; }

    /// <summary>When a computer player answers gifts again.</summary>
    public TimeSpan AnswersAgainAt { get; set; }

    public ChessGame.CoinBox? Savings { get; set; }

    public ChessGame.SkinBox? Chest { get; set; }

    public Common.GameTFPower? Energy { get; set; }

    public IReadOnlyList<GameFind> Finds { get; set; } = [];

    public bool IsPerson => !Person.IsComputer;

    /// <summary>What is played for a person who has left his team brings him nothing.</summary>
    public bool IsStillHis => IsPerson && !Player.HasLeft;
}

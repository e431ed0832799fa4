using GameHall;

namespace Vorna.LocalServer;

/// <summary>What a host wants to play.</summary>
sealed record HostedWish(int Game, GameType Type, int Stake, int Seats)
{
    public bool IsForTeams { get; init; }
    public bool CanBeWatched { get; init; } = true;
    public bool HasUndo { get; init; } = true;
    public bool HasBlockades { get; init; } = true;

    /// <summary>How hard a round of bingo is.</summary>
    public int Degree { get; init; }
}

/// <summary>Somebody at a hosted table.</summary>
/// <param name="Pot">Holds his stake; 0 for people whom the server plays.</param>
sealed record HostedSeat(int Player, int Number, int Cards, long Pot)
{
    /// <summary>Since when his line is broken. He keeps his seat for a while.</summary>
    public TimeSpan? AwaySince { get; init; }

    public bool IsAway => AwaySince != null;

    /// <summary>He has played here, and hasn't said yet whether he plays again.</summary>
    public bool IsAsked { get; init; }

    public bool IsReady => !IsAway && !IsAsked;
}

/// <summary>A table that somebody hosts, before and during its game.</summary>
sealed class HostedTable(long id, int host, HostedWish wish, long opened)
{
    readonly List<HostedSeat> seats = [];

    public long Id => id;
    public int Host => host;
    public HostedWish Wish => wish;
    public long Opened => opened;
    public IReadOnlyList<HostedSeat> Seats => seats;
    public IEnumerable<int> Players => seats.Select(static seat => seat.Player);
    public bool IsFull => seats.Count == wish.Seats;
    public bool IsRunning { get; set; }

    /// <summary>Whom the host has called here. One of the server's people gives him his seat, whenever he comes.</summary>
    public HashSet<int> Invited { get; } = [];

    /// <summary>Whom the host has sent away can't come back.</summary>
    public HashSet<int> SentAway { get; } = [];

    /// <summary>Who was in the last game here, and with how many cards. He can come back while there is a seat, unless he has sat down elsewhere.</summary>
    public Dictionary<int, int> PlayedLast { get; set; } = [];

    /// <summary>Grows with every change, so that a countdown knows whether it still counts.</summary>
    public int Changes { get; private set; }

    /// <summary>Until then the seats are kept for a friend.</summary>
    public TimeSpan KeptUntil { get; set; }

    /// <summary>Until then a friend thinks about whether he plays again.</summary>
    public TimeSpan AskedUntil { get; set; }

    /// <summary>A computer player is on his way.</summary>
    public bool ExpectsGuest { get; set; }

    /// <summary>Its host, whom the server plays, is about to begin.</summary>
    public bool HostBegins { get; set; }

    public HostedSeat? SeatOf(int player) => seats.Find(seat => seat.Player == player);

    public bool IsFree(int number) => number >= 1 && number <= wish.Seats && seats.TrueForAll(seat => seat.Number != number);

    public int FirstFree => Enumerable.Range(1, wish.Seats).First(IsFree);

    public void Put(HostedSeat seat)
    {
        var at = seats.FindIndex(other => other.Player == seat.Player);
        if (at < 0)
            seats.Add(seat);
        else
            seats[at] = seat;
        Changes++;
    }

    public void Remove(HostedSeat seat)
    {
        seats.Remove(seat);
        Changes++;
    }
}

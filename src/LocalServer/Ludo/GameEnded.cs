using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>A person is done with a game that he has really played: it is over, his last piece has arrived before the others', or he has left. He has his prize already.</summary>
/// <param name="Place">From 1 on; 0 for whoever has left, and for a team that has lost.</param>
public sealed record GameEnded(int Player, TableRequest Table, int Place, bool HasWon, long Prize) : IAnyGameEnded
{
    public bool HasLeft { get; init; }

    /// <summary>He sees the end. Else he may be in the hall, and the server has played for him.</summary>
    public bool IsThere { get; init; } = true;

    /// <summary>Pieces that he has sent home.</summary>
    public int Captures { get; init; }

    /// <summary>Pieces that he has brought to the middle.</summary>
    public int Arrivals { get; init; }

    /// <summary>The experience that his board has announced; among friends it says nothing of that.</summary>
    public int Told => Table.Mode == TableMode.Private ? 0
        : Captures * BoardExperience.Capture + Arrivals * BoardExperience.ForArrival(Table.Players.Count, Table.IsForTeams);

    public int Experience => Levels.ExperienceOf(HasWon, Told);

    public IReadOnlyList<int> Others => [.. Table.Players.Select(static other => other.Id).Where(other => other != Player)];

    // What his dice have shown, and the rockets that he has found.
    public int Sixes { get; init; }
    public int Doubles { get; init; }
    public int Rockets { get; init; }

    /// <summary>What the game put into his piggy bank; his result shows it.</summary>
    public CoinBox? Savings { get; set; }

    /// <summary>The chest that he has won, and its place.</summary>
    public SkinBox? Chest { get; set; }

    public IReadOnlyList<GameFind> Finds { get; set; } = [];

    /// <summary>What the game has brought him for his journey.</summary>
    public Common.GameTFPower? Energy { get; set; }
}

/// <summary>One of those whom the server plays has played a game here to its end.</summary>
public sealed record ComputerPlayed(int Player, bool HasWon, long Prize);

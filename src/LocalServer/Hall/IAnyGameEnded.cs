namespace Vorna.LocalServer;

/// <summary>A person is done with a game that he has really played, be it at the board or at bingo. He has his prize already.</summary>
interface IAnyGameEnded
{
    int Player { get; }
    bool HasWon { get; }

    /// <summary>He didn't wait for the end.</summary>
    bool HasLeft { get; }

    /// <summary>Coins.</summary>
    long Prize { get; }

    int Experience { get; }

    /// <summary>With whom he has played.</summary>
    IReadOnlyList<int> Others { get; }

    /// <summary>Gifts for chat rooms that lay on the way; his result shows them.</summary>
    IReadOnlyList<GameFind> Finds { set; }
}

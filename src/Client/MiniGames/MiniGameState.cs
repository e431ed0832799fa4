namespace MiniGame;

/// <summary>Where a game of blocks or fruits stands.</summary>
public enum MiniGameState
{
    None,

    /// <summary>The saved game could not be read, and a new one is asked for.</summary>
    ParseError,
    GuideWaitingFinish,
    WaitingStart,
    Playing,

    /// <summary>Nothing fits any more; the last move is still being shown.</summary>
    WaitingFinish,
    WaitingRevive,

    /// <summary>The server has not yet said that the score counts.</summary>
    WaitingReport,
    GameOver,
}

/// <summary>How somebody goes on after the end. The numbers travel.</summary>
public enum ReviveType
{
    AD = 1,
    Diamond = 2,
    Share = 3,
}

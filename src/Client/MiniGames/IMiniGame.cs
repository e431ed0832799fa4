using Vorna;

namespace MiniGame;

/// <summary>The windows of a game, and under what its clicks are counted.</summary>
/// <param name="FirstClick">The number of the first of its nine buttons.</param>
/// <param name="FirstPopup">The number of the first of its two results.</param>
public sealed record MiniGameWindows(UIData Game, UIData Settings, UIData Revive, UIData Result, string Page, int FirstClick, int FirstPopup)
{
    /// <summary>By this name what he is asked beside the game goes away when it ends.</summary>
    public const string Question = "BesideMiniGame";
}

/// <summary>One of the puzzle games, as the windows around it see it: result, revival, settings.</summary>
public interface IMiniGame : IMiniGameRankData
{
    MiniGameWindows Windows { get; }

    MiniGameData Data { get; }

    MiniGameController? Controller { get; }

    bool IsInGame { get; }

    /// <summary>The score was sent, and its answer is waited for.</summary>
    bool HasEndRequest { get; }

    /// <summary>Something was played that would be lost.</summary>
    bool CheckNeedSave { get; }

    void RequestRevive(ReviveType way);

    void RequestEndGame();

    void RequestSaveGameData();
}

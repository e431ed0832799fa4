using Vorna;

namespace MiniGame;

/// <summary>Runs one window's play of a puzzle game: its state, what it waits for, and what follows when nothing goes on.</summary>
public abstract class MiniGameController(IMiniGame game)
{
    public MiniGameState CurState { get; private set; }

    /// <summary>What the game has asked the server.</summary>
    public WebsocketRequestManager WebsocketRequestManager { get; } = new();

    public void SetState(MiniGameState state) => CurState = state;

    /// <summary>Each frame.</summary>
    public virtual void OnUpdate(float deltaTime) => WebsocketRequestManager.Process(deltaTime);

    public virtual void ResetData()
    {
        CurState = MiniGameState.None;
        WebsocketRequestManager.Clear();
    }

    /// <summary>Offers to go on, or ends the game.</summary>
    public virtual void GameOver(bool forceGiveUp)
    {
        // He was about to leave or to start again, and would find the boxes for it in the hall.
        EventManager.Inst.CloseYesAndNoUI.Invoke(MiniGameWindows.Question);
        UIManager.Inst.CloseUIForms(game.Windows.Settings);
        if (!forceGiveUp && game.Data.IsNeedRevive)
        {
            CurState = MiniGameState.WaitingRevive;
            StartReviving();
            UIManager.Inst.ShowUIForms(game.Windows.Revive);
            return;
        }
        CurState = MiniGameState.WaitingReport;
        game.RequestEndGame();
        UIManager.Inst.ShowUIForms(game.Windows.Result);
    }

    /// <summary>A page lay over the game, as when he has accepted an invitation. Boxes don't come back with it, and there would be nothing to do.</summary>
    public void BringResultBack()
    {
        if (CurState is MiniGameState.WaitingReport or MiniGameState.GameOver && !UIManager.Inst.ExistUI(game.Windows.Result))
            UIManager.Inst.ShowUIForms(game.Windows.Result);
    }

    protected virtual void StartReviving()
    {
    }

    /// <summary>The player may go on.</summary>
    public abstract void OnRevived();

    public void OnGiveUpRevive() => GameOver(true);

    /// <summary>A new game in the same window.</summary>
    public abstract void OnRestart();

    public virtual void OnGameEndRes(EndMiniGameResp reply)
    {
        if (reply.roomId == game.Data.RoomId && reply.gameType == game.Data.GameType)
            CurState = MiniGameState.GameOver;
    }

    public virtual void Dispose() => WebsocketRequestManager.Clear();
}

using GameHall;

namespace Vorna;

/// <summary>A window in which the player waits for others: what a lost line to the hall means there.</summary>
public abstract class WaitingForPlayers : FixedUIBase
{
    protected override void RegisterEvents()
    {
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, OnLoginRes);
        var events = EventManager.Inst;
        Hear(events.HallNetConnectError, LostNet);
        Hear(events.lostNet, LostNet);
        Hear(HallNet.Inst.OnReconnectEvent, OnConnectEnd);
        Hear(HallNet.Inst.WebSocket.OnStartReconnect, OnReConnectStart);
    }

    /// <summary>Whoever waits for players has no patience for a line that notices its silence by itself.</summary>
    protected virtual void LostNet()
    {
        OnReConnectStart();
        HallNet.Inst.StartReconnect();
    }

    protected virtual void OnReConnectStart() => UIManager.Inst.ShowBigLoading();

    static void OnConnectEnd() => UIManager.Inst.HideBigLoading();

    /// <summary>Back on the line: the game has begun meanwhile, or the place among the waiting players is gone.</summary>
    void OnLoginRes(LoginResponse res)
    {
        if (res.matchInfo is { } match)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMsgBox);
            MatchLogic.Inst.GoBackToGame(match);
            return;
        }
        UIManager.Inst.HideBigLoading();
        OnPlaceLost();
    }

    /// <summary>The server has given the place up when the line comes back without a game.</summary>
    protected abstract void OnPlaceLost();
}

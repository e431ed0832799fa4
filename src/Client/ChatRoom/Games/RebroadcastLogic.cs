using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The board game that a room watches together.</summary>
public sealed class RebroadcastLogic : SingletonLogic<RebroadcastLogic, RebroadcastData>
{
    public bool CheckWatchGame(long roomId) => false;

    /// <summary>No game can be watched yet.</summary>
    public void RequestRebroadcast(long gameId, long toId)
    {
    }

    public void Stop(bool flag)
    {
        if (!flag)
            return;
        EventManager.Invoke(EventEnum.NoGameLive);
        EventManager.Invoke(EventEnum.PelmarSettle);
    }

    public void ClearData() => (LogicData.gameId, LogicData.toId) = (0, 0);
}

public sealed class RebroadcastData
{
    public long gameId, toId;

    public readonly BindProperty<RespGameLiveSetting> setting = new();

    public readonly BindProperty<RespGameLiveConf> config = new();
}

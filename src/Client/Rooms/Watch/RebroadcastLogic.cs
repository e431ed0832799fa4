using Common;
using Vorna;
using Web;

namespace ChatRoom;

/// <summary>
/// The board game that a room watches together. The room names a game, and everybody in it looks on as a spectator. Namings are numbered: whatever still
/// loads, shows its result or waits, only the newest one acts.
/// </summary>
public sealed class RebroadcastLogic : SingletonLogic<RebroadcastLogic, RebroadcastData>
{
    int naming;

    /// <summary>Where the show is seen says whether the next game may begin; null while there is no such place.</summary>
    public Func<bool>? IsViewReady { get; set; }

    static RoomData Room => RoomLogic.Inst.LogicData;

    static bool IsForWatching => RoomMicLogic.Inst.LogicData.GetCurRoomMicType() == RoomMicType.Rebroadcast;

    /// <summary>The line to the board game is that of a show, not of a game of his own.</summary>
    static bool IsLookingOn => LDGameManager.Inst?.WatchType == WatchGameType.ChatRoom;

    /// <summary>The room shows this game, or none when one of the numbers is 0. A result that is on the screen is never cut short.</summary>
    public void RequestRebroadcast(long gameId, long toId)
    {
        var number = ++naming;
        if (gameId == LogicData.gameId && gameId != 0)
        {
            LogicData.waitNextRequestGame = false;
            return;
        }
        var isNone = gameId == 0 || toId == 0;
        LogicData.waitNextRequestGame = !isNone;
        if (IsViewReady == null)
            return;
        if (IsViewReady())
            Go();
        else
            RoutineManager.WaitForUntil(() => number != naming || IsViewReady?.Invoke() != false, Go);

        void Go()
        {
            if (number != naming || IsViewReady == null)
                return;
            if (isNone)
                End();
            else
                Begin(gameId, toId);
        }
    }

    void Begin(long gameId, long toId)
    {
        Stop(true);
        (LogicData.gameId, LogicData.toId, LogicData.waitNextRequestGame) = (gameId, toId, false);
        RepeatRequestRebroadcast();
    }

    /// <summary>The room's screen is large again, and has missed how this game began.</summary>
    public void BeginAnew()
    {
        if (LogicData.gameId != 0)
            Begin(LogicData.gameId, LogicData.toId);
    }

    void End()
    {
        EventManager.Invoke(EventEnum.NoGameLive);
        Stop(false);
        ClearData();
    }

    /// <summary>The way to the game takes too long: it is asked for once more.</summary>
    public void RepeatRequestRebroadcast()
    {
        if (LogicData.gameId != 0)
            MatchLogic.Inst.SendWatchGameRequest(WatchGameType.ChatRoom, (int)LogicData.toId, LogicData.gameId);
    }

    /// <summary>Stops looking on; the room's game is still known.</summary>
    /// <param name="triggerEvent">What is seen of it goes too.</param>
    public void Stop(bool triggerEvent)
    {
        if (triggerEvent)
        {
            EventManager.Invoke(EventEnum.NoGameLive);
            EventManager.Invoke(EventEnum.PelmarSettle);
        }
        if (IsLookingOn)
            LDGameManager.ExitWatch(true);
    }

    /// <summary>A table of his own calls the player. Whatever still comes of the show is not for him; back in the room he asks for it anew.</summary>
    public void GiveWay()
    {
        Stop(LogicData.gameId != 0);
        ClearData();
    }

    public void ClearData()
    {
        naming++;
        (LogicData.waitNextRequestGame, LogicData.gameId, LogicData.toId) = (false, 0, 0);
    }

    /// <summary>Whether the player may lead the show here; if not, he is told why.</summary>
    public static bool Check()
    {
        if (!IsForWatching)
            UIHelper.Toast("broadcast_available");
        else if (!Room.isOwnerOrAdmin)
            UIHelper.Toast("cr_allow_admin_mic_manage_error");
        else
            return true;
        return false;
    }

    /// <summary>Whether this is the game that the room shows.</summary>
    public bool CheckWatchGame(long gameId) => IsForWatching && gameId == LogicData.gameId && Room.roomId != 0;
}

public sealed class RebroadcastData
{
    /// <summary>What the room wants to see, and what there is to choose from.</summary>
    public readonly BindProperty<RespGameLiveSetting> setting = new();
    public readonly BindProperty<RespGameLiveConf> config = new();

    /// <summary>A game has been named, and the place for it isn't free yet.</summary>
    public bool waitNextRequestGame;

    /// <summary>The game that the room shows, and the player who is followed; 0 for none.</summary>
    public long gameId, toId;
}

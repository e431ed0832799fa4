using System.Globalization;
using Common;
using GameHall;
using Net.Message.Handle;
using Vorna.Engine;

namespace Vorna;

/// <summary>Turns the choices around the board game into requests to the hall. The answers go to the hall's handlers.</summary>
public sealed partial class MatchLogic : SingletonTemplate<MatchLogic>, IBaseHandler
{
    const int WatchLoadingTime = 30;

    readonly MatchTrackEvent matchTrackEvent = new();

    /// <summary>The line on which players are searched for.</summary>
    int searchLine;

    /// <summary>The hall hasn't answered the last search yet. Until then it tells only how the one before ended, and this one goes on.</summary>
    internal bool AwaitsAnswer { get => field && searchLine == HallNet.Inst.Lines; set; }

    /// <summary>What was chosen last for the board game; it comes back when the choice opens without a wish.</summary>
    public SelectLudoData? matchData;

    static int OwnId => PlayerData.Inst.id;

    /// <summary>Nobody waits for players whom a silent hall will never find. Asking also tries the line again.</summary>
    public static bool IsHallThere()
    {
        if (HallNet.Inst.IsPlusConnected())
            return true;
        UIManager.Inst.ToastByID("ids_toast_noNetError", ToastDelayType.ShortDelay);
        return false;
    }

    // Public matches

    public MatchGameRequest BuildMatchGame(int gameId, long gamePay, int playerNum, int type, int isPrivate, int canReplay) => new()
    {
        Idx = OwnId,
        gameId = gameId,
        gamePay = (int)gamePay,
        playerNum = playerNum,
        isPrivate = isPrivate,
        gameType = (GameType)type,
        gameGroup = GameGroup.SportsMode,
        isCanRePlay = canReplay,
    };

    public void SendMatchGame(MatchGameRequest request)
    {
        (searchLine, AwaitsAnswer) = (HallNet.Inst.Lines, true);
        RequestGame(request);
        StartWatch(request.gameType, request.gamePay, request.playerNum, false, false, false);
    }

    public void SendCancelMatch() => HallNet.Inst.SendMsg(Command.MatchCancel, new MatchGameCancelRequest { Idx = OwnId });

    /// <summary>The server has taken the player out of the waiting ones.</summary>
    public void OnMatchCancel()
    {
        UIManager.Inst.CloseAlsoCovered(UIDataMgr.UIMatching);
        UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamReady);
        UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamMatch, false);
        StopWatch(0, -1);
    }

    /// <summary>With the line the server gives up the search, and the team. Windows behind other pages ask for this when they come back. A search can have begun on the new line already.</summary>
    internal void OnPlaceLost()
    {
        GameData.Inst.Team = null;
        if (searchLine != HallNet.Inst.Lines)
            StopWatch(0, -1);
    }

    /// <summary>Back into a game that still runs. One that has ended meanwhile is told, and the player stays in the hall.</summary>
    public void GoBackToGame(MatchInfo match) => SendMatchReGameOp(match.Roomid, 1, answer =>
    {
        if (answer is { Op: 1, Result: GameHall.OperateResult.Success })
        {
            HallManager.Inst.QuickLoginInRoomFromPlaza(match);
            return;
        }
        UIManager.Inst.HideBigLoading();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMatching);
        UIManager.Inst.MakeSpecifyToast("ids_toast_gamefinish");
    });

    /// <summary>Answers whether the player goes back into his unfinished game (1) or gives it up (0).</summary>
    public void SendMatchReGameOp(long roomId, int isIn, Action<MatchReGameResponse?>? callback)
    {
        HallNet.Inst.SendMsg(Command.MatchRegame, new MatchReGameRequest { Idx = OwnId, Roomid = roomId, Op = isIn }, callback ?? (_ => { }));
        EventManager.Inst.ReMatchRes.Invoke(isIn == 1);
        TopScrollEntranceLogic.Inst.LogicData.SetHasMatch(false);
        // The game can have ended meanwhile, and he stays in the hall.
        TopScrollEntranceLogic.Inst.RequestLdActivity(false);
    }

    /// <summary>The table from which he has taken his prize.</summary>
    long leftTable;

    /// <summary>The line to a table can be dead, so the hall hears of it too: else he would still sit there for the server, and could play nothing else.</summary>
    public void LeaveWithPrize(long roomId)
    {
        leftTable = roomId;
        HallNet.Inst.Ask(Command.MatchRegame, new MatchReGameRequest { Idx = OwnId, Roomid = roomId, Op = 0 });
    }

    /// <summary>With the line to the hall dead as well, it doesn't know yet when it lets him in.</summary>
    internal bool HasLeft(MatchInfo? match) => match != null && match.Roomid == leftTable;

    // Private rooms

    /// <summary>He has asked for a seat at a private table, or for his old one, and wants to see it at once.</summary>
    internal bool WantsTable
    {
        get;
        set
        {
            field = value;
            if (value)
                TableCause = Surprise.Cause;
        }
    }

    /// <summary>The press with which he has asked for it: other news than the answer bring the table.</summary>
    internal long TableCause { get; private set; }

    public void RequestPrivateGame(MatchGameRequest request)
    {
        WantsTable = true;
        RequestGame(request);
    }

    /// <summary>His seat is kept when the line breaks, and his friends would wait for him.</summary>
    public void LeavePrivateTable() => HallNet.Inst.Ask(Command.MatchCancel, new MatchGameCancelRequest { Idx = OwnId });

    public void OnPrivateGameStartRequest() => HallNet.Inst.SendMsg(Command.MatchGamePrivateStart, new PrivateGameStartRequest { Idx = OwnId });

    public void OnPrivateGameOutPlayerRequest(int toid) =>
        HallNet.Inst.SendMsg(Command.MatchGamePrivateOutplayer, new PrivateGameOutPlayerRequest { Idx = OwnId, Toidx = toid });

    /// <summary>His friends wait for it, so it is said again when the line was lost with it.</summary>
    public void OnPrivateGameBackRequest(bool isagree)
    {
        WantsTable = isagree;
        HallNet.Inst.Ask(Command.MatchGamePrivateBack, new PrivateGameBackRequest { Idx = OwnId, isAgree = isagree ? 1 : 0 });
    }

    static void RequestGame(MatchGameRequest request)
    {
        LDGameManager.Inst.RoomInfo.roomType = (ChessGame.RoomType)request.gameType;
        HallNet.Inst.SendMsg(Command.MatchGame, request);
    }

    // Watching

    public void SendWatchGameRequest(WatchGameType watchType, int toId, long roomid)
    {
        if (watchType != WatchGameType.ChatRoom && !IsHallThere())
            return;
        HallNet.Inst.SendMsg(Command.MatchWatch, new WatchGameRequest { Idx = OwnId, toId = toId, roomId = Math.Max(roomid, 0), watchGameType = watchType });
        if (watchType != WatchGameType.ChatRoom)
        {
            GameData.Inst.EnterWatch = true;
            UIManager.Inst.ShowBigLoading(WatchLoadingTime, false, timeout: () => GameData.Inst.EnterWatch = false);
        }
        EventManager.Invoke(EventEnum.PelmarStartLoading);
    }

    // How long it takes to find players

    /// <summary>Whether the server still looks for players.</summary>
    public bool IsSearching => matchTrackEvent.matchWatch.IsRuning;

    public void StartWatch(GameType gameType, long bet, int playerNum, bool isTeam, bool isVip, bool isPrivate)
    {
        var attempt = matchTrackEvent;
        (attempt.gameType, attempt.bet, attempt.playerNum) = (gameType, bet, playerNum);
        (attempt.isTeam, attempt.isVip, attempt.isPrivate) = (isTeam, isVip, isPrivate);
        attempt.matchWatch.Restart();
    }

    /// <summary>Ends the attempt and tells its milliseconds, or 0 when none is under way.</summary>
    public long StopWatch(long roomId, int errorCode)
    {
        var watch = matchTrackEvent.matchWatch;
        if (!watch.IsRuning)
            return 0;
        watch.Stop();
        TrackEventManager.TagExpo("3000050", "Game_Match_Time_Page_show_expo", "Game_Match_Time_Page",
            "btn_type", matchTrackEvent.playerNum == 2 ? "0" : "1",
            "btn_select_rule", Text((int)matchTrackEvent.gameType),
            "btn_enter_fee", Text(matchTrackEvent.bet),
            "Match_Time", (watch.PassTime / 1000.0).ToString(CultureInfo.InvariantCulture),
            "FGameRoomID", Text(roomId),
            "errorCode", Text(errorCode));
        return watch.PassTime;
    }

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}

using Common;
using GameHall;
using Vorna;
using ErrorCode = GameHall.ErrorCode;
using OperateResult = GameHall.OperateResult;

namespace Net.Message.Handle.Hall;

// The way to a board game that others play: from a friend's page, a hosted table or a chat room, which shows it on its wall.
public sealed partial class MatchHandler
{
    /// <summary>So many seconds are left for the skins of the players.</summary>
    const float SkinTime = 4;

    [HallMessageBody(Command.MatchWatch, "watching a game")]
    void OnMatchWatch(WatchGameResponse reply)
    {
        var isShow = reply.watchGameType == WatchGameType.ChatRoom;
        // The room shows another game by now.
        if (isShow && !ChatRoom.RebroadcastLogic.Inst.CheckWatchGame(reply.Roomid))
            return;
        if (reply.Result != OperateResult.Success)
        {
            ReportNoWatch(reply.Code, isShow);
            return;
        }
        if (!isShow)
            ChatRoom.RebroadcastLogic.Inst.GiveWay();
        Prepare(reply);
        if (isShow)
            GameNet.Inst.StartConnect(reply.Host, reply.watchGameType);
        else
            GoThere(reply);
    }

    static void ReportNoWatch(ErrorCode code, bool isShow)
    {
        UIManager.Inst.HideBigLoading();
        GameData.Inst.EnterWatch = false;
        LDGameManager.Inst.WatchType = WatchGameType.WatchGameTypeNone;
        HallToast.Show(code);
        if (!isShow)
            return;
        EventManager.Invoke(EventEnum.PelmarStopLoading);
        EventManager.Invoke(EventEnum.NoGameLive);
        ChatRoom.RebroadcastLogic.Inst.ClearData();
    }

    static void Prepare(WatchGameResponse reply)
    {
        NetConfig.SettGameIP(reply.Host);
        var game = LDGameManager.Inst;
        game.RoomInfo.roomType = (ChessGame.RoomType)reply.gameType;
        game.RoomInfo.roomId = reply.Roomid;
        game.RoomInfo.SetGameMode(reply.isPrivate);
        game.TicketToken = reply.Token;
        game.WatchType = reply.watchGameType;
    }

    static void GoThere(WatchGameResponse reply)
    {
        if (reply.skinWatch == null)
            EnterBoard(reply);
        else
        {
            ThemeManager.Inst.PreloadWatchSkins(reply.skinWatch);
            Vorna.Timer.AddTimer(SkinTime, "watch", false, true).OnCompleted(() => EnterBoard(reply));
        }
        // There he finds himself again afterwards.
        if (reply.watchGameType == WatchGameType.Friend)
            RevertManager.Inst.m_changeToSocial = true;
        else if (reply.watchGameType == WatchGameType.VipRoom)
            RevertManager.Inst.m_changeToVipRoom = true;
    }

    /// <summary>Unless he has followed an invitation or logged out meanwhile.</summary>
    static void EnterBoard(WatchGameResponse reply)
    {
        if (GameData.Inst.EnterWatch)
            SceneLoader.Inst.LoadLudo(() => GameNet.Inst.StartConnect(reply.Host, reply.watchGameType));
    }
}

using GameHall;
using Vorna;
using Vorna.Engine;

namespace Net.Message.Handle.Hall;

// The private table, from its first guest until the host starts or closes it.
public sealed partial class MatchHandler
{
    static bool IsAtPrivateTable => UIManager.Inst.IsAt(UIDataMgr.UIPrivateMatching);

    [HallMessageBody(Command.MatchGamePrivate, "private room made")]
    void OnGetMatchPrivateGameResponse(PrivateMatchGameResponse reply)
    {
        LDGameManager.Inst.RoomInfo.roomType = (ChessGame.RoomType)reply.gameType;
        LDGameManager.Inst.PrivateRoomInfo.SetPrivateRoomInfo(reply);
        // After a broken line it is only told again.
        if (MatchLogic.Inst.WantsTable)
            EventManager.Inst.CreatRoom.Invoke(reply);
    }

    [HallMessageBody(Command.MatchGameInfo, "players so far")]
    void OnGetMatchInfoResponse(MatchGameInfoResponse reply)
    {
        if (reply.isPrivate != 1)
            return;
        LDGameManager.Inst.PrivateRoomInfo.seated = [.. reply.Players.Select(static player => player.Idx)];
        var isAsked = MatchLogic.Inst.WantsTable;
        MatchLogic.Inst.WantsTable = false;
        if (UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching) || !isAsked && IsAtPrivateTable)
            return;
        // The one where he has played can still lie behind the page from which he has gone to this one.
        if (IsAtPrivateTable)
            UIManager.Inst.CloseAlsoCovered(UIDataMgr.UIPrivateMatching);
        var table = UIDataMgr.UIPrivateMatching.With(reply);
        if (isAsked)
            Surprise.Follow(MatchLogic.Inst.TableCause, () => UIManager.Inst.ShowUIForms(table));
        else
            // His seat was kept while the line was broken. By now he may do something else, and can have given the seat up for it when he is back in the hall.
            UIManager.Inst.AddLoginPopList(table, PopIndex.ReturnGame, static () => MatchLogic.Inst.OnPrivateGameBackRequest(true), checkRepeat: true);
    }

    [HallMessageBody(Command.MatchGamePrivateBack, "back into the private room")]
    void OnMatchGamePrivateBack(PrivateGameBackResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            UIManager.Inst.ToastByID("ids_toast_roomnotexist", ToastDelayType.ShortDelay);
    }

    /// <summary>Somebody can leave in the moment in which the host starts. Then the table waits for players again.</summary>
    [HallMessageBody(Command.MatchGamePrivateStart, "private game started")]
    void OnPrivateGameStartResponse(PrivateGameStartResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            return;
        SceneLoader.Inst.LoadPlaza(() => HallToast.Show(reply.Code), true, MainType.BATTLE);
        MatchLogic.Inst.OnPrivateGameBackRequest(true);
    }

    [HallAnswer(Command.MatchGamePrivateOutplayer, "player removed")]
    void OnPrivateGameOutPlayerResponse(PrivateGameOutPlayerResponse reply)
    {
        if (reply.Toidx == PlayerData.Inst.id)
            LosePrivateTable("ids_toast_kickedroom");
    }

    [HallAnswer(Command.MatchGamePrivateCancel, "private room closed")]
    void OnPrivateGameCancelResponse(PrivateGameCancelResponse reply) => LosePrivateTable("RoomCanceled");

    /// <summary>The table is no longer his. Where he still plays there or reads the result, has not yet come back to it, or reads another page over it, he stays at what he does.</summary>
    static void LosePrivateTable(string why)
    {
        UIManager.Inst.RemovePopSequence(static waiting => waiting.index == PopIndex.ReturnGame);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching))
        {
            SceneLoader.Inst.LoadPlaza(() => UIManager.Inst.ToastByID(why, ToastDelayType.ShortDelay), false, MainType.BATTLE);
            return;
        }
        UIManager.Inst.CloseAlsoCovered(UIDataMgr.UIPrivateMatching);
        UIManager.Inst.ToastByID(why, ToastDelayType.ShortDelay);
    }
}

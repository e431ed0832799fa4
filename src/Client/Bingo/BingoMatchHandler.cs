using BingoGame;
using GameHall;
using Vorna;
using ErrorCode = Common.ErrorCode;
using OperateResult = Common.OperateResult;

namespace Net.Message.Handle.Hall;

/// <summary>How the hall brings players together for bingo.</summary>
public sealed class BingoMatchHandler : IBaseHandler
{

    [HallMessageBody(MessageTypeV2.BingoMatchConfigRes, "stakes of bingo")]
    static void OnBingoMatchConfigResponse(BingoMatchConfigResponse stakes)
    {
        BingoLogic.Inst.LogicData.BingoMatchConfig = stakes;
        EventManager.Inst.BingoMatchConfigRes.Invoke(stakes);
        KeptConfig.Write(PersistPathFile.BingoMatchGameConfig, stakes);
    }

    [HallMessageBody(MessageTypeV2.BingoMatchDegreeLock, "levels that the stakes need")]
    static void OnBingoMatchDegree(BingoMatchDegreeLockConfigResponse locks)
    {
        BingoLogic.Inst.LogicData.DegreeLockConfig = locks;
        if (BingoLogic.Inst.LogicData.BingoMatchConfig is { } stakes)
            EventManager.Inst.BingoMatchConfigRes.Invoke(stakes);
    }

    [HallMessageBody(MessageTypeV2.BingoMatchGameRes, "whether there is a place")]
    static void OnBingoMatchGameResponse(BingoMatchGameResponse reply)
    {
        BingoLogic.Inst.AwaitsAnswer = false;
        if (reply.Result == OperateResult.Success)
            UIDataMgr.UIBingoMatching.Tell(BingoMatchingOP.MATCHGAMESUCESS);
        else if (reply.customToast is { } toast)
            UIManager.Inst.MakeToast(toast);
        else
            UIManager.Inst.ToastSocketError(reply.Code);
    }

    /// <summary>Whoever has closed the window doesn't want to play any more.</summary>
    [HallMessageBody(MessageTypeV2.BingoMatchGameInfoRes, "who has come")]
    static void OnBingoMatchGameInfoResponse(BingoMatchGameInfoResponse news)
    {
        if (UIManager.Inst.ExistUIInScene(UIDataMgr.UIBingoMatchWait))
            UIDataMgr.UIBingoMatchWait.Tell(BingoMatchWaitOp.UPDATEMATCHINFO, news);
        else if (!BingoLogic.Inst.AwaitsAnswer)
            BingoLogic.Inst.RequestCancelMatchBingo();
    }

    [HallMessageBody(MessageTypeV2.BingoMatchGameCancelRes, "waits no more")]
    static void OnBingoGameCancelResponse(BingoGameCancelResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            UIManager.Inst.ToastSocketError(reply.Code);
        UIDataMgr.UIBingoMatchWait.Tell(BingoMatchWaitOp.CANCELMATCH);
    }

    [HallMessageBody(MessageTypeV2.BingoMatchGameSuccessRes, "the round begins")]
    static void OnBingoGameSuccessResponse(BingoGameSuccessResponse game)
    {
        BingoLogic.Inst.StartBingoGame(game.Roomid, game.Token, game.serverId);
        UIDataMgr.UIBingoMatchWait.Tell(BingoMatchWaitOp.SUCCESS);
    }

    [HallMessageBody(MessageTypeV2.BingoMatchGameFailRes, "no round came about")]
    static void OnBingoGameFailResponse(BingoGameFailResponse reply)
    {
        UIDataMgr.UIBingoMatchWait.Tell(BingoMatchWaitOp.FAILED);
        if (reply.Code == ErrorCode.BingoMatchRegameFaildNoEnoughMoney)
            UIManager.Inst.ToastErrorByID("ids_error_2006");
        else
            UIManager.Inst.ToastSocketError(reply.Code);
    }

    [HallMessageBody(MessageTypeV2.BingoMatchRegameRes, "another round")]
    static void OnBingoMatchRegameResponse(BingoGameBackResponse reply)
    {
        var isSuccess = reply.Result == OperateResult.Success;
        EventManager.Inst.OnBingoPlayAgain.Invoke(isSuccess);
        if (!isSuccess)
            UIManager.Inst.ToastSocketError(reply.Code, ToastDelayType.MiddleDelay);
    }
}

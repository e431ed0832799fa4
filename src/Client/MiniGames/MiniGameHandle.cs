using Common;
using MiniGame.BlockElimination;
using Net.Message;
using Net.Message.Handle;
using SyntheticFruits;
using Vorna;

namespace MiniGame;

/// <summary>Hands each answer to the game that it belongs to, and tells the player why something was refused.</summary>
public sealed class MiniGameHandle : SingletonTemplate<MiniGameHandle>, IBaseHandler
{
    static IMiniGameReplies? Find(int gameType) => gameType switch
    {
        BlockEliminationDefine.MiniGameType => BlockEliminationLogic.Inst,
        SynthetisFruitsDefine.MiniGameType => SyntheticFruitsLogic.Inst,
        _ => null,
    };

    static bool IsDone(OperateResult result, ErrorCode code)
    {
        if (result != OperateResult.Success)
            UIManager.Inst.ToastSocketError(code);
        return result == OperateResult.Success;
    }

    [HallMessageBody(MessageTypeV2.MiniGameStart, "a puzzle game begins")]
    static void OnStartGameResponse(StartMiniGameResp reply)
    {
        IsDone(reply.operateResult, reply.Code);
        Find(reply.gameType)?.OnStartGameResponse(reply);
    }

    [HallMessageBody(MessageTypeV2.MiniGameConfig, "prices of the puzzle games")]
    static void OnConfigResponse(MiniGameConfigResp reply)
    {
        IsDone(reply.operateResult, reply.Code);
        Find(reply.gameType)?.OnConfigResponse(reply);
    }

    [HallMessageBody(MessageTypeV2.MiniGameRevive, "another chance in a puzzle game")]
    static void OnReviveResponse(ReviveMiniGameResp reply)
    {
        var game = Find(reply.gameType);
        // He has had it already: its answer got lost, and he has asked again.
        if (game is IMiniGame { Data: var data } && reply.roomId == data.RoomId && reply.reviveCount > data.RevivedCount)
            reply.operateResult = OperateResult.Success;
        if (IsDone(reply.operateResult, reply.Code))
            game?.OnReviveResponse(reply);
    }

    [HallMessageBody(MessageTypeV2.MiniGameEnd, "the score of a puzzle game")]
    static void OnEndGameResponse(EndMiniGameResp reply)
    {
        // The box that the game opens then says it all.
        if (reply.Code != ErrorCode.MiniGameScoreError)
            IsDone(reply.operateResult, reply.Code);
        Find(reply.gameType)?.OnEndGameResponse(reply);
    }

    [HallMessageBody(MessageTypeV2.MiniGameSave, "a puzzle game is saved")]
    static void OnSaveGameDataResponse(SaveMiniGameGameResp reply)
    {
        IsDone(reply.operateResult, reply.Code);
        Find(reply.gameType)?.OnSaveGameDataResponse(reply);
    }

    [HallMessageBody(MessageTypeV2.MiniGameRankingList, "the best in a puzzle game")]
    static void OnRankListResponse(RankMiniGameResp reply)
    {
        IsDone(reply.operateResult, reply.Code);
        Find(reply.gameType)?.OnRankListResponse(reply);
    }

    [HallMessageBody(MessageTypeV2.MiniGameFriendRankingList, "friends in a puzzle game")]
    static void OnFriendRankListResponse(MiniGameFriendRankResp reply)
    {
        IsDone(reply.operateResult, reply.Code);
        Find(reply.gameType)?.OnRankListResponse(reply);
    }

    [HallMessageBody(MessageTypeV2.MiniGameGetPersonMaxscore, "the own best of the week")]
    static void OnGetPersonMaxScoreResponse(GetMiniGamePersonRankScoreResp reply)
    {
        if (IsDone(reply.operateResult, reply.Code))
            Find(reply.gameType)?.OnGetPersonMaxScoreResponse(reply);
    }

    [HallMessageBody(MessageTypeV2.MiniGameItemUse, "a helper of the fruits")]
    static void OnMiniGameItemUseResponse(ItemUseMiniGameResp reply)
    {
        if (!SyntheticFruitsLogic.Inst.IsLookingForHelper)
            IsDone(reply.operateResult, reply.Code);
        SyntheticFruitsLogic.Inst.OnItemUseMiniGameResponse(reply);
    }
}

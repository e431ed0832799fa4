using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

// What people play together in the room.
public sealed partial class RoomLogic
{
    public void RequestRoomBingoConfig(Action<RespBingoGameConfig>? success) =>
        Ask<ReqBingoGameConfig, RespBingoGameConfig>(RoomApiProtocal.bingo_game_config, new ReqBingoGameConfig { RoomId = LogicData.roomId }).Then(reply => success?.Invoke(reply));

    public void RequestRoomBingoHistory(Component behaviour, Action<RespBingoGameHistory>? success) =>
        Ask<ReqBingoGameHistory, RespBingoGameHistory>(behaviour, RoomApiProtocal.bingo_history, new ReqBingoGameHistory { RoomId = LogicData.roomId }, reply =>
        {
            reply.BingoLists.RemoveAll(static game => string.IsNullOrEmpty(game.BingoId));
            success?.Invoke(reply);
        });

    public void RequestRoomBingoHistoryDetail(Component behaviour, string bingoId, Action<RespBingoGameHistoryDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.bingo_history_detail, new ReqBingoGameHistoryDetail { RoomId = LogicData.roomId, BingoId = bingoId }, success);

    public void RequestRoomBingoLotteryHistory(Component behaviour, Action<RespBingoLotteryHistory>? success) =>
        Ask(behaviour, RoomApiProtocal.bingo_lottery_history, new ReqBingoLotteryHistory { RoomId = LogicData.roomId }, success);

    public void RequestRoomBingoLotteryHistoryDetail(Component behaviour, long bingoId, Action<RespBingoLotteryDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.RoomBingoLotteryDetail, new ReqBingoLotteryDetail { RoomId = LogicData.roomId, GameId = bingoId }, success);

    public static void RequestRoomBingolotteryConfig(Action<RespBingoLotteryConfig>? success) =>
        Ask<ReqBingoLotteryConfig, RespBingoLotteryConfig>(RoomApiProtocal.bingo_lottery_config, new ReqBingoLotteryConfig()).Then(reply => success?.Invoke(reply));

    public static void VoteConfig() => Ask<ReqVoteConfig, RespVoteConfig>(RoomApiProtocal.vote_config, new ReqVoteConfig()).Then(reply => VoteLogic.Inst.LogicData.config.Value = reply);

    public static void RequestRoomCrowdFundingGift(Component behaviour, long roomId)
    {
        CrowdFundingLogic.Inst.ClearData();
        Ask<ReqRoomCrowdGiftList, RespRoomCrowdGiftList>(behaviour, RoomApiProtocal.crowd_gift, new ReqRoomCrowdGiftList { RoomId = roomId }, reply => CrowdFundingLogic.Inst.LoadAllItem(reply.Lists, roomId));
    }

    public static void RequestRoomCrowdFundingGiftDetail(Component behaviour, long roomId, long giftId, Action<RespCrowdGiftDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.crowd_gift_detail, new ReqCrowdGiftDetail { RoomId = roomId, GiftId = (int)giftId }, success);

    public void RequestLightingGameDetail(long uid, string uuid, Action<bool, RespLightingGameDetail?> success) =>
        Ask<ReqLightingGameDetail, RespLightingGameDetail>(RoomApiProtocal.LightingGameDetail, new ReqLightingGameDetail { RoomId = LogicData.roomId, UserId = uid, Uuid = uuid })
            .Then(reply => success(true, reply)).Catch(_ => success(false, null));

    public static void RequestRoomGuessGameConfig() =>
        Ask<ReqRoomGuessGameConfig, RespRoomGuessGameConfig>(RoomApiProtocal.guess_game_config, new ReqRoomGuessGameConfig())
            .Then(static reply => GuessedNumberLogic.Inst.LogicData.config.Value = reply);

    /// <param name="val">Whether the player takes part in truth or dare.</param>
    /// <param name="success">Whether it worked, and whether he does now.</param>
    public void UpdateTruthDareSetting(bool val, Action<bool, bool>? success)
    {
        const int takesPart = 0, looksOn = 1;
        Ask<ReqUpdateTruthDareSetting, RespUpdateTruthDareSetting>(RoomApiProtocal.update_truth_dare_setting, new ReqUpdateTruthDareSetting { Val = val ? takesPart : looksOn }).Then(reply =>
        {
            foreach (var self in (ClientUserModel?[])[LogicData.userModel.Value, LogicData.GetUserModelByUid(PlayerData.Inst.id)])
                self?.TruthDare = reply.Val == takesPart;
            LogicData.UpdateTruthDareListById(PlayerData.Inst.id);
            success?.Invoke(true, reply.Val == takesPart);
        }).Catch(_ => success?.Invoke(false, false));
    }
}

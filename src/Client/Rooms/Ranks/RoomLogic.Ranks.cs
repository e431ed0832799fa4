using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

public sealed partial class RoomLogic
{
    /// <param name="rankType">A <see cref="RoomEnum.DiamondRankType"/>.</param>
    /// <param name="rankTime">A <see cref="RoomEnum.DiamondRankTime"/>.</param>
    public void RequestDiamondRank(int rankType, int rankTime, Action<RespRank>? success = null, Action? failure = null) =>
        RoomApi.RoomDiamondRank(new ReqRank { RankType = rankType, RankTime = rankTime }).Then(reply =>
        {
            success?.Invoke(reply);
            var rank = new ClientDiamondRank(reply);
            LogicData.SavaRankData(rank);
            LogicData.diamondRank.Value = rank;
        }).Catch(_ => failure?.Invoke());

    public static void RequestFansRank(Component behaviour, long userId, int rankType, Action<RespFansRank>? success) =>
        Ask(behaviour, RoomApiProtocal.fans_rank, new ReqFansRank { UserId = userId, RankType = rankType }, success);

    /// <summary>What is known stays when there is no answer.</summary>
    public void RequestContribRank()
    {
        if (LogicData.roomId != 0)
            RoomApi.RoomContribRank(new ReqRoomContribRank { RoomId = LogicData.roomId })
                .Then(reply => LogicData.roomContribRank.ForceValue = new ClientRoomContribRank(reply)).Catch(_ => LogicData.roomContribRank.ForceValue = LogicData.roomContribRank.Value);
    }
}

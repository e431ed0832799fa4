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

    public void RequestContribRank()
    {
        var room = LogicData.roomId;
        if (room != 0)
            RoomApi.RoomContribRank(new ReqRoomContribRank { RoomId = room }).Then(reply => Show(new ClientRoomContribRank(reply))).Catch(_ => Show(null));

        void Show(ClientRoomContribRank? rank)
        {
            if (room == LogicData.roomId)
                LogicData.roomContribRank.ForceValue = rank;
        }
    }
}

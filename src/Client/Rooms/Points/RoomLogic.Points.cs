using Vorna;
using Web;

namespace ChatRoom;

// Points for having been active in rooms.
public sealed partial class RoomLogic
{
    static bool GivesPoints => RoomIntegrateLogic.Inst.OpenIntegrateCummunity;

    static RoomIntegrateData Points => RoomIntegrateLogic.Inst.LogicData;

    public static void RequestRoomIntegrate(Action<RespMyCommunity>? success)
    {
        if (GivesPoints)
            Ask<ReqMyCommunity, RespMyCommunity>(RoomApiProtocal.my_community, new ReqMyCommunity()).Then(reply =>
            {
                Points.myTotalIntegrate.Value = reply.TotalPoints;
                Points.myTodayIntegrate.Value = reply.PointsTakenToday;
                Points.myTodayActivePoint.Value = reply.ActiveToday;
                Points.myYesterdayActivePoint.Value = reply.ActiveYesterday;
                Points.baseTodayActivePoint.Value = reply.ActiveBase;
                Points.baseYesterdayActivePoint.Value = reply.ActiveBaseYesterday;
                success?.Invoke(reply);
            });
    }

    public void RequestGetRoomIntegrate(CommunityPointsType type, Action<RespCommunityPoints>? success, Action? ended = null)
    {
        if (GivesPoints)
            AskForAnywhere<ReqCommunityPoints, RespCommunityPoints>(RoomApiProtocal.community_points, new ReqCommunityPoints { PointsType = type, RoomId = LogicData.roomId }).Then(reply =>
            {
                Points.myTotalIntegrate.Value += reply.Points;
                Points.myTodayIntegrate.Value += reply.Points;
                success?.Invoke(reply);
            }).Finally(ended);
    }

    public static void RequestIntegrateCommunity(Action<RespCommunityStats>? success)
    {
        if (GivesPoints)
            Ask<ReqCommunityStats, RespCommunityStats>(RoomApiProtocal.community_stats, new ReqCommunityStats()).Then(reply => success?.Invoke(reply));
    }

    public static void RequestIntegrateCommunityRecord(int pageId, Action<RespCommunityPointsRecord> success, Action<int> done)
    {
        if (GivesPoints)
            Ask<ReqCommunityPointsRecord, RespCommunityPointsRecord>(RoomApiProtocal.community_points_record, new ReqCommunityPointsRecord { Page = pageId }).Then(success).Finally(done);
        else
            done(0);
    }

    public static void RequestIntegrateMemberSettment(long roomId, Action<RespCommunityMgInfo>? success)
    {
        if (GivesPoints)
            Ask<ReqCommunityMgInfo, RespCommunityMgInfo>(RoomApiProtocal.community_mg_info, new ReqCommunityMgInfo { RoomId = roomId }).Then(reply => success?.Invoke(reply));
    }
}

using Game;
using GameHall;
using GameHallV2;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Long rankings come packed and in pieces. Whoever asked gets the last message and the whole list.</summary>
public sealed class RankHandler : IBaseHandler
{
    const int Best = 2000, Global = 2001, Props = 2002;

    /// <summary>No fault of which the player would be told.</summary>
    const int Lost = 0;

    readonly Dictionary<int, (int Next, List<byte> Bytes)> pieces = [];

    [HallMessageBody(Command.GlobalRank, "ranking of all players")]
    void OnGlobalRankResponse(GlobalRankResponseV3 reply) =>
        Take(Global, reply, reply.Result == OperateResult.Success ? null : reply.Code, reply.zipRankData, reply.Packno, reply.Packnum);

    [HallMessageBody(Command.PropRank, "ranking of those who use things best")]
    void OnPropRankResponse(PropRankResponse reply) =>
        Take(Props, reply, reply.Result == OperateResult.Success ? null : reply.Code, reply.zipRankData, reply.Packno, reply.Packnum);

    [HallMessageBody(Command.RankFirst3, "the first three of some rankings")]
    static void OnRankFirst3(RankFirst3Response reply)
    {
        var isDone = reply.Result == OperateResult.Success;
        GameProtoUtilsMgr.Inst.Response(Best, isDone ? 1 : (int)reply.Code, isDone ? reply.headRankItems : null);
    }

    void Take(int request, object reply, ErrorCode? refusal, byte[]? piece, int number, int count)
    {
        if (refusal is { } code)
        {
            GameProtoUtilsMgr.Inst.Response(request, (int)code, null);
            return;
        }
        var (next, gathered) = number == 0 ? (0, []) : pieces.GetValueOrDefault(request, (0, []));
        if (number != next)
        {
            // One of them was lost, and nobody waits for the rest.
            pieces.Remove(request);
            GameProtoUtilsMgr.Inst.Response(request, Lost, null);
            return;
        }
        gathered.AddRange(piece ?? []);
        pieces[request] = (number + 1, gathered);
        if (number + 1 < count)
            return;
        pieces.Remove(request);
        var packed = gathered.ToArray();
        var list = packed.Length == 0 ? new RankItems() : Messages.Decode<RankItems>(Utils.ReadGzip(packed));
        GameProtoUtilsMgr.Inst.Response(request, 1, (reply, list.rankItems));
    }

    // The league

    public const int LeagueLevel = 4;

    [HallMessageBody(Command.SegRank, "the league")]
    void OnSegRankResponse(SegRankResponse reply)
    {
        GameData.Inst.SegRankResponse = reply;
        if (reply.Result == OperateResult.Success)
        {
            HallNet.Inst.JoinRequestNum = 0;
            PlayerData.Inst.leagueRank = reply.myRank;
        }
        else if (reply.Code == ErrorCode.SegNotPartin)
        {
            if (PlayerData.Inst.level >= LeagueLevel)
                HallNet.Inst.RequestSegJoin();
            EventManager.Inst.JoinLeagueFail.Invoke(reply);
        }
        else if (reply.Code == ErrorCode.SegSeasonNoConf)
            EventManager.Inst.SegRankRewardNonConf.Invoke();
    }

    [HallMessageBody(Command.SegJoin, "joining the league")]
    void OnSegJoinResponse(SegJoinResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            HallNet.Inst.RequestSegRank();
        else
            HallNet.Inst.RequestJoinSegLimit();
    }

    [HallMessageBody(MessageTypeV2.CurrentSegId, "the player's league")]
    void OnCurrentSegId(CurrentSegmentIdResponse reply) => PlayerData.Inst.SetLeague(reply.currentSegId, reply.currentStar);

    // What has ended

    [HallMessageBody(Command.SegSettleList, "the end of a league's season")]
    void OnSegSettleRetsResponse(SegSettleRetsResponse reply)
    {
        if (reply.Result != OperateResult.Success || reply.settleRets is not [var end, ..])
            return;
        HallNet.Inst.SendFlushCurrency();
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIRankUp.With(new LeagueChange(end.beforeSegmentId, end.afterSegmentId, end.Rank)), PopIndex.LeaguaUp,
            end.settleRewards.Count > 0 ? () => ShowPrizes(end.settleRewards, PopIndex.LeaguaReward, "league_prizes") : null);
    }

    [HallMessageBody(Command.GlobalSettleList, "the end of the world ranking")]
    void OnGlobalSettleRetsResponse(GlobalSettleRetsResponse reply)
    {
        if (reply.Result == OperateResult.Success && reply.settleRets is [{ isReward: false, settleRewards.Count: > 0 } end, ..])
            ShowPrizes(end.settleRewards, PopIndex.GloabReward, "global", end.Rank);
    }

    [HallMessageBody(Command.PropSettleList, "the end of the joy makers' ranking")]
    void OnPropSettleRetsResponse(PropSettleRetsResponse reply)
    {
        if (reply.Result == OperateResult.Success && reply.settleRets is [{ isReward: false, settleRewards.Count: > 0 } end, ..])
            ShowPrizes(end.settleRewards, PopIndex.JoyReward, "zuziraze", end.Rank);
    }

    /// <param name="rank">His place, unless he has been told already.</param>
    static void ShowPrizes(List<SettleReward> prizes, PopIndex place, string ranking, int? rank = null)
    {
        var name = LocalizationManager.GetLocalizationData(ranking);
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIGet.With(new UIGetData("SetLeagueReward", prizes) { For = rank is { } at ? $"{name}\n{LeagueChange.Finished(at)}" : name }), place);
    }

    // Super stars

    [HallMessageBody(MessageTypeV2.SupernovaStageShowState, "whether there are super stars")]
    void OnSupernovaRankShowResponse(SupernovaRankShowResponse reply) => GameHallMgr.Inst?.GameRankMgr.SetSupernovaState(reply);
}

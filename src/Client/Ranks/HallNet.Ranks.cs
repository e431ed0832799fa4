using GameHall;

namespace Vorna;

// Rankings and leagues, and what their ends have brought.
public sealed partial class HallNet
{
    const int RankOfAll = 2;

    public void OnPropSettleRetsRequest()
    {
        if (HallManager.m_inst.IsAuto)
            SendMsg(Command.PropSettleList, new PropSettleRetsRequest { Idx = OwnId });
    }

    public void OnGlobalSettleRetsRequest()
    {
        if (HallManager.m_inst.IsAuto)
            SendMsg(Command.GlobalSettleList, new GlobalSettleRetsRequest { Idx = OwnId });
    }

    public void OnSegSettleRetsRequest()
    {
        if (HallManager.m_inst.IsAuto && PlayerData.Inst.level > 3)
            SendMsg(Command.SegSettleList, new SegSettleRetsRequest { Idx = OwnId });
    }

    public void RequestSegJoin() => SendMsg(Command.SegJoin, new SegRankRequest { Idx = OwnId });

    /// <summary>Joins the season at most once for each login.</summary>
    public void RequestJoinSegLimit()
    {
        if (JoinRequestNum >= 1 || PlayerData.Inst.level <= 3)
            return;
        JoinRequestNum++;
        RequestSegJoin();
    }

    public void RequestSegRank() => Ask(Command.SegRank, new SegRankRequest { Idx = OwnId });

    public void OnGlobalRankRequest() => Ask(Command.GlobalRank, new GlobalRankRequest { Idx = OwnId, Op = RankOfAll });

    public void OnZuzIrazeRankRequest() => Ask(Command.PropRank, new PropRankRequest { Idx = OwnId, Op = RankOfAll });

    public void OnRankFirst3Request(IEnumerable<RankType> rankTypeData) => Ask(Command.RankFirst3, new RankFirst3Request { rankTypes = [.. rankTypeData] });
}

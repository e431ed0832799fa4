using Game;
using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Long rankings come packed and in pieces. Whoever asked gets the last message and the whole list.</summary>
public sealed class RankHandler : IBaseHandler
{
    const int Best = 2000, Global = 2001, Props = 2002;

    readonly Dictionary<int, List<byte>> pieces = [];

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
        if (number == 0 || !pieces.TryGetValue(request, out var gathered))
            pieces[request] = gathered = [];
        gathered.AddRange(piece ?? []);
        if (number + 1 < count)
            return;
        pieces.Remove(request);
        var packed = gathered.ToArray();
        var list = packed.Length == 0 ? new RankItems() : Messages.Decode<RankItems>(Utils.ReadGzip(packed));
        GameProtoUtilsMgr.Inst.Response(request, 1, (reply, list.rankItems));
    }
}

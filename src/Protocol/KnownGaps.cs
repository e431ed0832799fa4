using System.Collections.Frozen;
using GameHall;

namespace Vorna;

/// <summary>
/// What one side says and the other does not take yet, by the feature that will. Everything else without a taker is an error in the log. Whoever
/// builds one of these features takes its lines out; tests fail for lines that are not needed any more.
/// </summary>
public static class KnownGaps
{
    /// <summary>Commands of the client without a handler on the server.</summary>
    public static readonly FrozenSet<Enum> Questions = new Enum[][]
    {
        /* ranks */ [Command.SegRank, Command.SegJoin, Command.SegSettleList, Command.PropSettleList, Command.GlobalSettleList],
        /* subscriptions */ [Command.SubscribeSkin, Command.UpdateSubscribeSkin],
        /* VIP rooms */ [Command.VipRoom, MessageTypeV2.ViproomExperienceCoupon],
        /* tasks */ [Command.DailyTask],
        /* people played with */ [Command.PlayerRecent],
        /* gifts and emojis at the table */ [Command.PropCost, MessageTypeV2.AccountEmojiList],
        /* events at the table */ [MessageTypeV2.ActivityPropConfigCmd, ChessGame.Command.FlushActProp],
        /* talk at the table */ [ChessGame.Command.GetAgoraToken, ChessGame.Command.GetTrtcToken, ChessGame.Command.MicOffSelf],
        /* lessons, and hints that show once */ [MessageTypeV2.CanNoviceGuideConcatenationCmd, MessageTypeV2.AccountPlayAnimation],
        /* bingo */ [MessageTypeV2.BingoMatchRegameReq],
    }.SelectMany(feature => feature).ToFrozenSet();

    /// <summary>Requests of the client without an endpoint on the server, of both web services.</summary>
    public static readonly FrozenSet<string> Requests = new string[][]
    {
        /* recruiting */ ["/VornaGame/RecruitNew/RecruitNewLinkAccount"],
    }.SelectMany(feature => feature).ToFrozenSet();

    /// <summary>Messages of the server without a handler in the client.</summary>
    public static readonly FrozenSet<string> Answers = new string[][]
    {
        /* friends */ [nameof(Command.FriendList), nameof(Command.FriendAddmsgList)],
    }.SelectMany(feature => feature).ToFrozenSet();
}

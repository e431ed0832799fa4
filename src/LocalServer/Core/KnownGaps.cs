using System.Collections.Frozen;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>
/// What the client asks and nobody answers yet, by the feature that will. Everything else without an answer is an error in the log. Whoever builds
/// one of these features takes its lines out; a test fails for lines that are answered.
/// </summary>
public static class KnownGaps
{
    public static readonly FrozenSet<Enum> Commands = new Enum[][]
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

    /// <summary>Of both web services.</summary>
    public static readonly FrozenSet<string> Paths = new string[][]
    {
        /* recruiting */ ["/VornaGame/RecruitNew/RecruitNewLinkAccount"],
    }.SelectMany(feature => feature).ToFrozenSet();
}

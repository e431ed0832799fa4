using GameHall;
using CustomToast = Common.CustomToast;

namespace Vorna;

/// <summary>What the matching window can be told.</summary>
public static class MatchOP
{
    /// <summary>The stake, and what was asked for.</summary>
    public static readonly UIMessage<int, MatchGameRequest> SET_INFO = new();
    public static readonly UIMessage REVERT_MATCHINFO = new();
    public static readonly UIMessage HIDE_CLOSE = new();
    public static readonly UIMessage PLAYERINFO = new();
    public static readonly UIMessage IS_CANBAO = new();
    public static readonly UIMessage STARTCONNECT = new();
    public static readonly UIMessage CLOSE_MATCHING = new();
    public static readonly UIMessage RELOGIN = new();

    /// <summary>Why, and the server's own words, if it sent any.</summary>
    public static readonly UIMessage<ErrorCode?, CustomToast?> MATCHFAIL = new();
}

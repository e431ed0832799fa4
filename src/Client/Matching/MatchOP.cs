namespace Vorna;

/// <summary>What the matching window can be told.</summary>
public enum MatchOP
{
    /// <summary>With the stake and the request.</summary>
    SET_INFO = 0,
    REVERT_MATCHINFO = 1,
    HIDE_CLOSE = 2,
    PLAYERINFO = 3,
    IS_CANBAO = 4,
    STARTCONNECT = 5,
    CLOSE_MATCHING = 6,
    RELOGIN = 7,

    /// <summary>With the error code and the server's own words, if it sent any.</summary>
    MATCHFAIL = 8,
}

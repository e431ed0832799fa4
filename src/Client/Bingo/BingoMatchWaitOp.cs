namespace Vorna;

/// <summary>What the window of those who wait for bingo can be told.</summary>
public enum BingoMatchWaitOp
{
    UPDATEMATCHINFO = 0,
    FAILED = 1,
    CANCELMATCH = 2,

    /// <summary>Something fell from the tree.</summary>
    BUYPROP = 3,
    UPDATETIME = 4,

    /// <summary>What a shake costs.</summary>
    GETPROPCONFIG = 5,
    CANCLICK = 6,
    LOGINNORESPONSE = 7,
    SUCCESS = 8,
}

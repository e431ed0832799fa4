using BingoGame;
using VornaSwagger;

namespace Vorna;

/// <summary>What the window of those who wait for bingo can be told.</summary>
public static class BingoMatchWaitOp
{
    public static readonly UIMessage<BingoMatchGameInfoResponse?> UPDATEMATCHINFO = new();
    public static readonly UIMessage FAILED = new();
    public static readonly UIMessage CANCELMATCH = new();

    /// <summary>Something fell from the tree.</summary>
    public static readonly UIMessage<MiniGameRewardModel?> BUYPROP = new();
    public static readonly UIMessage UPDATETIME = new();

    /// <summary>What a shake costs.</summary>
    public static readonly UIMessage<List<MiniGameConfigModel>?> GETPROPCONFIG = new();
    public static readonly UIMessage<bool> CANCLICK = new();
    public static readonly UIMessage LOGINNORESPONSE = new();
    public static readonly UIMessage SUCCESS = new();
}

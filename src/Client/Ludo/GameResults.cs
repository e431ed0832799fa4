using ChessGame;

namespace Vorna;

/// <summary>One player's line in a result.</summary>
public sealed class GameResultInfo
{
    public GameResultInfo()
    {
    }

    public GameResultInfo(bool isWin, int rank, int money, PlayerShowInfo? info) => (this.isWin, this.rank, this.money, this.info) = (isWin, rank, money, info);

    public bool isWin;
    public int rank;
    public int money;
    public PlayerShowInfo? info;
}

/// <summary>A finished game on its way to the result window.</summary>
public sealed class GameResults
{
    public GameID gameID;
    public List<GameResultInfo> infos = [];
    public bool isWin;

    /// <summary>He didn't want to play any more.</summary>
    public bool hasLeft;

    /// <summary>He has won because the others left at once.</summary>
    public bool isTooShort;

    public SkinBox? skinBoxInChessGame;
    public BingoGame.SkinBox? skinBoxInBingoGame;
    public List<BingoGame.Reward>? rewardsInBingoGame;
    public int[]? winsInBingoGame;
    public MatchType type = MatchType.PUBLIC;
    public VIPMatchType vipType = VIPMatchType.VIPNORMAL;
    public List<ChatRoomProp>? chessChatRoomProps;
    public List<BingoGame.ChatRoomProp>? bingoChatRoomProps;
    public object? coinBox;
    public Common.GameTFPower? TFPower;
}

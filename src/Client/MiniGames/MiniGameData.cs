using Vorna;

namespace MiniGame;

/// <summary>What both puzzle games keep: the server's view of the game, the chances to go on, and the rankings.</summary>
public abstract class MiniGameData
{
    public abstract int GameType { get; }

    /// <summary>Chance. A game that begins with a seed can be played again.</summary>
    public Random Luck { get; set; } = Random.Shared;

    public long Score { get; protected set; }

    public long HighScore { get; protected set; }

    /// <summary>His best when this game began.</summary>
    public long BestBefore { get; private set; }

    /// <summary>The number of this sitting, 0 when there is none.</summary>
    public long RoomId { get; protected set; }

    public string SignStr { get; protected set; } = "";

    /// <summary>How many moves were made in this game.</summary>
    public abstract int MoveCount { get; }

    // The chances to go on

    public abstract bool HasConfig { get; }

    public abstract int MaxShareCount { get; }

    public abstract long ReviveDiamondCost { get; }

    public int DailyShareCount { get; protected set; }

    public int RevivedCount { get; protected set; }

    /// <summary>He has told a friend in this game.</summary>
    public bool IsShared { get; protected set; }

    /// <summary>Telling a friend was on offer when the game began.</summary>
    public bool HasShareCount { get; protected set; }

    int MostRevives => HasShareCount ? 2 : 1;

    public bool IsNeedRevive => HasConfig && RevivedCount < MostRevives;

    public bool ShowReviveShare => HasShareCount && !IsShared;

    public bool ShowReviveDiamond => RevivedCount < (HasShareCount && IsShared ? 2 : 1);

    public bool ShowReviveAd => HasShareCount ? IsShared && RevivedCount < 2 : RevivedCount < 1;

    // The server's answers

    public void SetSitting(StartMiniGameResp reply) => (RoomId, SignStr) = (reply.roomId, reply.Sign);

    protected void SetServerData(StartMiniGameResp reply, long best, int shares)
    {
        SetSitting(reply);
        (DailyShareCount, HighScore, BestBefore) = (shares, best, best);
        (RevivedCount, IsShared) = (reply.reviveCount, reply.shareRoomCount > 0);
        HasShareCount = DailyShareCount < MaxShareCount;
        PlayerData.Inst.SetDiamond(reply.Gold);
    }

    public void SetRevive(ReviveMiniGameResp reply)
    {
        if (reply.roomId != RoomId || reply.gameType != GameType)
            return;
        (DailyShareCount, RevivedCount, IsShared) = (reply.shareCount, reply.reviveCount, reply.shareRoomCount > 0);
        if (reply.reviveType == (int)ReviveType.Diamond)
            PlayerData.Inst.SetDiamond(reply.Gold);
    }

    public void SetEnd(EndMiniGameResp reply)
    {
        if (reply.roomId == RoomId && reply.gameType == GameType)
            HighScore = Math.Max(HighScore, reply.Score);
    }

    public virtual void ClearData() => (Score, RoomId, RevivedCount) = (0, 0, 0);

    /// <summary>The player leaves the game.</summary>
    public virtual void QuitClear() => (GlobalRankInfo, FriendsRankInfo, HighScore) = (default, default, 0);

    // Rankings

    public List<RankItem>? GlobalRankData { get; set; }

    public ShowRankInfo GlobalRankInfo { get; set; }

    public List<RankItem>? FriendsRankData { get; set; }

    public ShowRankInfo FriendsRankInfo { get; set; }
}

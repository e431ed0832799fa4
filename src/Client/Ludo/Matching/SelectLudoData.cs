using GameHall;

namespace Vorna;

public enum SelectLudoType
{
    PUBLIC = 0,
    PRIVATE = 1,
    TEAMUP = 2,
    NewTEAMUP = 3,
}

/// <summary>What the choice of a board game opens with, and what the player has chosen there.</summary>
public sealed class SelectLudoData
{
    /// <summary>An earlier choice comes back: game type and stake are taken over.</summary>
    public bool isRevert;

    public int playerNum;
    public long bets;
    public GameMode gameMode;
    public long roomId;
    public long teamId;
    public GameType gameType;
    public SelectLudoType selectType;

    /// <summary>Whose invitation led here, or −1.</summary>
    public long inviteId = -1;

    public SelectLudoData()
    {
    }

    public SelectLudoData(bool isRrt, int pNum, long bet, GameMode gMode, long rId, long tId, GameType type, SelectLudoType selType, long iId = -1) =>
        (isRevert, playerNum, bets, gameMode, roomId, teamId, gameType, selectType, inviteId) = (isRrt, pNum, bet, gMode, rId, tId, type, selType, iId);
}

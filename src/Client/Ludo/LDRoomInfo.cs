using ChessGame;

namespace Vorna;

/// <summary>The board-game room the client is in.</summary>
public sealed class LDRoomInfo
{
    // What the server calls a room's mode
    public const int PrivateMode = 1;
    public const int VipMode = 4;
    public const int TeamMode = 5;
    public const int VipTeamMode = 6;

    public long roomId;
    public int playerNum;
    public int bet;
    public bool IgnoreUndo;
    public bool IgnoreBlock;
    public long showRoomId;
    public int gameMode;
    public int cost = 500;
    public int sceneId;

    /// <summary>0 two players, 1 four players, 2 private, 3 team.</summary>
    public int gameType;

    public int teamType;
    public bool isNewTeamRule;
    public List<string> localNames = [];

    public MatchType matchType { get; private set; }

    public VIPMatchType vipmatchType { get; private set; }

    public RoomType roomType { get; set; }

    public TeamInfo? TeamInfo { get; set; }

    /// <summary>A room is matched in one of two ways; setting one clears the other.</summary>
    public MatchType MatchType
    {
        get => matchType;
        set => (matchType, vipmatchType) = (value, VIPMatchType.NONE);
    }

    public VIPMatchType VipMatchType
    {
        get => vipmatchType;
        set => (matchType, vipmatchType) = (MatchType.NONE, value);
    }

    public bool IsTeam => matchType == MatchType.TEAM || vipmatchType == VIPMatchType.VIPTEAM;

    public bool IsNewTeamRule => IsTeam && isNewTeamRule;

    public bool IsVipMode => vipmatchType != VIPMatchType.NONE;

    public void SetGameMode(int mode)
    {
        gameMode = mode;
        (matchType, vipmatchType) = mode switch
        {
            PrivateMode => (MatchType.PRIVATE, VIPMatchType.NONE),
            VipMode => (MatchType.NONE, VIPMatchType.VIPNORMAL),
            TeamMode => (MatchType.TEAM, VIPMatchType.NONE),
            VipTeamMode => (MatchType.NONE, VIPMatchType.VIPTEAM),
            _ => (MatchType.PUBLIC, VIPMatchType.NONE),
        };
    }

    public void SetGameType()
    {
        gameType = (matchType, playerNum) switch
        {
            (MatchType.PRIVATE, _) => 2,
            (MatchType.TEAM, _) => 3,
            (_, 2) => 0,
            (_, 4) => 1,
            _ => gameType,
        };
    }

    public void SetLDRoomInfo(QuickEnterRoomResponse res)
    {
        roomId = res.Roomid;
        roomType = res.roomType;
        showRoomId = res.showRoomid;
        cost = bet = res.Cost;
        sceneId = res.sceneId;
        IgnoreUndo = res.Undo == 1;
        IgnoreBlock = res.Block == 1;
        teamType = res.teamInfo is { newTeamingMode: true } ? 2 : 1;
        if (res.teamInfo != null)
        {
            TeamInfo = res.teamInfo;
            isNewTeamRule = res.teamInfo.newTeamingMode;
        }
        SetGameMode(res.isPublic);
        SetGameType();
    }

    public void Clear()
    {
        roomId = 0;
        IgnoreUndo = false;
        IgnoreBlock = false;
        roomType = RoomType.Normal;
    }
}

/// <summary>The private room that is being prepared or played.</summary>
public sealed class PrivateRoomInfo
{
    public long roomid;
    public int maxPlayerNum;
    public int gamePay;
    public int gameId = (int)GameID.LUDO;
    public GameHall.GameType gameType;
    public GameHall.GameGroup gameGroup;
    public long createTime;
    public int createIdx;

    /// <summary>Who is there so far, with the host.</summary>
    public int[] seated = [];

    public void SetPrivateRoomInfo(GameHall.PrivateMatchGameResponse info)
    {
        roomid = info.Roomid;
        maxPlayerNum = info.maxPlayerNum;
        gamePay = info.gamePay;
        gameId = info.gameId;
        gameType = info.gameType;
        gameGroup = info.gameGroup;
        createIdx = info.createIdx;
        createTime = info.createTime;
    }

    public void SetRoomId(long id) => roomid = id;
}

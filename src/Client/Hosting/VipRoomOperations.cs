namespace Vorna;

/// <summary>How people sit at a hosted table.</summary>
public enum VIPRoomGameType
{
    vippulicgame = 4,

    /// <summary>Two against two, each on a seat of his choice.</summary>
    vipteamup = 6,
}

/// <summary>Which tables the lobby shows.</summary>
public enum MyVipRoomType
{
    showall = 0,
    spectator = 1,
    waitstart = 2,
}

/// <summary>What the lobbies of hosted tables are told.</summary>
public enum VipRoomOp
{
    INITVIEW = 0,
    CHANGEROOMTYPE = 1,
    SHOWMYROOM = 2,
    SHOWCHAT = 3,
    SENDCHATMSG = 4,
    HIDECHAT = 5,
    VIPROOMEVENT = 6,
    UPDATAATTENIONROOM = 7,
    SEARCHROOM = 8,
    SETREDPOINT = 9,
}

public enum VipCreatRoomOp
{
    GETMONEYINFO = 0,
}

public enum VipBingoCreatRoomOp
{
    getConfigInfo = 0,
}

public enum VipBingoJoinRoomOp
{
    getConfigInfo = 0,
}

public enum VipSearchOp
{
    SEARCHROOM = 0,
    REFRESHROOM = 1,
}

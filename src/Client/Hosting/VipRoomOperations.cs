using GameHall;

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
public static class VipRoomOp
{
    public static readonly UIMessage INITVIEW = new();
    public static readonly UIMessage<MyVipRoomType?> CHANGEROOMTYPE = new();
    public static readonly UIMessage<VipRoomData?> SHOWMYROOM = new();
    public static readonly UIMessage SHOWCHAT = new();
    public static readonly UIMessage SENDCHATMSG = new();
    public static readonly UIMessage HIDECHAT = new();
    public static readonly UIMessage<VipRoomEvent, List<VipRoomData>> VIPROOMEVENT = new();
    public static readonly UIMessage<List<VipRoomData>> UPDATAATTENIONROOM = new();
    public static readonly UIMessage SEARCHROOM = new();
    public static readonly UIMessage<bool> SETREDPOINT = new();
}

public static class VipCreatRoomOp
{
    public static readonly UIMessage GETMONEYINFO = new();
}

public static class VipBingoCreatRoomOp
{
    public static readonly UIMessage getConfigInfo = new();
}

public static class VipBingoJoinRoomOp
{
    public static readonly UIMessage getConfigInfo = new();
}

public static class VipSearchOp
{
    public static readonly UIMessage<List<VipRoomData>> SEARCHROOM = new();
    public static readonly UIMessage<VipRoomEvent, List<VipRoomData>> REFRESHROOM = new();
}

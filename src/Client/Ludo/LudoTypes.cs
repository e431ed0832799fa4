namespace Vorna;

/// <summary>Where the client stands in a board game.</summary>
public enum GameState
{
    None = 0,
    Logined = 1,
    Playing = 2,
    Finish = 4,
}

/// <summary>Which chat a line belongs to.</summary>
public enum LDMsgType
{
    ALL = 0,
    TEAM = 1,
}

/// <summary>What the player did during a game.</summary>
[Flags]
public enum GameUserPerform
{
    None = 0,
    MicOpen = 1,
    SendGift = 2,
    SendQuickAndEmotion = 4,
    SendMsg = 8,
}

/// <summary>How a room was matched.</summary>
public enum MatchType
{
    NONE = 0,
    PRIVATE = 1,
    PUBLIC = 2,
    TEAM = 3,
    VIP = 4,
}

public enum VIPMatchType
{
    NONE = 0,
    VIPNORMAL = 1,
    VIPTEAM = 2,
}

/// <summary>How the next undo is paid.</summary>
public enum UndoType
{
    Unknow = -1,
    Free = 0,
    Ad = 1,
    UndoCard = 2,
    Cost = 3,
}

public enum LdActivityActionType
{
    Kill = 1,
    Arrive = 2,
    Win = 3,
    WinBet = 4,
}

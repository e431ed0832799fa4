namespace Vorna;

/// <summary>Which page shows a player.</summary>
public enum PlayerInfoStyle
{
    Hall = 0,
    Game = 1,
}

/// <summary>Where a report about a player comes from.</summary>
public enum ReportModule
{
    ROOM = 0,
    GAME = 1,
}

/// <summary>Whose profile is opened, and what is offered there.</summary>
public sealed class BasicPlayerInfoData
{
    public int PlayerId;

    /// <summary>The player as the opener knows him; fresher news replace it.</summary>
    public IPlayerInfo? PlayerInfo;

    /// <summary>Level, number, league, diamonds and coins.</summary>
    public bool[] basicInfo = [true, true, true, false, false];
    public bool isShowDelete;
    public bool isShowMute;
    public bool isShowAddFriendBtn;
    public bool isShowPrivate;
    public bool IsOverWriteGlobalInfo;
    public bool needFlushWinGate = true;

    /// <summary>He was seen in the ranking of medals, to which nothing leads back from there.</summary>
    public bool fromMedalRank;
    public ReportModule rModule;
    public PlayerInfoStyle PlayerInfoStyle;
}

namespace Vorna;

/// <summary>Which of a level's two prizes.</summary>
public enum PassRewardType
{
    Pass = 0,
    Free = 1,
}

/// <summary>What the page of the pass is told.</summary>
public enum EventPassOp
{
    UPDATAGOLDSBOUN = 0,
    SETDESCPOS = 1,
    CLOSEDESC = 2,
    CHECKMAXINDEX = 3,
    UPDATECOLLECTVIEW = 4,
    UPDATEBUYEVENTPASS = 5,
    SHOWMASK = 6,
    UPDATELEVELUP = 7,
}

/// <summary>What the window is told that sells the pass.</summary>
public enum BuyGoldPassOp
{
    CHANGEBUYBTN = 0,
}

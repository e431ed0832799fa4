using Vorna.Engine;

namespace Vorna;

/// <summary>Which of a level's two prizes.</summary>
public enum PassRewardType
{
    Pass = 0,
    Free = 1,
}

/// <summary>What the page of the pass is told.</summary>
public static class EventPassOp
{
    public static readonly UIMessage UPDATAGOLDSBOUN = new();
    public static readonly UIMessage<Node, string> SETDESCPOS = new();
    public static readonly UIMessage CLOSEDESC = new();
    public static readonly UIMessage CHECKMAXINDEX = new();
    public static readonly UIMessage UPDATECOLLECTVIEW = new();
    public static readonly UIMessage UPDATEBUYEVENTPASS = new();
    public static readonly UIMessage<bool> SHOWMASK = new();
    public static readonly UIMessage UPDATELEVELUP = new();
}

/// <summary>What the window is told that sells the pass.</summary>
public static class BuyGoldPassOp
{
    public static readonly UIMessage CHANGEBUYBTN = new();
}

namespace Vorna;

/// <summary>What is asked about the frames round a player's face.</summary>
public enum FrameOp
{
    Fetch_All = 0,
    Fetch_List = 1,
    Wear = 2,
    UnWear = 3,
    Buy = 4,
}

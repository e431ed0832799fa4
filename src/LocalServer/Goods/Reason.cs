namespace Vorna.LocalServer;

/// <summary>Why somebody got or lost something. The numbers are stored.</summary>
public enum Reason
{
    Welcome = 1,
    FreeCoins = 2,
    Ended = 3,
    WelcomeBack = 4,
    TableStake = 10,
    TablePrize = 11,
    StakeBack = 12,
    Undo = 13,
    Bought = 20,
    RoomMembership = 21,

    /// <summary>The shop's offers that cost no money.</summary>
    Shop = 22,

    /// <summary>A film was watched for it.</summary>
    Film = 23,
}

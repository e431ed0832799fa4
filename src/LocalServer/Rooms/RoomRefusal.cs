namespace Vorna.LocalServer;

/// <summary>Why the rooms' web service refuses, by the numbers that the clients know: an endpoint returns <c>Answer&lt;TReply&gt;</c>, and this instead of a reply.</summary>
public enum RoomRefusal
{
    /// <summary>Without a word to the player.</summary>
    Silent = 10_012,

    /// <summary>What was asked for has thrown.</summary>
    Failed = Enums.Code.Fail,

    NotFound = 10_005,
    TooFewDiamonds = 10_008,
    NotAllowed = 10_013,
    TooFewCoins = 10_016,
    NotHisRoom = 10_026,
    NotForHim = RoomResultCode.NotForHim,

    /// <summary>He has blocked whoever asks.</summary>
    Blocked = Enums.Code.PchatNotAllow,

    /// <summary>Guests are asked to link their account.</summary>
    NotForGuests = RoomResultCode.LoginNeeded,

    IsTaken = 10_029,
    HasOne = 10_030,
    TooMany = RoomResultCode.TooMany,
    DiskFull = RoomResultCode.DiskFull,
}

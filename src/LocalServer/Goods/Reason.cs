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
    Thrown = 14,
    Bought = 20,
    RoomMembership = 21,

    /// <summary>The gifts of a month of VIP.</summary>
    Vip = 24,

    /// <summary>Royal coins come with riches, and go for things.</summary>
    RoyalCoins = 25,
    RoyalExchange = 26,

    /// <summary>The shop's offers that cost no money.</summary>
    Shop = 22,

    /// <summary>A film was watched for it.</summary>
    Film = 23,

    /// <summary>What lay in a chest, and what was paid to open it sooner.</summary>
    Chest = 30,

    /// <summary>Helpers for bingo, and what lay on the cards.</summary>
    Bingo = 35,

    /// <summary>Another chance or a helper in blocks and fruits.</summary>
    Puzzle = 36,

    /// <summary>Stakes and wins of the slot machine.</summary>
    Slots = 37,

    /// <summary>Spins, stops, cars and raids on the road.</summary>
    Journey = 38,

    /// <summary>Given to somebody in a chat room, got back by luck, and grown while he was there.</summary>
    RoomGift = 40,
    RoomLuck = 41,
    RoomGrowth = 42,

    /// <summary>What rooms that watched his game have given a player brings him.</summary>
    WatchedGame = 43,
    RoomSalary = 45,
    RoomKind = 46,

    /// <summary>A card or pieces from the backpack, and what came of them.</summary>
    Used = 47,

    /// <summary>Presents for whoever goes into a room.</summary>
    RoomGuide = 48,

    /// <summary>Stakes and prizes of the games that people play in rooms.</summary>
    RoomGame = 49,

    /// <summary>Given to a friend in a private chat.</summary>
    PrivateGift = 50,

    /// <summary>It lay in a letter.</summary>
    Mail = 51,

    /// <summary>The present of a new level.</summary>
    Level = 52,

    /// <summary>Daily gifts, tasks, and whatever else the events bring.</summary>
    Event = 53,

    /// <summary>The levels of the gold pass.</summary>
    GoldPass = 54,

    /// <summary>Somebody has brought a friend, or was brought.</summary>
    Invitation = 55,

    /// <summary>Laid on a table where everybody plays with everybody, and picked up from it.</summary>
    Laid = 60,
    PickedUp = 61,

    /// <summary>Among those who won most in a day.</summary>
    DayWinner = 62,

    /// <summary>Points for having been active in rooms on the day before, and for what a club did in a week.</summary>
    Activity = 70,
    ClubWeek = 71,

    /// <summary>A task that the club of a room has done.</summary>
    ClubTask = 72,

    /// <summary>Points at an auction, what comes back of them, and what they bring.</summary>
    Bid = 73,
    BidBack = 74,
    Auction = 75,

    /// <summary>Vouchers from a draw, and those that were staked.</summary>
    VoucherDraw = 76,
    Voucher = 77,
}

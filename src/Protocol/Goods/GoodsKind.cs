namespace Vorna;

/// <summary>
/// The kinds of things that players own. Skins have the numbers that the messages give them; what is no skin begins at 101. What prizes and letters call them stands in <see cref="GoodsTraits"/>.
/// </summary>
public enum GoodsKind
{
    Dice = 1,
    Pieces = 2,
    Bubbles = 3,
    Boards = 4,

    /// <summary>The ground of somebody's bingo cards, and the mark that he puts on their numbers.</summary>
    BingoCards = 5,
    BingoStamps = 6,

    /// <summary>How somebody comes to a table.</summary>
    Entrances = 7,

    /// <summary>What is seen when a piece captures another, and when it arrives.</summary>
    Captures = 9,
    Arrivals = 10,

    NameColours = 11,

    // How somebody's page looks: the picture at its top, what hangs there, and its colours.
    Covers = 12,
    Adornments = 13,
    PageStyles = 14,

    Frames = 101,

    /// <summary>What stands behind the seats of a chat room.</summary>
    RoomBackgrounds = 104,
    Chests = 102,

    /// <summary>What stands on other goods: hot, new. Nobody owns them.</summary>
    Tags = 103,

    /// <summary>What players throw at each other at the table. They own some, and pay for the others.</summary>
    Throws = 105,

    /// <summary>What people in chat rooms give each other.</summary>
    RoomGifts = 110,

    /// <summary>Moving pictures that people send in rooms, and those that they play on their seats.</summary>
    Stickers = 111,
    MicEmojis = 112,

    // What others see of somebody in rooms: how he comes in, the waves round his voice, what stands beside his name, and the frame of his own room.
    RoomCars = 113,
    MicRipples = 114,
    RoomBadges = 115,
    RoomFrames = 116,

    /// <summary>So many of them together make a thing, and cards that become one when they are used.</summary>
    RoomPieces = 117,
    RoomCards = 118,

    // What has no drawings of its own, and so no list in the goods' file.
    Coins = 201,
    Diamonds = 202,
    RoyalCoins = 203,
    UndoCards = 204,
    FlyingMessages = 205,

    /// <summary>Parts of a skin, by the skin's id.</summary>
    SkinParts = 206,

    /// <summary>What purchases add to a player's royal level.</summary>
    Riches = 207,

    /// <summary>Throws that can be taken back because a film was watched.</summary>
    FilmUndos = 208,

    /// <summary>A VIP subscription, by its level.</summary>
    Vip = 209,

    /// <summary>What helps at bingo, by the numbers of its props; the hints last for a time.</summary>
    BingoHelpers = 210,

    /// <summary>As long as it lasts, games bring twice the experience.</summary>
    DoubleExperience = 211,

    /// <summary>As long as it lasts, somebody hosts tables as a VIP does.</summary>
    GuestTickets = 212,

    // What travellers have.
    TravelCrystals = 220,
    TravelEnergy = 221,
    TravelShields = 222,
    TravelStars = 223,

    /// <summary>Points for being there: people bid with them at the auctions of the rooms.</summary>
    RoomPoints = 230,

    /// <summary>Free stakes for the games of the rooms.</summary>
    Vouchers = 231,

    /// <summary>What a card adds to somebody's activity in rooms on the day on which he uses it. Nobody owns it.</summary>
    RoomActivity = 232,

    /// <summary>What cards bring to the club of the room in which they are used, and to the room's level. Nobody owns it.</summary>
    ClubPoints = 233,
    RoomProgress = 234,
}

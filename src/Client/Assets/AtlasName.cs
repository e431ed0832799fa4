/*
 * Picks packaged pictures by enum value: AssetLoader appends an atlas name as spelled to "Atlas/",
 * so renaming a member changes the path that is looked up.
 */
namespace Vorna;

/// <summary>Groups of small pictures; each is a folder of the assets.</summary>
public enum AtlasName
{
    CommonLess = 0,
    SkinStore = 1,
    Mail = 2,
    English = 3,
    Arabic = 4,
    Spanish = 5,
    Portuguese = 6,
    VIPIcon = 7,
    Plaza = 8,
    LudoAtlas = 9,
    GameGift = 10,
    LeagueGlobal = 11,
    MicEmojis = 12,
    PrivateChat = 13,
    MoneyIcon = 14,
    RewardIcon = 15,
    UIInfoChange = 16,
    VornaEmoji = 17,
    ClientIcon = 18,
    /// <summary>
    /// Flags are sprites named "icon_country_" plus the address's file name, or "0" without an
    /// address.
    /// </summary>
    Country = 19,
    ChessTip = 20,
    Match = 21,
    ChatRoom = 22,
    Bubble = 23,
    TravelStoreIcon = 24,
    TravelSlotIcon = 25,
    EventBg = 26,
    RoyalLevel = 27,
    CRLightingGame = 28,
    CRMemberTeam = 29,
    SlotMachineIcon = 30,
    GiftGrade = 31,
    MInigameSyntheticFruits = 32,
}

/// <summary>
/// The lower-cased name ends the texture path: Small loads default_small.
/// </summary>
public enum DefaultMedalType
{
    Small = 0,
    Big = 1,
}

/// <summary>
/// LoadDefaultFrame maps each value by hand; one without a case there gives null.
/// </summary>
public enum DefaultFrameType
{
    frame1 = 0,
    frame2 = 1,
}

/// <summary>The groups of icons that come with the game.</summary>
public enum OfflineIconType
{
    BingoReward = 0,
    BingoProp = 1,
    Gift = 2,
    NormalReward = 3,
    Currency = 4,
}

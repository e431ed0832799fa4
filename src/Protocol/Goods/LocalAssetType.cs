namespace Vorna;

/// <summary>What a reward is, for the choice of its picture.</summary>
public enum LocalAssetType
{
    None = 0,
    Coin = 1,
    Diamond = 2,
    HeadFrame = 3,
    Vip = 4,
    Exp = 5,
    VipRoomTicket = 12,
    Frag = 13,
    DoubleExp = 14,
    Skin = 15,
    Bingo = 17,
    ChatEmotions = 20,

    // Chests that are prizes, from the wooden to the royal one.
    Chest1 = 21,
    Chest2 = 22,
    Chest3 = 23,
    Chest4 = 24,
    ChatAsset = 41,
    InteractiveProps = 51,
    ChatBg = 110,
    ChatGift = 111,
    ChatProp = 112,
    Medal = 113,
    TravelCrystal = 200,
    TravelStrength = 201,
    Integrate = 999,
    MaiBo = 4003,

    /// <summary>The picture has an address of its own.</summary>
    URL = 99999,
}

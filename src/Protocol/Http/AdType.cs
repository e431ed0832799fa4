namespace Vorna;

/// <summary>What an advert is watched for.</summary>
public enum AdType
{
    None = 0,
    AdMall = 1,
    Resign = 2,
    Chest = 3,
    Undo = 4,
    ChestBoxSpeed = 5,
    BingoGift = 6,
    ChatRoom = 7,
    Fragment = 8,
    Interstitial = 9,
    Settle = 10,
    Banner = 11,
    MiniGame = 12,
    Max = 13,
}

namespace Vorna;

/// <summary>What the levels of the gold pass bring.</summary>
public enum GoldPassRewardType
{
    Coin = 1,
    Dia = 2,
    Head = 3,
    SkinPieces = 13,
    Expcapsule = 14,
    Skin = 15,
    Chest1 = 21,
    Chest2 = 22,
    Chest3 = 23,
}

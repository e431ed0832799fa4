namespace Vorna;

/// <summary>What stands in the royal exchange, by its numbers.</summary>
public enum ExchangeItemPreviewType
{
    HeadFrame = 3,
    Skin = 13,
    SkinFrag = 15,
    RoomBg = 110,
    Gift = 111,
    RoomItem = 112,
}

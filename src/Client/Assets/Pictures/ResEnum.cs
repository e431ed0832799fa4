namespace Vorna;

/// <summary>What a downloaded picture is for. Each kind has a folder of its name.</summary>
public enum ResEnum
{
    Pic = 0,
    Share = 1,
    Medal = 2,
    GiftExhibition = 3,
    ActivityIcon = 4,
    RoomPic = 5,
    RoomAtlas = 6,
    Banner = 7,
    Heads = 8,
    Background = 9,
    Reporter = 10,
    Feedback = 11,

    /// <summary>Fetched ahead of need; every kind looks here first.</summary>
    Preload = 12,
    Astc = 13,
}

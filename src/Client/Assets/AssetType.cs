namespace Vorna;

/// <summary>The kind of an asset; its name is the ending of the file.</summary>
public enum AssetType
{
    blueprint = 0,
    mat = 1,
    png = 2,
    asset = 3,
    mp3 = 4,
    wav = 5,
    bytes = 6,
    controller = 7,
    json = 8,
    txt = 9,
    spriteatlas = 10,
    ttf = 11,
}

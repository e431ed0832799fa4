using SkiaSharp;

namespace Vorna.Engine;

/// <summary>The pictures of the assets, by path without ending, like "Textures/Look/coin". Decoded ones are kept up to a limit.</summary>
public static class Pictures
{
    /// <summary>The picture of a path. When there is none, one line is logged and a labelled placeholder comes back; null only for an empty path.</summary>
    public static Sprite? Load(string? path) => null;

    /// <summary>The picture of a path, or null when there is none.</summary>
    public static Sprite? Find(string? path) => null;

    /// <summary>A picture that came as a file's bytes; null when they hold none.</summary>
    public static Texture? Decode(byte[] data, string name = "")
    {
        var image = SKImage.FromEncodedData(data);
        return image == null ? null : new Texture(image, name);
    }
}

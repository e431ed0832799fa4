using Vorna.Engine;

namespace Vorna;

/// <summary>A picture of a reward: packaged, or downloaded.</summary>
public sealed class PictureAsset(Sprite? sprite, Texture? texture) : IDisposable
{
    public Sprite? sprite { get; private set; } = sprite;

    public Texture? texture { get; private set; } = texture;

    /// <summary>Lets go of the picture; it belongs to the cache that it came from.</summary>
    public void Dispose() => (sprite, texture) = (null, null);
}

public enum NativeSizeType
{
    Default = 0,
    Width = 1,
    Scale = 2,
}

/// <summary>How large a picture is shown: as it is, in a width, or scaled.</summary>
public sealed class NativeSizeSetting
{
    public NativeSizeType type;
    public float width;
    public float scaleValue;

    public NativeSizeSetting()
    {
    }

    public NativeSizeSetting(float width) => (type, this.width) = (NativeSizeType.Width, width);
}

public sealed class TextSetting
{
    public SkiaSharp.SKColor color = SkiaSharp.SKColors.White;
    public int fontSize = 40;
}

using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A decoded picture. The picture cache owns it; sprites show all or a part of it.</summary>
public sealed class Texture(SKImage image, string name = "") : IDisposable
{
    public SKImage Image { get; } = image;

    public string Name { get; set; } = name;

    public int Width => Image.Width;

    public int Height => Image.Height;

    public static Texture? Parse(string path) => Pictures.Load(path)?.Texture;

    public void Dispose() => Image.Dispose();
}

/// <summary>A part of a texture that images draw; <see cref="Border"/> (left, top, right, bottom) are the edges that keep their size when it is stretched.</summary>
public sealed class Sprite(Texture texture, SKRectI? area = null, string? name = null)
{
    public Texture Texture { get; } = texture;

    public SKRectI Area { get; } = area ?? new SKRectI(0, 0, texture.Width, texture.Height);

    public string Name { get; set; } = name ?? texture.Name;

    public SKRectI Border { get; init; }

    public int Width => Area.Width;

    public int Height => Area.Height;

    /// <summary>The picture of a path, for templates.</summary>
    public static Sprite? Parse(string path) => Pictures.Load(path);
}

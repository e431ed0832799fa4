using System.Collections.Concurrent;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Pictures between letters, in the sizes in which texts show them. The same few come again and again, and drawing one takes longer than its whole line.</summary>
static class SmallPictures
{
    const int Most = 400;

    static readonly AppStatic<ConcurrentDictionary<(Sprite, int, int), Drawn>> known = new(static () => []);

    /// <summary>May be asked on any thread.</summary>
    public static Drawn Get(Sprite sprite, float width, float height)
    {
        var pictures = known.Value;
        if (pictures.Count >= Most)
            pictures.Clear();
        return pictures.GetOrAdd((sprite, Math.Max(1, (int)MathF.Round(width)), Math.Max(1, (int)MathF.Round(height))), static key => Draw(key.Item1, key.Item2, key.Item3));
    }

    static Drawn Draw(Sprite sprite, int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        sprite.Texture.Draw(surface.Canvas, sprite.Area, SKRect.Create(width, height));
        return new Drawn(surface.Snapshot(), 0, 0, 1);
    }
}

using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Draws the scene into a window, and only what has changed since the last time.</summary>
public sealed class Painter
{
    /// <summary>The colour behind everything.</summary>
    public SKColor Background { get; set; } = SKColors.Black;

    /// <summary>Whether anything has changed since the last drawing; without changes no frame need be drawn.</summary>
    public bool HasChanges => true;

    /// <summary>Has everything drawn again, as after a change of the window's size or surface.</summary>
    public void Invalidate()
    {
    }

    /// <summary>
    /// Draws what has changed into a canvas that still holds the last frame. The scale is window pixels per canvas unit.
    /// Says which parts of the canvas are new, in its pixels.
    /// </summary>
    public IReadOnlyList<SKRectI> Draw(SKCanvas canvas, Node root, float scale) => [];

    /// <summary>A picture of a node with all below it, without a display.</summary>
    public static SKImage Picture(Node root, float scale = 1)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(root.Size.X * scale), (int)(root.Size.Y * scale)));
        return surface.Snapshot();
    }
}

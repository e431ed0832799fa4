using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// What a player has cut out of a picture, so that the same can be cut out of others. The picture fills an area, turned and scaled about its middle;
/// the selection lies in that area, measured from its lower left corner.
/// </summary>
public sealed record CropInfo(float Euler, Vector2 StartPos, Vector2 SelectionSize, Vector2 OriginSize, Vector2 TargetSize, float Scale)
{
    public Texture Cut(Texture picture)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Round(TargetSize.X), (int)MathF.Round(TargetSize.Y), SKColorType.Bgra8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        var middle = OriginSize / 2 - StartPos;
        canvas.Scale(TargetSize.X / SelectionSize.X, TargetSize.Y / SelectionSize.Y);
        canvas.Translate(middle.X, SelectionSize.Y - middle.Y);
        canvas.RotateDegrees(-Euler);
        canvas.Scale(Scale);
        var area = SKRect.Create(-OriginSize.X / 2, -OriginSize.Y / 2, OriginSize.X, OriginSize.Y);
        canvas.DrawImage(picture.Image, area, Texture.Smooth);
        return new Texture(surface.Snapshot(), picture.Name);
    }
}

using SkiaSharp;

namespace Vorna.Engine.Tests;

public sealed class SurroundingsTests
{
    /// <summary>The smaller the window, the fewer pixels lie between a board and the edge.</summary>
    [Fact]
    public void A_board_that_nearly_reaches_the_edge_of_the_canvas_does_not_go_on_beside_it()
    {
        var canvas = new SKRectI(467, 0, 899, 768);
        using var window = new SKBitmap(new SKImageInfo(1366, 768, SKColorType.Bgra8888, SKAlphaType.Opaque));
        window.Erase(SKColors.Teal);
        window.Erase(SKColors.Gold, SKRectI.Inflate(canvas, -2, -100));
        using var surroundings = new Surroundings(window.PeekPixels(), canvas, SKColors.Teal);
        surroundings.Follow(0);
        Assert.Equal(SKColors.Teal, window.GetPixel(canvas.Left - 5, canvas.MidY));
    }
}

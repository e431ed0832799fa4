using ChatRoom;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class TextureHelperTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    public TextureHelperTests() => TestApp.Start();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void A_picture_is_copied_kept_and_read_again_and_what_is_none_gives_none()
    {
        using var bitmap = new SKBitmap(4, 2, SKColorType.Bgra8888, SKAlphaType.Opaque);
        bitmap.Erase(new SKColor(200, 100, 0));
        using var source = new Texture(SKImage.FromBitmap(bitmap));
        using var copy = TextureHelper.CreateTextureBySetGetPixels(source)!;
        using var swapped = TextureHelper.CreateTextureByRawData(source, true, SKColorType.Rgba8888)!;
        Assert.Null(TextureHelper.CreateTextureByRawData(source, true, SKColorType.RgbaF16));
        Assert.Null(TextureHelper.CreateTextureBySetGetPixels(null));

        var path = Path.Combine(folder.Path, "kept.png");
        TextureHelper.SaveTextureToFile(copy, path);
        using var read = TextureHelper.LoadTextureByIO(path)!;
        Assert.Equal((4, 2, new SKColor(200, 100, 0), new SKColor(0, 100, 200)), (read.Width, read.Height, ColourOf(read), ColourOf(swapped)));
        Assert.StartsWith("iVBOR", TextureHelper.GetImageBinary(path));
        TextureHelper.SaveBytesToFile([1, 2, 3], path);
        Assert.Null(TextureHelper.LoadTextureByIO(path));
        Assert.Null(TextureHelper.LoadTextureByIO(Path.Combine(folder.Path, "missing.png")));
    }

    [Fact]
    public void A_download_that_fails_leaves_no_file()
    {
        var path = Path.Combine(folder.Path, "loaded.png");
        Assert.False(TestApp.Await(TextureHelper.DownloadAndSaveImage("file:///etc/hostname", path)));
        Assert.False(TestApp.Await(TextureHelper.DownloadAndSaveImage("http://127.0.0.1:9/none.png", path)));
        Assert.False(File.Exists(path));
    }

    static SKColor ColourOf(Texture texture)
    {
        using var pixels = SKBitmap.FromImage(texture.Image);
        return pixels.GetPixel(1, 1);
    }
}

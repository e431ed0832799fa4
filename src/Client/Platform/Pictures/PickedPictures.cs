using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Pictures from the player's disk. They are looked at before they are decoded, and come no larger than needed.</summary>
public static class PickedPictures
{
    /// <summary>A file that is a picture, and small enough to be decoded.</summary>
    const long LargestFile = 20 << 20;
    const int LargestSource = 8192;
    const long MostPixels = 40_000_000;

    const int LargestSide = 1024;

    static readonly string[] endings = ["png", "jpg", "jpeg", "webp", "gif", "bmp"];

    /// <summary>Asks for one picture. Null when the player chose none; where there is no dialog he learns that he can drop one on the window.</summary>
    public static async Task<string?> ChooseAsync()
    {
        var answer = await GivenFiles.ChooseAsync(LocalizationManager.GetLocalizationData("pictures"), endings);
        if (!answer.HasDialog)
            UIManager.Inst.MakeSpecifyToast("drop_picture", ToastDelayType.LongDelay);
        return string.IsNullOrEmpty(answer.Path) ? null : answer.Path;
    }

    /// <summary>Null, and a word to the player, when the file is no picture or much too large.</summary>
    public static async Task<Texture?> LoadAsync(string path)
    {
        var (picture, fault) = await Workers.Run(() => Read(path));
        if (fault != null)
            UIManager.Inst.MakeSpecifyToast(fault, ToastDelayType.MiddleDelay);
        return picture;
    }

    static (Texture? Picture, string? Fault) Read(string path)
    {
        try
        {
            if (new FileInfo(path).Length > LargestFile)
                return (null, "picture_too_large");
            using var data = SKData.Create(path);
            using var codec = data == null ? null : SKCodec.Create(data);
            if (codec == null)
                return (null, "no_picture");
            var size = codec.Info.Size;
            if (Math.Max(size.Width, size.Height) > LargestSource || (long)size.Width * size.Height > MostPixels)
                return (null, "picture_too_large");
            using var encoded = SKImage.FromEncodedData(data);
            return encoded == null ? (null, "no_picture") : (new Texture(Shrink(encoded), Path.GetFileName(path)), null);
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            return (null, "no_picture");
        }
    }

    static SKImage Shrink(SKImage picture)
    {
        var scale = Math.Min(1, (float)LargestSide / Math.Max(picture.Width, picture.Height));
        var size = new SKImageInfo(Math.Max(1, (int)(picture.Width * scale)), Math.Max(1, (int)(picture.Height * scale)), SKColorType.Bgra8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(size);
        surface.Canvas.DrawImage(picture, SKRect.Create(size.Width, size.Height), Texture.Smooth);
        return surface.Snapshot();
    }
}

using System.Globalization;
using System.Numerics;
using ChatRoom;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Cuts pictures that players pick.</summary>
public static class ImgHelper
{
    /// <summary>
    /// Lets the player cut out a square, and keeps it as a file in the folder of the kind. The path comes back, or "" when nothing was cut out.
    /// Of a moving picture only the selection comes back: each of its frames is cut later. The picture is given back to memory.
    /// </summary>
    public static void CutImg(bool isGif, Texture texture, Action<string, CropInfo?> cropPath, ResEnum resType, int w, int h) =>
        ImageCropper.Show(texture, new Vector2(w, h), selection =>
        {
            var path = selection == null ? "" : Keep(isGif, texture, selection, resType);
            texture.Dispose();
            cropPath(path, path.Length == 0 ? null : selection);
        });

    static string Keep(bool isGif, Texture texture, CropInfo selection, ResEnum resType)
    {
        var time = Device.Clock.GetLocalNow().ToString("yyyyMMddhhmmssffff", CultureInfo.InvariantCulture);
        var path = Path.Combine(Device.PersistentDataPath, resType.ToString(), $"avatar_{time}_{PlayerData.Inst.m_prettyID}.png");
        if (isGif)
            return path;
        try
        {
            using var cut = selection.Cut(texture);
            TextureHelper.SaveTextureToFile(cut, path);
            return path;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            Log.Warning($"The picture can't be kept: {x.Message}");
            UIManager.Inst.ToastByID("ids_toast_uploadFail", ToastDelayType.LongDelay);
            return "";
        }
    }

    /// <summary>A copy in another size.</summary>
    public static Texture Resize(Texture texture, int targetX, int targetY)
    {
        using var surface = SKSurface.Create(new SKImageInfo(targetX, targetY, SKColorType.Bgra8888, SKAlphaType.Premul));
        surface.Canvas.DrawImage(texture.Image, SKRect.Create(targetX, targetY), Texture.Smooth);
        return new Texture(surface.Snapshot(), texture.Name);
    }
}

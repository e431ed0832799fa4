using SkiaSharp;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Pictures as files, and copies of them.</summary>
public static class TextureHelper
{
    /// <summary>The whole file as Base64 text.</summary>
    public static string GetImageBinary(string filePath) => Convert.ToBase64String(File.ReadAllBytes(filePath));

    /// <summary>A copy that lives on when the picture is given up; null without one.</summary>
    public static Texture? CreateTextureBySetGetPixels(Texture? source) => CreateTextureByRawData(source, false, default);

    /// <summary>A picture of the same bytes; null without one, or when there are too few of them for the format.</summary>
    /// <param name="setFormat">The bytes are read as <paramref name="format"/>, and not as those of the picture.</param>
    public static Texture? CreateTextureByRawData(Texture? source, bool setFormat, SKColorType format)
    {
        if (source == null)
        {
            Log.Warning("Texture is null");
            return null;
        }
        using var pixels = SKBitmap.FromImage(source.Image);
        var info = setFormat ? pixels.Info.WithColorType(format) : pixels.Info;
        return info.BytesPerPixel > 0 && info.BytesSize <= pixels.ByteCount && SKImage.FromPixelCopy(info, pixels.GetPixelSpan()) is { } copy ? new Texture(copy, source.Name) : null;
    }

    /// <summary>As PNG.</summary>
    public static void SaveTextureToFile(Texture texture, string path)
    {
        using var png = texture.Image.Encode(SKEncodedImageFormat.Png, 100);
        SaveBytesToFile(png.ToArray(), path);
    }

    public static void SaveBytesToFile(byte[] bytes, string path) => SafeFile.WriteAllBytes(path, bytes);

    /// <summary>Null when the file is missing or no picture.</summary>
    public static Texture? LoadTextureByIO(string fullPath)
    {
        try
        {
            return PictureDecoder.Decode(File.ReadAllBytes(fullPath), Path.GetFileNameWithoutExtension(fullPath));
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warning($"{fullPath} can't be shown: {x.Message}");
            return null;
        }
    }

    /// <returns>Whether the picture lies there now.</returns>
    public static async Task<bool> DownloadAndSaveImage(string imageUrl, string savePath)
    {
        if (!Uri.TryCreate(imageUrl, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            Debuger.LogError($"Failed to download image: {imageUrl} is no address");
            return false;
        }
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        var answer = await HttpTransport.SendAsync(request);
        if (answer.Error.Length > 0)
        {
            Debuger.LogError($"Failed to download image: {answer.Error}");
            return false;
        }
        SaveBytesToFile(answer.Body, savePath);
        Log.Info($"Image downloaded and saved to {savePath}");
        return true;
    }
}

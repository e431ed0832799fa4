namespace Vorna;

/// <summary>An animated head: a picture that holds all frames.</summary>
public sealed class GifAtlasInfo
{
    public string? AtlasUrl { get; set; }
    public int FrameCount { get; set; }
    public int FrameRate { get; set; }
    public bool IsShow { get; set; }

    /// <param name="dynamicHeaderUrl">The description that travels with a player, a <see cref="DynamicImageModel"/>.</param>
    public static GifAtlasInfo Read(string? dynamicHeaderUrl, int rateWithoutHead = 10)
    {
        if (string.IsNullOrEmpty(dynamicHeaderUrl))
            return new GifAtlasInfo { AtlasUrl = "", FrameCount = 1, FrameRate = rateWithoutHead };
        if (JsonText.Read<DynamicImageModel>(dynamicHeaderUrl) is not { } image)
            return new GifAtlasInfo { FrameCount = 1, FrameRate = 10 };
        return new GifAtlasInfo
        {
            AtlasUrl = image.ImageUrl,
            FrameCount = image.ImageFrames,
            FrameRate = image.ImageFrameRate,
            IsShow = image.IsShow,
        };
    }
}

public sealed class DynamicImageModel
{
    public string? ImageUrl { get; set; }

    /// <summary>The same picture for the graphics chips of phones.</summary>
    public string? AstcImageUrl { get; set; }

    public int ImageFrames { get; set; }
    public int ImageWidth { get; set; }
    public int ImageFrameRate { get; set; }
    public bool IsShow { get; set; }
}

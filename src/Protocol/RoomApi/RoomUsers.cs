using Vorna;

namespace Web;

public partial class RoomMember
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl, rateWithoutHead: 0);
    public string? AtlasUrl => GifAtlasInfo.AtlasUrl;
    public int FrameCount => GifAtlasInfo.FrameCount;
    public int FrameRate => GifAtlasInfo.FrameRate;
    public bool IsShowGif => GifAtlasInfo.IsShow;
}

public partial class DiamondRankUser
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);
    public string? AtlasUrl => GifAtlasInfo.AtlasUrl;
    public int FrameCount => GifAtlasInfo.FrameCount;
}

using Common;
using Vorna;

namespace Web;

public partial class RoomMember : IPlayerInfo
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl, rateWithoutHead: 0);
    public string? AtlasUrl => GifAtlasInfo.AtlasUrl;
    public int FrameCount => GifAtlasInfo.FrameCount;
    public int FrameRate => GifAtlasInfo.FrameRate;
    public bool IsShowGif => GifAtlasInfo.IsShow;

    string IPlayerInfo.GetName() => Name;
    int IPlayerInfo.GetIdx() => UserId;
    string IPlayerInfo.GetHeadUrl() => Avatar;
    GifAtlasInfo IPlayerInfo.GetGifInfo() => GifAtlasInfo;
    long IPlayerInfo.GetPrettyId() => PrettyId;
    int IPlayerInfo.GetLevel() => Level;
    int IPlayerInfo.GetSex() => Gender;
    int IPlayerInfo.GetVipLevelInt() => Vip;
    int IPlayerInfo.GetCountry() => 0;
    VIPLevel IPlayerInfo.GetVipLevel() => (VIPLevel)Vip;
    int IPlayerInfo.GetNobleLevel() => Noble;
    int IPlayerInfo.GetFrameId() => SkinId;
    UseSkinProto IPlayerInfo.GetSkinInfo() => new() { colorfulNickname = ColorfulNickname };
}

public partial class DiamondRankUser : IPlayerInfo
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);
    public string? AtlasUrl => GifAtlasInfo.AtlasUrl;
    public int FrameCount => GifAtlasInfo.FrameCount;

    string IPlayerInfo.GetName() => Name;
    int IPlayerInfo.GetIdx() => (int)UserId;
    string IPlayerInfo.GetHeadUrl() => Img;
    GifAtlasInfo IPlayerInfo.GetGifInfo() => GifAtlasInfo;
    long IPlayerInfo.GetPrettyId() => UserId;
    int IPlayerInfo.GetLevel() => 0;
    int IPlayerInfo.GetVipLevelInt() => Vip;
    int IPlayerInfo.GetCountry() => 0;
    VIPLevel IPlayerInfo.GetVipLevel() => (VIPLevel)Vip;
    int IPlayerInfo.GetNobleLevel() => Noble;
    int IPlayerInfo.GetFrameId() => SkinId;
    UseSkinProto IPlayerInfo.GetSkinInfo() => new() { colorfulNickname = ColorfulNickname };
}

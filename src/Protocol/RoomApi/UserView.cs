using Common;
using Vorna;

namespace Web;

/// <summary>A player who was found.</summary>
public partial class UserView : IPlayerInfo
{
    GifAtlasInfo? gifAtlasInfoCache;

    string IPlayerInfo.GetName() => Name;
    int IPlayerInfo.GetIdx() => (int)Id;
    string IPlayerInfo.GetHeadUrl() => headerUrl;
    GifAtlasInfo IPlayerInfo.GetGifInfo() => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);
    long IPlayerInfo.GetPrettyId() => prettyId;
    int IPlayerInfo.GetLevel() => 0;
    int IPlayerInfo.GetSex() => Sex;
    int IPlayerInfo.GetVipLevelInt() => 0;
    int IPlayerInfo.GetCountry() => 0;
    VIPLevel IPlayerInfo.GetVipLevel() => default;
    int IPlayerInfo.GetNobleLevel() => 0;
    int IPlayerInfo.GetFrameId() => SkinId;
    UseSkinProto IPlayerInfo.GetSkinInfo() => new() { colorfulNickname = ColorfulNickname };
}

using Vorna;

namespace GameHall;

public partial class TeamPlayerShowInfo
{
    public VIPLevel vipType = VIPLevel.OTHER;
    public GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);

    public VIPLevel GetSelfVipLevel() => VIPLevels.Shown(Idx, vipLevel2);

    public bool IsVipLevel() => GetSelfVipLevel() is not (VIPLevel.None or VIPLevel.ExpireTimeSpan);
}

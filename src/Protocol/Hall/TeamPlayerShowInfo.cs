/*
 * Gives a team member the same IPlayerInfo view as other players, so that shared displays can draw
 * him. The picture data is read from dynamicHeaderUrl on first use and then kept.
 */
using Common;
using Vorna;

namespace GameHall;

public partial class TeamPlayerShowInfo : IPlayerInfo
{
    public VIPLevel vipType = VIPLevel.OTHER;
    public GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);

    public VIPLevel GetSelfVipLevel() => VIPLevels.Shown(Idx, vipLevel2);

    /// <summary>
    /// Decides by exclusion: every shown level except None and ExpireTimeSpan counts, without
    /// comparing ranks.
    /// </summary>
    public bool IsVipLevel() => GetSelfVipLevel() is not (VIPLevel.None or VIPLevel.ExpireTimeSpan);

    public string? GetName() => nikeName;
    public int GetIdx() => Idx;
    public string? GetHeadUrl() => faceUrl;
    public GifAtlasInfo GetGifInfo() => GifAtlasInfo;
    /// <summary>
    /// The pretty number is simply the ordinary Idx here.
    /// </summary>
    public long GetPrettyId() => Idx;
    public int GetLevel() => Level;
    public int GetVipLevelInt() => vipLevel2;
    public int GetCountry() => Country;
    public VIPLevel GetVipLevel() => GetSelfVipLevel();
    public int GetNobleLevel() => nobleLevel;
    public int GetFrameId() => faceId;
    public UseSkinProto? GetSkinInfo() => useSkinProto;
}

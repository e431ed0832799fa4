using GameHall;
using UseSkinProto = Common.UseSkinProto;

namespace Vorna;

/// <summary>A player's card, as private messages carry it.</summary>
public sealed class MessagePlayer : IPlayerInfo
{
    public int faceId;
    public string? faceUrl;
    public int country;
    public int placeId;
    public int level;
    public int idx;
    public int ftype;
    public int vipLevel;
    public string? name;
    public bool isOfficial;
    public int chat_frame;
    public int royalLevel;
    public long perrtyId;
    public SegData? segData;
    public string? gifUrl;
    public UseSkinProto? useSkinProto;
    public GifAtlasInfo? gifInfo;

    public static MessagePlayer Of(PlayerShowInfo player) => new()
    {
        faceId = player.faceId,
        faceUrl = player.faceUrl,
        country = player.Country,
        placeId = player.placeId,
        level = player.Level,
        idx = player.Idx,
        ftype = player.Ftype,
        vipLevel = player.Viplevel,
        name = player.nikeName,
        segData = player.segData,
        gifUrl = player.gifUrl,
        gifInfo = player.GifAtlasInfo,
    };

    public string? GetName() => name;

    public int GetIdx() => idx;

    public string? GetHeadUrl() => string.IsNullOrEmpty(faceUrl) ? gifUrl : faceUrl;

    public GifAtlasInfo? GetGifInfo() => gifInfo;

    public long GetPrettyId() => perrtyId;

    public int GetLevel() => level;

    public int GetSegId() => segData?.segId ?? 0;

    public int GetStarNum() => segData?.Star ?? 0;

    public int GetVipLevelInt() => vipLevel;

    public int GetCountry() => country;

    public VIPLevel GetVipLevel() => (VIPLevel)vipLevel;

    public int GetNobleLevel() => royalLevel;

    public int GetFrameId() => faceId;

    public UseSkinProto? GetSkinInfo() => useSkinProto;
}

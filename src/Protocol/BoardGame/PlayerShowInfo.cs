using Common;
using GameHall;
using Vorna;

namespace ChessGame;

public partial class PlayerShowInfo : IPlayerInfo
{
    public long CacheTime = MessageHost.ServerSeconds;
    public VIPLevel vipType = VIPLevel.OTHER;

    public VIPLevel GetSelfVipLevel() => fPlayerInfo.GetSelfVipLevel();

    public bool IsVipLevel() => fPlayerInfo.IsVipLevel();

    public string? GetName() => fPlayerInfo?.nikeName;
    public int GetIdx() => fPlayerInfo?.Idx ?? 0;
    public string? GetHeadUrl() => fPlayerInfo?.faceUrl;
    public GifAtlasInfo? GetGifInfo() => fPlayerInfo?.GifAtlasInfo;
    public long GetPrettyId() => prettyId;
    public int GetLevel() => fPlayerInfo?.Level ?? 0;
    public int GetSex() => fPlayerInfo?.Sex ?? 0;
    public string? GetSignature() => fPlayerInfo?.Signature;
    public GameHall.ConstellationType GetConstellation() => (GameHall.ConstellationType)(fPlayerInfo?.constellationType ?? 0);
    public int GetSegId() => segId;
    public int GetStarNum() => starNum;
    public int GetVipLevelInt() => fPlayerInfo?.vipLevel2 ?? 0;
    public int GetCountry() => fPlayerInfo?.Country ?? 0;
    public VIPLevel GetVipLevel() => fPlayerInfo?.GetSelfVipLevel() ?? VIPLevel.None;
    public int GetNobleLevel() => fPlayerInfo?.nobleLevel ?? 0;
    public int GetFrameId() => fPlayerInfo?.faceId ?? 0;
    public List<GameWinRate>? GetWinRates() => null;
    public UseSkinProto? GetSkinInfo() => fPlayerInfo?.useSkinProto;
    public long GetCacheTime() => CacheTime;
}

public partial class FPlayerShowInfo
{
    public VIPLevel vipType = VIPLevel.OTHER;
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);

    public VIPLevel GetSelfVipLevel() => VIPLevels.Shown(Idx, vipLevel2);

    public bool IsVipLevel() => GetSelfVipLevel() is not (VIPLevel.None or VIPLevel.ExpireTimeSpan);
}

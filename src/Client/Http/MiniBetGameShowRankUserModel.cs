using Common;
using GameHall;
using Vorna;

namespace VornaSwagger;

public partial class MiniBetGameShowRankUserModel : BasicShowUserModel, IPlayerInfo
{
    protected override string? GetDynamicHeaderUrl() => dynamicHeader;

    public string? GetName() => name;
    public int GetIdx() => unchecked((int)accountId);
    public string? GetHeadUrl() => headUrl;
    public GifAtlasInfo GetGifInfo() => GifAtlasInfo;
    public long GetPrettyId() => prettyId;
    public int GetLevel() => 0;
    public int GetSex() => 0;
    public string GetSignature() => "";
    public ConstellationType GetConstellation() => ConstellationType.ConstellationNone;
    public int GetSegId() => 0;
    public int GetStarNum() => 0;
    public int GetVipLevelInt() => 0;
    public int GetCountry() => 0;
    public VIPLevel GetVipLevel() => VIPLevel.None;
    public int GetNobleLevel() => 0;
    public int GetFrameId() => avatarFrameId;
    public List<GameWinRate>? GetWinRates() => null;
    public UseSkinProto? GetSkinInfo() => null;
    public long GetCacheTime() => 0;
}

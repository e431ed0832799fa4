/*
 * Lets a ranking entry pass as an IPlayerInfo, so that code for players can show it. Most getters
 * hand on a field; what the entry does not know gets a fixed neutral value.
 */
using Common;
using GameHall;
using Vorna;

namespace MiniGame;

public partial class RankInfo : BasicShowUserModel, IPlayerInfo
{
    /// <summary>
    /// GifAtlasInfo in the base class parses this once and keeps the result; after a change,
    /// ResetGifCache makes it read again.
    /// </summary>
    protected override string GetDynamicHeaderUrl() => dynamicHeaderUrl;

    public string GetName() => nikeName;
    public int GetIdx() => Idx;
    public string GetHeadUrl() => faceUrl;
    public GifAtlasInfo GetGifInfo() => GifAtlasInfo;
    public long GetPrettyId() => prettyId;
    public int GetLevel() => Level;
    public int GetSex() => Sex;
    public string GetSignature() => "";
    public ConstellationType GetConstellation() => ConstellationType.ConstellationNone;
    public int GetSegId() => 0;
    public int GetStarNum() => 0;
    public int GetVipLevelInt() => Viplevel;
    public int GetCountry() => Country;
    public VIPLevel GetVipLevel() => (VIPLevel)Viplevel;
    public int GetNobleLevel() => nobleLevel;
    public int GetFrameId() => faceId;
    public List<GameWinRate>? GetWinRates() => null;
    public UseSkinProto? GetSkinInfo() => new() { colorfulNickname = colorfulNickname };
    public long GetCacheTime() => 0;
}

/*
 * Lets the common player message pass as an IPlayerInfo and converts it for the board game. The
 * getters hand on fields of the message or, where it has none to offer, fixed neutral values. The
 * animated head is parsed from dynamicHeaderUrl when first asked for and then shared by later
 * calls.
 */
using ChessGame;
using GameHall;
using Vorna;
using ConstellationType = GameHall.ConstellationType;

namespace Common;

public partial class PlayerInfo : IPlayerInfo
{
    /// <summary>
    /// While this is set, GifAtlasInfo does not look at dynamicHeaderUrl again.
    /// </summary>
    GifAtlasInfo? gifAtlasInfoCache;

    /// <summary>
    /// Not null even without an animated head: an empty dynamicHeaderUrl gives one frame with
    /// IsShow false.
    /// </summary>
    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);

    /// <summary>The same player for the widgets of the board game.</summary>
    public ChessGame.PlayerShowInfo GetChessGamePlayerInfo() => new()
    {
        prettyId = Idx,
        fPlayerInfo = new FPlayerShowInfo
        {
            Idx = Idx,
            faceId = faceId,
            nikeName = nikeName,
            faceUrl = faceUrl,
            Country = Country,
            Level = Level,
            Viplevel = Vip,
            vipLevel2 = Vip,
            nicknameStatus = nicknameStatus,
            nobleLevel = nobleLevel,
            dynamicHeaderUrl = dynamicHeaderUrl,
            useSkinProto = new UseSkinProto { colorfulNickname = colorfulNickname }
        }
    };

    public string? GetName() => nikeName;
    public int GetIdx() => Idx;
    public string? GetHeadUrl() => faceUrl;
    public GifAtlasInfo GetGifInfo() => GifAtlasInfo;
    public long GetPrettyId() => prettyId;
    public int GetLevel() => Level;
    public int GetSex() => 0;
    public string GetSignature() => "";
    public ConstellationType GetConstellation() => ConstellationType.ConstellationNone;
    public int GetSegId() => 0;
    public int GetStarNum() => 0;
    public int GetVipLevelInt() => Vip;
    public int GetCountry() => Country;
    /// <summary>
    /// The cast checks nothing: a number without a name in VIPLevel passes through as it is.
    /// </summary>
    public VIPLevel GetVipLevel() => (VIPLevel)Vip;
    public int GetNobleLevel() => nobleLevel;
    public int GetFrameId() => faceId;
    public List<GameWinRate>? GetWinRates() => null;
    public UseSkinProto? GetSkinInfo() => new() { colorfulNickname = colorfulNickname };
    public long GetCacheTime() => 0;
}

using Common;
using GameHall;

namespace Vorna;

/// <summary>A player as others see him, whichever server sent him.</summary>
public interface IPlayerInfo
{
    string? GetName();
    int GetIdx();
    string? GetHeadUrl();
    GifAtlasInfo? GetGifInfo();
    long GetPrettyId();
    int GetLevel();
    int GetSex();
    string? GetSignature();
    ConstellationType GetConstellation();
    int GetSegId();
    int GetStarNum();
    int GetVipLevelInt();
    int GetCountry();
    VIPLevel GetVipLevel();
    int GetNobleLevel();
    int GetFrameId();
    List<GameWinRate>? GetWinRates();
    UseSkinProto? GetSkinInfo();

    /// <summary>Server seconds at which the player arrived; 0 when he is to be asked for again each time.</summary>
    long GetCacheTime();
}

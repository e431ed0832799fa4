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
    int GetSex() => 0;
    string? GetSignature() => "";
    ConstellationType GetConstellation() => ConstellationType.ConstellationNone;
    int GetSegId() => 0;
    int GetStarNum() => 0;
    int GetVipLevelInt();
    int GetCountry();
    VIPLevel GetVipLevel();
    int GetNobleLevel();
    int GetFrameId();
    List<GameWinRate>? GetWinRates() => null;
    UseSkinProto? GetSkinInfo();

    /// <summary>Server seconds at which the player arrived; 0 when he is to be asked for again each time.</summary>
    long GetCacheTime() => 0;
}

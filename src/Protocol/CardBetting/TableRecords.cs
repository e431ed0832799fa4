using Common;
using GameHall;
using Vorna;

namespace MiniBetGame;

public partial class CarTable : IComparable<CarTable>
{
    /// <summary>The areas as they lie on the table, the dealer's first.</summary>
    public int CompareTo(CarTable? other) => other == null ? 1 : Area.CompareTo(other.Area);
}

/// <summary>Shows the player who sits here; an empty seat shows nobody.</summary>
public partial class SeatPlayer : IPlayerInfo
{
    public string? GetName() => playerInfo?.nikeName;
    public int GetIdx() => playerInfo?.Idx ?? 0;
    public string? GetHeadUrl() => playerInfo?.faceUrl;
    public GifAtlasInfo? GetGifInfo() => playerInfo?.GifAtlasInfo;
    public long GetPrettyId() => playerInfo?.prettyId ?? 0;
    public int GetLevel() => playerInfo?.Level ?? 0;
    public int GetSex() => 0;
    public string GetSignature() => "";
    public ConstellationType GetConstellation() => ConstellationType.ConstellationNone;
    public int GetSegId() => 0;
    public int GetStarNum() => 0;
    public int GetVipLevelInt() => playerInfo?.Vip ?? 0;
    public int GetCountry() => playerInfo?.Country ?? 0;
    public VIPLevel GetVipLevel() => (VIPLevel)GetVipLevelInt();
    public int GetNobleLevel() => playerInfo?.nobleLevel ?? 0;
    public int GetFrameId() => playerInfo?.faceId ?? 0;
    public List<GameWinRate>? GetWinRates() => null;
    public UseSkinProto? GetSkinInfo() => playerInfo == null ? null : new UseSkinProto { colorfulNickname = playerInfo.colorfulNickname };
    public long GetCacheTime() => 0;
}
